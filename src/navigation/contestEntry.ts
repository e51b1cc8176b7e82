/*
 * Takes a learner from a contest's code to the screen of its current stage.
 * `gotoContestSimplified` joins the quiz, starts the poll for its screen, stores the language and
 * reports the start to analytics; `openContest` then opens the waiting screen or hands over to
 * `openNextSection`. The languages of the contests share one JSON object in the host's storage,
 * which is read, merged and written back as a whole.
 */
import { EVENT_VANTOR_STARTED, vantorAnalytics } from '@kovani/app/analytics/catalogues/vantorAnalytics';
import type { Thunk } from '@kovani/app/store/requestAction';
import { joinQuiz, startScreenPoll } from '@kovani/app/store/slices/liveQuiz';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import { activity, promisifyHostCall, withTimeLimit } from '@kovani/platform/host';
import {
  isRecord,
  parseJson,
  readOptionalNumber,
  readOptionalText,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { openNextSection } from './liveQuizSections';
import { navigationHelper } from './navigationHelper';
import type { Navigation } from './types';

/** The host storage key for each contest's chosen language, stored as JSON. */
const VANTOR_SHARED_PREF_KEY = 'CURRENT_VANTOR_LANGUAGE';

const PREFERENCE_TIME_LIMIT = 2000;

/** Language codes by contest; null if the stored JSON is invalid. */
export async function readContestLanguages(): Promise<UnknownRecord | null> {
  const answers = promisifyHostCall(activity.getSharedPreferenceString, VANTOR_SHARED_PREF_KEY);
  // A nullish answer and an empty text both end up as '{}', and so as an empty object. Null is
  // left for stored text that doesn't yield a record.
  const [text = ''] = (await withTimeLimit(answers, PREFERENCE_TIME_LIMIT)) ?? [];
  const languages = parseJson(text || '{}');
  return isRecord(languages) ? languages : null;
}

async function keepContestLanguage(contestUid: string, language: number): Promise<void> {
  // Spreading null adds nothing, so invalid stored JSON gives way to an object with just this
  // contest.
  const languages = { ...(await readContestLanguages()), [contestUid]: language };
  // The optional call skips the write on a host that lacks this method.
  activity.setSharedPreferenceString?.(VANTOR_SHARED_PREF_KEY, JSON.stringify(languages));
}

export interface ContestEntry {
  readonly uid: string;
  readonly name: string;
  readonly code: string;
  readonly startTime: unknown;
  readonly duration: unknown;
  /** Defaults to the contest's first language. */
  readonly language?: number;
  /** The learner is rejoining the contest. */
  readonly isResumed?: boolean;
}

/**
 * Joins a contest and replaces the calling screen with its current stage. Resolves to whether that opened,
 * or to undefined if joining failed.
 */
export const gotoContestSimplified =
  (navigation: Navigation, contest: ContestEntry): Thunk<Promise<boolean | undefined>> =>
  async (dispatch) => {
    const joined = readRecord((await dispatch(joinQuiz(contest.code, contest.language)))?.result);
    // Without a quiz uid no poll is started, and without a poll the function ends before it
    // touches the stored language or analytics.
    const quizUid = readText(joined.uid);
    const poll = quizUid ? await dispatch(startScreenPoll(quizUid)) : undefined;
    if (!poll) return undefined;

    const [firstLanguage] = readRecords(joined.availableLanguages);
    // The language in the server's answer comes first. If there is none and the available
    // languages have the codes 2 and 1, the result is 2; with an empty list it stays undefined and
    // nothing is stored.
    const language = readOptionalNumber(joined.language) ?? readOptionalNumber(firstLanguage?.code);
    // Not awaited, so that opening the screen doesn't wait for the host's storage.
    if (language !== undefined) keepContestLanguage(contest.uid, language);
    vantorAnalytics.sendSegmentEvent({ isResumed: contest.isResumed ?? false }, EVENT_VANTOR_STARTED);
    return openContest(navigation, contest, quizUid, readRecord(poll.result));
  };

function openContest(navigation: Navigation, contest: ContestEntry, quizUid: string, screen: UnknownRecord) {
  const { uid, name, code, startTime, duration } = contest;
  const section = readOptionalText(readPath(screen, 'currentSection.section'));
  // The one section handled here; any other, undefined included, goes to `openNextSection`.
  if (section === 'POLL') {
    return navigationHelper.gotoContestWaitingScreen(
      navigation,
      uid,
      name,
      quizUid,
      true,
      startTime,
      duration,
    );
  }
  return openNextSection(navigation, section, {
    userType: T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER,
    quizUid,
    quizCode: code,
    quizTitle: '',
    learnersCount: readOptionalNumber(screen.numberOfLearnersJoined) ?? 0,
    roundScore: 0,
    contestUid: uid,
    contestStartDate: startTime,
    contestDuration: duration,
  });
}
