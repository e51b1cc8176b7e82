/*
 * Works out what the contest screens and events need to know about a learner, and runs the two
 * operations that change it: choosing a class and enrolling. The selectors take a goal's uid
 * because rating, class, plan and first-contest flag are all looked up per goal. Enrolment passes
 * through a fixed order: check the stored contest, capture the event properties, mark it as
 * enrolling, send the request, then settle the mark. Only an accepted request goes on to the
 * events, the flags and the credits.
 */
import { analyticsSender } from '@kovani/app/analytics/analyticsSender';
import { EVENT_VANTOR_ENROLLED, vantorAnalytics } from '@kovani/app/analytics/catalogues/vantorAnalytics';
import type { UpcomingContest } from '@kovani/app/models/contest/contest';
import { getLevelDetails } from '@kovani/app/models/contest/contestLevels';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { ContestEnrollmentType, OnboardingPreference } from '@kovani/app/utils/constants';
import { DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import type { Thunk } from '../requestAction';
import { quietly } from '../storeHelpers';
import {
  type ContestRootState,
  enrollContest,
  selectContestGoalUid,
  selectIsEnrolmentUncertain,
  selectMyRating,
  selectRatingLevels,
  selectUpcomingContest,
  updateLocalUpcomingContestEnrollState,
} from './contest';
import { selectTopologyNode, type TopologyRootState } from './topology';
import {
  deductCreditsForContestEnrollment,
  selectAccessControl,
  selectGoal,
  selectOnboardingPreferences,
  selectUser,
  shareAccessControl,
  type UserRootState,
  unlockFreePlanInLocal,
  updateFirstContestFlagInLocal,
  updateOnboardingPreference,
} from './user';

type ContestLearnerState = ContestRootState & UserRootState & TopologyRootState;

/**
 * Chosen preferences and the questions about them both carry `pref_type`, so one test serves both
 * lists.
 */
const isClass = ({ pref_type }: { readonly pref_type: number }) => pref_type === OnboardingPreference.CLASS;

/** The class whose contests the learner has chosen to see. */
export const selectChosenClass = (state: UserRootState, goalUid: string) =>
  selectAccessControl(state, goalUid)?.onboarding_pref_list?.find(isClass);

/**
 * Its options supply the description that `chooseContestClass` stores with the choice.
 */
export const selectClassQuestion = (state: UserRootState, goalUid: string) =>
  selectOnboardingPreferences(state, goalUid)?.find(isClass);

/**
 * Compares with true, so a learner whose access control is not loaded or lacks the flag counts as
 * a repeat one.
 */
export const selectIsFirstContest = (state: UserRootState, goalUid: string) =>
  selectAccessControl(state, goalUid)?.is_first_contest === true;

export const selectHasRunningPlan = (state: UserRootState, goalUid: string): boolean =>
  goalAccess(selectUser(state), goalUid).hasPlan;

export function selectContestGoalName(state: ContestLearnerState, goalUid: string): string {
  // Falls through only on null or undefined: an empty name in the topology is kept and the
  // learner's own goal is not asked.
  return selectTopologyNode(state, goalUid)?.name ?? selectGoal(state, goalUid)?.name ?? '';
}

/** The learner's properties in the "Vantor - …" events. */
export function selectContestSegmentProps(state: ContestLearnerState, goalUid = selectContestGoalUid(state)) {
  // Undefined without a rating for this goal; the level below then ends as an empty text if no
  // label results.
  const rating = selectMyRating(state, goalUid)?.currentRating;
  return {
    goalUid,
    goalName: selectContestGoalName(state, goalUid),
    vantorUserState: selectIsFirstContest(state, goalUid) ? 'New' : 'Repeat',
    vantorUserLevel: getLevelDetails(rating, selectRatingLevels(state, goalUid)?.levels)?.current.label ?? '',
    vantorClass: selectChosenClass(state, goalUid)?.description ?? '',
  };
}

/** The learner's properties in the marketing events. */
function selectContestEventProps(state: ContestLearnerState, goalUid: string) {
  const user = selectUser(state);
  // Taken from the segment properties so that both kinds of event agree on name, level and class.
  // The user state is worded differently here, so it is derived again from the same flag.
  const { goalName, vantorUserLevel, vantorClass } = selectContestSegmentProps(state, goalUid);
  return {
    learnerId: user?.uid || '',
    learnerUsername: user?.username ?? '',
    goalId: goalUid,
    goalName,
    isSubscribed: selectHasRunningPlan(state, goalUid),
    userState: selectIsFirstContest(state, goalUid) ? 'new contest user' : 'repeat contest user',
    userContestLevel: vantorUserLevel,
    classPreferenceDesc: vantorClass,
  };
}

/**
 * Uses the contest's own goal, not the default one of `selectContestSegmentProps`. The contest's
 * fields are spread last, so they win where names coincide.
 */
const selectContestEventData = (state: ContestLearnerState, contest: UpcomingContest) => ({
  ...selectContestSegmentProps(state, contest.goal.uid),
  ...vantorAnalytics.getEventDataFromUpcomingCard(contest),
});

/** Reads the state at the time of a tap, so that views need not subscribe to what only events use. */
export const getContestEventProps =
  (
    contest: UpcomingContest,
  ): Thunk<
    {
      segment: ReturnType<typeof selectContestEventData>;
      marketing: ReturnType<typeof selectContestEventProps>;
    },
    ContestLearnerState
  > =>
  (_dispatch, getState) => ({
    segment: selectContestEventData(getState(), contest),
    marketing: selectContestEventProps(getState(), contest.goal.uid),
  });

/** Shows the class at once, saves it, and reloads the access control, which depends on it. Resolves to whether it was saved. */
export const chooseContestClass =
  (goalUid: string, optionUid: string): Thunk<Promise<boolean>, UserRootState> =>
  async (dispatch, getState) => {
    // An option that is not among the loaded ones is still sent by its uid, with an empty
    // description.
    const option = selectClassQuestion(getState(), goalUid)?.options.find(({ uid }) => uid === optionUid);
    const previous = selectAccessControl(getState(), goalUid)?.onboarding_pref_list;
    // The old class must go, because `selectChosenClass` takes the first match. With [class A,
    // other X], choosing B gives [X, B]; appending alone would keep showing A.
    const others = previous?.filter((preference) => !isClass(preference)) ?? [];
    const chosen = {
      pref_type: OnboardingPreference.CLASS,
      uid: optionUid,
      description: option?.description ?? '',
    };
    const response = await dispatch(
      updateOnboardingPreference({
        goalUid,
        optionUids: [optionUid],
        preferences: [...others, chosen],
        previous,
      }),
    );
    // Read again after the wait. If A and then B were tapped, A's answer finds B shown and skips
    // the reload, which B's own answer then does.
    const shown = selectChosenClass(getState(), goalUid);
    // While a newer choice is on its way, the server would still name this one.
    if (response && (!shown || shown.uid === optionUid)) await dispatch(shareAccessControl(goalUid));
    // Tells about the save alone: a choice that was overtaken by a newer one, and so skipped the
    // reload, still gives true.
    return response !== undefined;
  };

interface Enrolment {
  readonly type: keyof typeof ContestEnrollmentType;
  /**
   * Makes the request quiet, goes into the events and, after success, unlocks the free plan in the
   * local state.
   */
  readonly inviteCode?: string;
  /** For analytics. */
  readonly screenName: string;
  readonly lastPrimarySourceSection?: string;
}

/** Neither enrolled nor failed: another enrolment is in progress. */
interface EnrolmentOutcome {
  readonly isEnrolled: boolean;
  /**
   * Set only when a request was made and failed, which tells that case from an enrolment already
   * in progress.
   */
  readonly failure?: string;
  /** The contest may have been moved or cancelled. */
  readonly isRefused?: boolean;
}

/** Enrols the learner, once, and updates the credits and flags that depend on it. */
export const enrolInContest =
  (contest: UpcomingContest, enrolment: Enrolment): Thunk<Promise<EnrolmentOutcome>, ContestLearnerState> =>
  async (dispatch, getState) => {
    const { type, inviteCode, screenName, lastPrimarySourceSection } = enrolment;
    // A contest without `enroll_credits` counts as costing 0.
    const { uid, name, goal, enroll_credits: price = 0 } = contest;
    const held = selectUpcomingContest(getState(), goal.uid);
    // Asks the stored contest, since the one passed in may be older. A second tap during the
    // request gets `isEnrolled: false` without a failure; a tap after success gets true. Neither
    // sends anything.
    if (held?.uid === uid && (held.is_enrolling || held.is_enrolled)) return { isEnrolled: held.is_enrolled };

    // Captured before the request, so the events describe the learner as they were on tapping,
    // still "New" if this is the first contest.
    const { segment, marketing } = dispatch(getContestEventProps(contest));
    const mark = (isEnrolled: boolean, isEnrolling: boolean) =>
      dispatch(
        updateLocalUpcomingContestEnrollState({
          contestUid: uid,
          goalUid: goal.uid,
          isEnrolled,
          isEnrolling,
        }),
      );
    // Must come before the first await: nothing can run between the check above and this mark, so
    // two quick taps cannot both pass the check.
    mark(false, true);
    const classUid = selectChosenClass(getState(), goal.uid)?.uid;
    const request = enrollContest({ contestId: uid, goalUid: goal.uid, inviteCode, classUid });
    // What is wrong with an invite code shows beside it.
    const response = await dispatch(inviteCode ? quietly(request) : request);
    // Clears the enrolling mark after a failure too; otherwise the check at the top would turn
    // down every retry.
    mark(response !== undefined, false);
    if (!response) {
      // The stored error text is used if there is one. The failure counts as a refusal unless the
      // state marks this contest's enrolment as uncertain.
      return {
        isEnrolled: false,
        failure: getState().contest.contestEnrollError ?? DEFAULT_FAILURE,
        isRefused: !selectIsEnrolmentUncertain(getState(), uid),
      };
    }
    // A plan pays for the contest, so the marketing event omits credits and code, and the segment
    // event reports 0 credits.
    const isByPlan = type === 'SUBSCRIPTION';
    analyticsSender.sendContestSuccessfulEnrollEvent({
      ...marketing,
      contestId: uid,
      contestName: name,
      contestEnrollmentType: ContestEnrollmentType[type],
      screenName,
      ...(!isByPlan && { credits: price, code: inviteCode ?? '' }),
    });
    vantorAnalytics.sendSegmentEvent(
      {
        ...segment,
        lastPrimarySourceSection,
        vantorCreditApplied: isByPlan ? 0 : price,
        vantorInviteCode: inviteCode,
      },
      EVENT_VANTOR_ENROLLED,
    );
    // Comes after the properties were captured; from here on the selectors report a repeat
    // learner.
    dispatch(updateFirstContestFlagInLocal(goal.uid, false));
    if (inviteCode) dispatch(unlockFreePlanInLocal(inviteCode));
    const { creditsLeft } = response.data;
    // Read after the request, so that the difference below is taken from the balance as it stands
    // now.
    const credits = selectUser(getState())?.credits ?? 0;
    // Prefers the server's balance over the listed price. With 50 credits held, a price of 10 and
    // 35 left, 15 are deducted; if the response names no balance, 10 are. Other enrolment types
    // leave the credits alone.
    if (type === 'CREDITS') {
      dispatch(deductCreditsForContestEnrollment(creditsLeft === undefined ? price : credits - creditsLeft));
    }
    return { isEnrolled: true };
  };
