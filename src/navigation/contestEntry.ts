import { EVENT_VANTOR_STARTED, vantorAnalytics } from '@kovani/app/analytics/catalogues/vantorAnalytics';
import type { Thunk } from '@kovani/app/store/requestAction';
import { joinQuiz, startScreenPoll } from '@kovani/app/store/slices/liveQuiz';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import { activity, answersOf, withTimeLimit } from '@kovani/platform/host';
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

/** Where the host keeps the language that the learner plays each contest in, as JSON text. */
const VANTOR_SHARED_PREF_KEY = 'CURRENT_VANTOR_LANGUAGE';

const PREFERENCE_TIME_LIMIT = 2000;

/** Language codes by contest; null when the text that is kept can't be read. */
export async function readContestLanguages(): Promise<UnknownRecord | null> {
  const answers = answersOf(activity.getSharedPreferenceString, VANTOR_SHARED_PREF_KEY);
  const [text = ''] = (await withTimeLimit(answers, PREFERENCE_TIME_LIMIT)) ?? [];
  const languages = parseJson(text || '{}');
  return isRecord(languages) ? languages : null;
}

async function keepContestLanguage(contestUid: string, language: number): Promise<void> {
  const languages = { ...(await readContestLanguages()), [contestUid]: language };
  activity.setSharedPreferenceString?.(VANTOR_SHARED_PREF_KEY, JSON.stringify(languages));
}

export interface ContestEntry {
  readonly uid: string;
  readonly name: string;
  readonly code: string;
  readonly startTime: unknown;
  readonly duration: unknown;
  /** The learner's choice; the contest's first language without one. */
  readonly language?: number;
  /** The learner was in this contest before. */
  readonly isResumed?: boolean;
}

/**
 * Joins a contest and opens what it is showing, in the place of the screen that asks. Answers whether that
 * could be opened, and nothing when the learner could not join.
 */
export const gotoContestSimplified =
  (navigation: Navigation, contest: ContestEntry): Thunk<Promise<boolean | undefined>> =>
  async (dispatch) => {
    const joined = readRecord((await dispatch(joinQuiz(contest.code, contest.language)))?.result);
    const quizUid = readText(joined.uid);
    const poll = quizUid ? await dispatch(startScreenPoll(quizUid)) : undefined;
    if (!poll) return undefined;

    const [firstLanguage] = readRecords(joined.availableLanguages);
    const language = readOptionalNumber(joined.language) ?? readOptionalNumber(firstLanguage?.code);
    if (language !== undefined) keepContestLanguage(contest.uid, language);
    vantorAnalytics.sendSegmentEvent({ isResumed: contest.isResumed ?? false }, EVENT_VANTOR_STARTED);
    return openContest(navigation, contest, quizUid, readRecord(poll.result));
  };

function openContest(navigation: Navigation, contest: ContestEntry, quizUid: string, screen: UnknownRecord) {
  const { uid, name, code, startTime, duration } = contest;
  const section = readOptionalText(readPath(screen, 'currentSection.section'));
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
