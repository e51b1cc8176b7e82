/*
 * Takes a learner through enrolling in a contest and then shows the view for inviting friends. The
 * contest's price, the learner's credits and whether this is their first contest are combined into
 * one way to enrol, and that way picks the view. A free contest is enrolled in at once, without a
 * question. On success the old view fades out while the invitation fades in; on failure the
 * learner can try again, or the sheet closes if it had nothing to show. The parent is told of
 * success, refusal and closing through callbacks.
 */
import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { checkoutAnalytics } from '@kovani/app/analytics/catalogues/checkoutAnalytics';
import {
  EVENT_VANTOR_GET_MORE_CREDIT,
  EVENT_VANTOR_SHARED,
  vantorAnalytics,
} from '@kovani/app/analytics/catalogues/vantorAnalytics';
import { handleEvent } from '@kovani/app/analytics/handleEvent';
import { PROFILE_UI_KEYS } from '@kovani/app/analytics/profileUiKeys';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type { UpcomingContest } from '@kovani/app/models/contest/contest';
import { isUpgradeFor, purchaseState } from '@kovani/app/models/learnerGoals';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { useActions, useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import { selectIsEnrolmentUncertain } from '@kovani/app/store/slices/contest';
import { enrolInContest, getContestEventProps } from '@kovani/app/store/slices/contestLearner';
import { raiseError } from '@kovani/app/store/slices/error';
import {
  type AccessControl,
  selectAccessControl,
  selectUser,
  shareAccessControl,
  type UserRootState,
} from '@kovani/app/store/slices/user';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvAnimated,
  KvAnimatedView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { CONNECTION_FAILURE } from '@kovani/app/utils/failureTexts';
import { settings } from '@kovani/platform/settings';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { CreditsEnrollView, enrolMethod, InviteCodeEnrollView, NotEnoughCreditsView } from './enrolViews';
import { InviteFriendsView } from './InviteFriendsView';

interface Props {
  readonly data: UpcomingContest;
  readonly navigation: Navigation;
  /** For analytics. */
  readonly sourceScreen: string;
  /**
   * Called before the fade starts. The sheet still has the invitation to show, so the parent
   * should not take this as a request to close.
   */
  readonly onEnrollSuccess: () => void;
  /**
   * Called for a failure that is marked as refused, before the sheet deals with the failure
   * itself.
   */
  readonly onRefused: () => void;
  readonly onClose: () => void;
}

const NAME = 'ContestEnrollBottomSheet';
/**
 * In milliseconds.
 */
const FADE_TIME = 400;

const actions = { enrolInContest, getContestEventProps, handleEvent };

/**
 * Undefined until it is known. It decides whether the contest costs credits, so a learner who can't be told has to try
 * again.
 */
function useIsFirstContest(goalUid: string, isWanted: boolean, onFailure: () => void): boolean | undefined {
  const dispatch = useRootDispatch();
  const isFirst = useSelector(
    (state: UserRootState) => selectAccessControl(state, goalUid)?.is_first_contest,
  );
  // False counts as known; undefined alone leads to a request. A learner who is already enrolled
  // isn't asking, so nothing is requested for them.
  const isMissing = isWanted && isFirst === undefined;
  // Handles just the case without an answer: it raises the error and lets the caller close. A
  // known answer reaches the component through the selector above, not from here.
  const onResponse = useEffectEvent((access: AccessControl | undefined) => {
    if (access?.is_first_contest !== undefined) return;
    dispatch(raiseError(CONNECTION_FAILURE));
    onFailure();
  });
  useEffect(() => {
    if (isMissing) dispatch(shareAccessControl(goalUid)).then(onResponse);
  }, [isMissing, dispatch, goalUid]);
  return isFirst;
}

/** Enrols a learner without a subscription by invite code or credits, then offers to invite friends. */
export function ContestEnrollBottomSheet({
  data,
  navigation,
  sourceScreen,
  onEnrollSuccess,
  onRefused,
  onClose,
}: Props) {
  const { goal, enroll_credits: price } = data;
  const styles = sheets(useKvTheme());
  const bound = useActions(actions, NAME);
  const user = useSelector(selectUser);
  // Goes from asking to fading to invited. A learner who is already enrolled starts at the last
  // step and sees the invitation straight away.
  const [step, setStep] = useState<'asking' | 'fading' | 'invited'>(data.is_enrolled ? 'invited' : 'asking');
  const [enrollUsingCodeError, setEnrollUsingCodeError] = useState<string>();
  const isFirstContest = useIsFirstContest(goal.uid, step === 'asking', onClose);
  const credits = user?.credits ?? 0;
  // Credits that this contest has already cost must not be missing for it: another try asks the server first.
  const isUncertain = useRootSelector((state) => selectIsEnrolmentUncertain(state, data.uid));
  // Say a contest costs 50 and the learner had 70, but the reply to the enrolment got lost. The 20
  // credits left would look too few for another try, so the check gets an unlimited amount. The
  // credits view still shows the real number.
  const usable = isUncertain ? Number.POSITIVE_INFINITY : credits;
  // Stays undefined until the first-contest answer is known. No way to enrol is chosen before
  // that, and the sheet renders nothing.
  const current = isFirstContest === undefined ? undefined : { isFirstContest, credits: usable };
  // Enrolling changes both facts; the view that fades out keeps the old ones.
  const [accepted, setAccepted] = useState<typeof current>();
  // From the start of an enrolment until it fails, the snapshot wins over the live values.
  // Otherwise a first contest could stop being the first halfway through, and the fading view
  // would switch to another way.
  const facts = accepted ?? current;
  const way = facts && enrolMethod({ ...facts, price });
  // Stays true after a success, so the old view remains busy while it fades.
  const isEnrolling = accepted !== undefined;

  // Without a code the type is CREDITS, for a free contest as well. Callers other than the code
  // view must pass no argument, or a press event would be taken for a code.
  async function enrol(inviteCode?: string) {
    setEnrollUsingCodeError(undefined);
    // Must come before the request, which changes the values that the snapshot has to preserve.
    setAccepted(facts);
    const { isEnrolled, failure, isRefused } = await bound.enrolInContest(data, {
      type: inviteCode ? 'CODE' : 'CREDITS',
      inviteCode,
      screenName: sourceScreen,
    });
    if (isEnrolled) {
      onEnrollSuccess();
      setStep('fading');
    } else if (failure) {
      if (isRefused) onRefused();
      // Drops the snapshot, so that the next try is judged by the live values and the view is no
      // longer busy.
      setAccepted(undefined);
      // Only the code view has a place for the message. A free enrolment has no view at all, so
      // its sheet closes; the credits view stays open for another try.
      if (inviteCode) setEnrollUsingCodeError(failure);
      else if (way === 'free') onClose();
    }
  }

  const enrolForFree = useEffectEvent(() => enrol());
  const isFree = step === 'asking' && way === 'free';
  // Runs once when the way becomes free. A failed attempt leaves isFree as it was, so it doesn't
  // start a second one by itself.
  useEffect(() => {
    if (isFree) enrolForFree();
  }, [isFree]);

  // Created once and kept across renders. It is the invitation's opacity: 1 if the sheet opens on
  // it, otherwise 0 until the fade.
  const [progress] = useState(() => new KvAnimated.Value(step === 'invited' ? 1 : 0));
  useEffect(() => {
    if (step !== 'fading') return undefined;
    const fade = KvAnimated.timing(progress, {
      toValue: 1,
      duration: FADE_TIME,
      useNativeDriver: hasNativeDriver,
    });
    // The last step removes the old view from the tree; until then both views are mounted.
    fade.start(() => setStep('invited'));
    // Stops the animation if the sheet is removed in the middle of the fade.
    return () => fade.stop();
  }, [step, progress]);

  function getMoreCredits() {
    const { segment, marketing } = bound.getContestEventProps(data);
    vantorAnalytics.sendSegmentEvent(segment, EVENT_VANTOR_GET_MORE_CREDIT);
    navigationHelper.gotoFaqArticleScreen(navigation, settings.creditsArticleId);
    analyticsSender.sendContestGetMoreCreditsPressEvent(marketing);
    onClose();
  }

  function subscribe() {
    const { marketing } = bound.getContestEventProps(data);
    // The same properties go to the click event and to the pricing screen, so both name the same
    // source.
    const source = {
      [KEYS.GOAL_ID]: goal.uid,
      [KEYS.GOAL_NAME]: goal.name,
      [KEYS.USER_STATE]: marketing.userState,
      [KEYS.USER_CONTEST_LEVEL]: marketing.userContestLevel,
      [KEYS.LAST_PRIMARY_SOURCE_SECTION]: 'Enroll Contest BottomSheet',
      [KEYS.CLASS]: marketing.classPreferenceDesc,
    };
    bound.handleEvent(
      PROFILE_UI_KEYS.GET_SUBSCRIPTION_BUTTON,
      '-',
      'onclick',
      NAME,
      null,
      { data, sourceScreen },
      {
        [KEYS.PURCHASE_TYPE]: purchaseState(user, goal.uid),
        [KEYS.IS_UPGRADE]: isUpgradeFor(user, goal.uid, 0),
        ...checkoutAnalytics.getDefaultCheckoutStartedItems(),
      },
    );
    analyticsSender.sendGetSubscriptionClickEvent(marketing.learnerId, marketing.learnerUsername, source);
    navigationHelper.gotoZelraSubscriptionPricing(navigation, goal.uid, source);
    onClose();
  }

  // Must stay below the hooks, which have to run on each render. It applies to the asking step
  // alone: after a free enrolment the sheet appears with the invitation fading in.
  if (step === 'asking' && (!way || way === 'free')) return null;
  // The inverse of the invitation's opacity: at a progress of 0.25 the old view is at 0.75.
  const fadingOut = [
    styles.leaving,
    { opacity: progress.interpolate({ inputRange: [0, 1], outputRange: [1, 0] }) },
  ];
  return (
    <CustomBottomSheet showBottomSheet hideBSHeader handleBSClose={onClose} sheetStyle={styles.sheet}>
      <KvView>
        {step !== 'asking' && (
          <KvAnimatedView style={{ opacity: progress }}>
            <InviteFriendsView
              startsAt={data.starts_at}
              referralCode={user?.zelraReferralCode ?? user?.referralCode ?? '-'}
              myAvatarUrl={user?.avatar}
              onSharePress={() =>
                vantorAnalytics.sendSegmentEvent(
                  bound.getContestEventProps(data).segment,
                  EVENT_VANTOR_SHARED,
                )
              }
            />
          </KvAnimatedView>
        )}
        {step !== 'invited' && (
          <KvAnimatedView style={step === 'fading' && fadingOut}>
            {way === 'code' && (
              <InviteCodeEnrollView isEnrolling={isEnrolling} error={enrollUsingCodeError} onEnrol={enrol} />
            )}
            {way === 'credits' && (
              <CreditsEnrollView
                price={price ?? 0}
                credits={credits}
                isEnrolling={isEnrolling}
                onEnrol={() => enrol()}
              />
            )}
            {way === 'tooFewCredits' && (
              <NotEnoughCreditsView
                price={price ?? 0}
                onSubscribe={subscribe}
                onGetCredits={getMoreCredits}
              />
            )}
          </KvAnimatedView>
        )}
        <KvTouchable
          role="button"
          aria-label="Close"
          hitSlop={T.SPACING_XSMALL}
          style={styles.close}
          onPress={onClose}
        >
          <Icon kvIcon name="close" size="tiny" color="heading" />
        </KvTouchable>
      </KvView>
    </CustomBottomSheet>
  );
}

/**
 * The leaving view is taken out of the layout, so the invitation alone sets the content's height
 * during the fade. It lies on top of the invitation and must let presses through to it.
 */
const sheets = themedSheets((colors) => ({
  sheet: {
    minHeight: scaledSize(120),
    borderTopLeftRadius: T.BORDER_RADIUS_BS,
    borderTopRightRadius: T.BORDER_RADIUS_BS,
    backgroundColor: colors.cardBg,
  },
  leaving: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'none' },
  close: {
    ...circle(T.SPACING_MEDIUM),
    position: 'absolute',
    top: T.SPACING_SMALL,
    right: T.SPACING_SMALL,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.cardBgV1,
  },
}));
