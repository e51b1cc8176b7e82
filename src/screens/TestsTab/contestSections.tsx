import {
  EVENT_VANTOR_SECTION_CLICKED,
  vantorAnalytics,
} from '@kovani/app/analytics/catalogues/vantorAnalytics';
import { ClassPreferenceSheet } from '@kovani/app/components/contest/ClassPreferenceSheet';
import { contestImage } from '@kovani/app/components/contest/contestParts';
import { NextContest } from '@kovani/app/components/contest/NextContest';
import { useContestEnd } from '@kovani/app/components/contest/useContestEnd';
import type { UpcomingContest as UpcomingContestRecord } from '@kovani/app/models/contest/contest';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { useActions, useRootDispatch } from '@kovani/app/store/hooks';
import type { Thunk } from '@kovani/app/store/requestAction';
import * as contest from '@kovani/app/store/slices/contest';
import {
  chooseContestClass,
  selectChosenClass,
  selectClassQuestion,
  selectContestSegmentProps,
  selectIsFirstContest,
} from '@kovani/app/store/slices/contestLearner';
import {
  fetchGeneralOnboardingPreferences,
  selectAccessControl,
  shareAccessControl,
} from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Portal } from '@kovani/app/ui-components/layout/Portal';
import { TooltipBubble } from '@kovani/app/ui-components/overlays/TooltipBubble';
import {
  type EventRedirection,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useState } from 'react';
import { useSelector } from 'react-redux';
import { GradientTouchpointCard } from './GradientTouchpointCard';
import { TouchpointCard, TouchpointImageCard } from './TouchpointCard';

/** The goal's contest requests that may travel in the tab's batch. */
export const contestRequests = (goalUid: string) => [
  quietly(contest.fetchUpcomingContest(goalUid)),
  contest.fetchMyContestRating({ goalUid, timePeriod: contest.DEFAULT_TIME_PERIOD_RATING }),
];

/** Makes the goal the current one for contests, and loads the texts if the content server hasn't sent them yet. */
export const prepareContests =
  (goalUid: string): Thunk<Promise<unknown>, RootState> =>
  async (dispatch, getState) => {
    dispatch(contest.setContestGoalUid(goalUid));
    if (!contest.selectRatingLevels(getState(), goalUid))
      dispatch(contest.fetchCmsContestRatings({ goalUid }));
    return (
      contest.selectContestTexts(getState(), goalUid) ?? dispatch(contest.fetchCmsContestDetails({ goalUid }))
    );
  };

/** Resolves to the step needed before the contest home opens. A single class is chosen automatically. */
const prepareContestHome =
  (goalUid: string): Thunk<Promise<'ready' | 'needsClass' | 'failed'>, RootState> =>
  async (dispatch, getState) => {
    vantorAnalytics.sendSegmentEvent(
      selectContestSegmentProps(getState(), goalUid),
      EVENT_VANTOR_SECTION_CLICKED,
    );
    // The host's record at launch doesn't tell the class. The contest home also asks for it.
    const isAsked = selectAccessControl(getState(), goalUid)?.onboarding_pref_list !== undefined;
    const access = isAsked || (await dispatch(shareAccessControl(goalUid)))?.onboarding_pref_list;
    if (!access || selectChosenClass(getState(), goalUid)) return 'ready';
    const isKnown =
      selectClassQuestion(getState(), goalUid) ||
      (await dispatch(fetchGeneralOnboardingPreferences(goalUid)));
    if (!isKnown) return 'failed';
    const [first, second] = selectClassQuestion(getState(), goalUid)?.options ?? [];
    if (second) return 'needsClass';
    return !first || (await dispatch(chooseContestClass(goalUid, first.uid))) ? 'ready' : 'failed';
  };

const actions = { prepareContestHome, chooseContestClass };

interface Props {
  readonly goalUid: string;
  readonly navigation: Navigation;
}

/** The way to the contest home, by the class sheet if the learner has no class yet. */
function useContestHome({ goalUid, navigation }: Props) {
  const bound = useActions(actions, 'TestsTabScreen');
  const [isChoosing, setChoosing] = useState(false);
  const enter = () => navigation.isFocused() && navigationHelper.gotoContestScreen(navigation, goalUid);

  async function open() {
    const outcome = await bound.prepareContestHome(goalUid);
    if (outcome === 'ready') enter();
    else setChoosing(outcome === 'needsClass');
  }

  async function choose(optionUid: string) {
    setChoosing(false);
    if (await bound.chooseContestClass(goalUid, optionUid)) enter();
  }

  const sheet = isChoosing && (
    <Portal>
      <ClassPreferenceSheet goalUid={goalUid} onSelect={choose} onClose={() => setChoosing(false)} />
    </Portal>
  );
  return { open, sheet };
}

