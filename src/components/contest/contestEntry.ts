/*
 * Takes a learner into a contest: joins its quiz, settles the language, polls the quiz for its
 * current section and opens the matching screen. `gotoContest` shows no message or sheet itself
 * but returns an outcome on which the caller acts. When the caller gives no language, the one
 * stored for the contest is used, so a learner who comes back needn't choose again. The stored
 * languages lie in one JSON record on the host, which is rewritten after each successful join and
 * by the reset.
 */
import {
  type ContestData,
  EVENT_VANTOR_STARTED,
  vantorAnalytics,
} from '@kovani/app/analytics/catalogues/vantorAnalytics';
import { openNextSection } from '@kovani/app/components/liveQuiz/liveQuizSections';
import { returnToQuiz } from '@kovani/app/components/liveQuiz/quizEntry';
import { type QuizLanguage, type ScreenPollResult, Screens } from '@kovani/app/models/liveQuiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import type { Thunk } from '@kovani/app/store/requestAction';
import { setContestGoalUid, setLanguageData } from '@kovani/app/store/slices/contest';
import {
  getCurrentEpoch,
  joinQuiz,
  type LiveQuizRootState,
  selectLiveQuizErrorMessage,
  startScreenPoll,
} from '@kovani/app/store/slices/liveQuiz';
import {
  chooseQuestionLanguage,
  type QuestionLanguagesRoot,
} from '@kovani/app/store/slices/questionLanguages';
import { type LearnerRootState, selectLearnerUid } from '@kovani/app/store/slices/user/learner';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import { DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { activity, promisifyHostCall, withTimeLimit } from '@kovani/platform/host';
import {
  parseJson,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  type UnknownRecord,
} from '@kovani/platform/read';

/** The host storage key for each contest's chosen language, stored as JSON. */
const VANTOR_SHARED_PREF_KEY = 'CURRENT_VANTOR_LANGUAGE';

const PREFERENCE_TIME_LIMIT = 2000;

/** Language codes by contest, and the learner's uid. Invalid JSON and another learner's record count as none. */
async function readContestLanguages(userUid: string): Promise<UnknownRecord> {
  const call = promisifyHostCall(activity.getSharedPreferenceString, VANTOR_SHARED_PREF_KEY);
  // If the call yields nothing, the empty array leaves `text` undefined instead of making the
  // destructuring throw.
  const [text] = (await withTimeLimit(call, PREFERENCE_TIME_LIMIT)) ?? [];
  // The record is flat, with the learner next to the contests, such as {"userUid":"u1","c1":2}.
  // Read for u1 it gives 2 for contest c1; read for u2 it counts as empty.
  const languages = readRecord(parseJson(text));
  // Older records don't name their learner.
  return (readOptionalText(languages.userUid) ?? userUid) === userUid ? languages : {};
}

/**
 * Reads the whole record and writes it back with one entry replaced, so the learner's other
 * contests keep their languages. An undefined `language` removes the entry, because
 * `JSON.stringify` leaves out undefined properties.
 */
async function saveVantorLanguageData(userUid: string, contestUid: string, language?: number): Promise<void> {
  const languages = { ...(await readContestLanguages(userUid)), userUid, [contestUid]: language };
  activity.setSharedPreferenceString?.(VANTOR_SHARED_PREF_KEY, JSON.stringify(languages));
}

/**
 * Passes no language, which deletes the contest's entry. The write isn't awaited, so it may still
 * be running when the dispatch returns.
 */
export const resetVantorLanguageData =
  (contestUid: string): Thunk<void, LearnerRootState> =>
  (_dispatch, getState) =>
    void saveVantorLanguageData(selectLearnerUid(getState()), contestUid);

interface ContestEntry {
  readonly uid: string;
  readonly goalUid: string;
  readonly name: string;
  readonly code: string;
  readonly startTime: unknown;
  readonly duration: unknown;
  /** Defaults to the language of an earlier entry into this contest. */
  readonly language?: number;
  /** Without it, a learner who has no language gets the contest's first. */
  readonly canAskLanguage?: boolean;
  /** The contest takes the place of the calling screen. */
  readonly replace: boolean;
  readonly eventData?: ContestData;
}

/**
 * 'needsLanguage' ends the attempt before a screen is opened or a language stored; the caller has
 * to call again with a `language`.
 */
type JoinOutcome =
  | { readonly type: 'refused'; readonly message: string }
  | { readonly type: 'needsLanguage'; readonly languages: readonly QuizLanguage[] }
  /** "abandoned": the learner left the calling screen meanwhile. */
  | { readonly type: 'lobby' | 'running' | 'abandoned' };

/** Joins a contest and opens its lobby or its current section. */
export const gotoContest =
  (
    navigation: Navigation,
    contest: ContestEntry,
  ): Thunk<Promise<JoinOutcome>, LiveQuizRootState & QuestionLanguagesRoot> =>
  async (dispatch, getState) => {
    // A function, so that the message is read from the state after the failed request and not
    // before it.
    const refusal = () => ({ type: 'refused', message: selectLiveQuizErrorMessage(getState()) }) as const;
    dispatch(getCurrentEpoch());
    const learnerUid = selectLearnerUid(getState());
    // Storage is read just when the caller gave no language, so an explicit choice neither waits
    // for it nor is overruled by it.
    const stored =
      contest.language === undefined
        ? readOptionalNumber((await readContestLanguages(learnerUid))[contest.uid])
        : undefined;
    if (contest.language !== undefined)
      dispatch(chooseQuestionLanguage('contest', contest.uid, contest.language));
    let joined = (await dispatch(joinQuiz(contest.code, contest.language ?? stored)))?.data;
    // If this returns to the quiz, nothing below runs: no poll, no stored language and no started
    // event.
    if (joined && returnToQuiz(navigation, joined.uid)) return { type: 'running' };
    const [firstLanguage] = joined?.availableLanguages ?? [];
    // Joined, but without a language. With codes 1 and 2 on offer, a caller that can ask gets both
    // back; for others the quiz is joined a second time with code 1. If no languages are offered,
    // the entry goes on without one.
    if (joined && joined.language === undefined && firstLanguage) {
      if (contest.canAskLanguage) return { type: 'needsLanguage', languages: joined.availableLanguages };
      joined = (await dispatch(joinQuiz(contest.code, firstLanguage.code)))?.data;
    }
    // A failed first or second join leaves `joined` undefined, which skips the poll and ends in
    // the refusal below.
    const poll = joined && (await dispatch(startScreenPoll(joined.uid)))?.data;
    if (!joined || !poll) return refusal();
    // The last check before the stored language, analytics and navigation change, placed after the
    // last awaited request so that a learner who left isn't pulled back.
    if (!navigation.isFocused()) return { type: 'abandoned' };

    saveVantorLanguageData(learnerUid, contest.uid, joined.language);
    dispatch(setContestGoalUid(contest.goalUid));
    dispatch(
      setLanguageData({
        quizUid: joined.uid,
        availableLanguages: poll.availableLanguages,
        selectedLanguage: joined.language,
      }),
    );
    // `stored` is undefined whenever the caller passed a language, so an entry counts as resumed
    // just when a remembered language was found.
    vantorAnalytics.sendSegmentEvent(
      { ...contest.eventData, isResumed: stored !== undefined },
      EVENT_VANTOR_STARTED,
    );
    // The requests have succeeded by now, so a fixed text is used instead of the store's error
    // message.
    if (!openContest(navigation, contest, joined.uid, poll))
      return { type: 'refused', message: DEFAULT_FAILURE };
    return { type: poll.currentSection.section === Screens.POLL ? 'lobby' : 'running' };
  };

/**
 * Returns what the navigation helpers return, which `gotoContest` reads as whether a screen was
 * opened. The POLL section leads to the waiting screen; any other goes to `openNextSection` with
 * the facts its screens need. The contest's uid and the quiz's uid are different values and are
 * passed side by side.
 */
function openContest(navigation: Navigation, contest: ContestEntry, quizUid: string, poll: ScreenPollResult) {
  const { uid, name, code, startTime, duration, replace } = contest;
  const { section } = poll.currentSection;
  if (section === Screens.POLL) {
    return navigationHelper.gotoContestWaitingScreen(navigation, uid, name, quizUid, {
      replace,
      contestStartDate: startTime,
      contestDuration: duration,
    });
  }
  const visit = {
    userType: T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER,
    quizUid,
    quizCode: code,
    quizTitle: poll.title ?? name,
    learnersCount: poll.numberOfLearnersJoined,
    roundScore: 0,
    contestUid: uid,
    contestStartDate: startTime,
    contestDuration: duration,
  };
  return openNextSection(navigation, section, visit, replace);
}