export function UpcomingContestSection(props: Props) {
  const { goalUid } = props;
  const upcoming = useSelector((state: RootState) => contest.selectUpcomingContest(state, goalUid));
  const isFirst = useSelector(
    (state: RootState) => selectAccessControl(state, goalUid)?.is_first_contest === true,
  );
  return upcoming && !isFirst ? <UpcomingContest {...props} upcoming={upcoming} /> : null;
}

function UpcomingContest({ upcoming, ...props }: Props & { readonly upcoming: UpcomingContestRecord }) {
  const { goalUid, navigation } = props;
  const { open, sheet } = useContestHome(props);
  const dispatch = useRootDispatch();
  const replaceContest = () => void dispatch(quietly(contest.fetchUpcomingContest(goalUid)));
  const isOver = useContestEnd(upcoming, replaceContest);
  if (isOver) return null;
  return (
    <KvView style={styles.section}>
      <SectionHeading text="Upcoming Vantor" onSeeAll={open} />
      <NextContest
        key={upcoming.uid}
        page="testsTab"
        contest={upcoming}
        navigation={navigation}
        onOutdated={replaceContest}
      />
      {sheet}
    </KvView>
  );
}

const selectBanner = (state: RootState, goalUid: string) =>
  selectAccessControl(state, goalUid) && contest.selectContestTexts(state, goalUid)?.appBanner;

interface TouchpointProps extends Props {
  readonly hasPlan: boolean;
  /** Keeps a place for the card, so that it doesn't push away what the learner is about to tap. */
  readonly isLoading: boolean;
}

function ContestTouchpoint({ hasPlan, isLoading, ...props }: TouchpointProps) {
  const { goalUid } = props;
  const { open, sheet } = useContestHome(props);
  const banner = useSelector((state: RootState) => selectBanner(state, goalUid));
  const isFirstContest = useSelector((state: RootState) => selectIsFirstContest(state, goalUid));
  if (!banner) return isLoading && <TouchpointCard dummy isExpEnabled={!hasPlan} />;
  const { description, ...texts } = banner;
  return (
    <>
      {isFirstContest ? (
        <GradientTouchpointCard {...texts} subTitle={description} onPress={open} />
      ) : (
        <TouchpointCard
          title={banner.title}
          subTitle={description}
          iconUrl={contestImage('contest-touchpoint-new')}
          isExpEnabled={!hasPlan}
          onPress={open}
        />
      )}
      {sheet}
    </>
  );
}

/** Shows a first-week learner where the tests are, until tapped or for a few seconds. */
function FirstWeekBubble({ onClose }: { readonly onClose: () => void }) {
  useTimeout(onClose, T.FEATURE_D7_TOOLTIP_TIMER_IN_SEC * 1000);
  return (
    <KvTouchable style={styles.bubble} onPress={onClose}>
      <TooltipBubble title="Tests are here" tabsCount={5} trianglePosition={2} containerStyle={styles.fill} />
    </KvTouchable>
  );
}

interface GroupProps extends TouchpointProps {
  readonly hasContests: boolean;
  readonly eventRedirection: EventRedirection;
  readonly onPracticePress: () => void;
  readonly onTestsPress: () => void;
  readonly showFeatureUpdateDot?: boolean;
  /** Given while the first-week bubble is due. */
  readonly onBubbleClose?: () => void;
}

export function TouchpointsGroup({
  hasContests,
  eventRedirection,
  onPracticePress,
  onTestsPress,
  showFeatureUpdateDot,
  onBubbleClose,
  ...props
}: GroupProps) {
  const event = { eventData: '-', eventRedirection };
  const hasBanner = useSelector((state: RootState) => Boolean(selectBanner(state, props.goalUid)));
  // The bubble lies over what is above the cards, so that nothing moves when it closes.
  const hasRoom = (hasContests && hasBanner) || !props.hasPlan;
  return (
    <KvView style={styles.group}>
      {hasContests && <ContestTouchpoint {...props} />}
      <KvView collapsable={false} style={styles.row}>
        {onBubbleClose && hasRoom && <FirstWeekBubble onClose={onBubbleClose} />}
        <TouchpointImageCard
          {...event}
          title="Practice"
          uiKey="test_tab_practice"
          iconUrl={contestImage('practice-touchpoint')}
          onPress={onPracticePress}
        />
        <TouchpointImageCard
          {...event}
          title="Tests"
          uiKey="test_tab_test_series"
          iconUrl={contestImage('live-quiz-touchpoint')}
          showFeatureUpdateDot={showFeatureUpdateDot}
          onPress={onTestsPress}
        />
      </KvView>
    </KvView>
  );
}

const styles = {
  section: { marginBottom: T.SPACING_SMALL },
  group: { gap: T.SPACING_SMALL, paddingVertical: T.SPACING_SMALL },
  row: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: T.SPACING_SMALL },
  bubble: { position: 'absolute', right: 0, bottom: '100%', width: '55%', zIndex: 1 },
  fill: { width: '100%' },
} as const;
