import { activity, promisifyHostCall, withTimeLimit } from '@kovani/platform/host';
import {
  parseJson,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readText,
} from '@kovani/platform/read';

const CURRENT_LIVE_QUIZ_PARAMS = 'CURRENT_LIVE_QUIZ_PARAMS';
const HOST_TIME_LIMIT = 2000;

/** The running quiz, kept by the host so that it survives a restart. */
export interface LiveQuizResumeParams {
  readonly quizUid: string;
  readonly userType: number;
  readonly quizId: string;
  readonly quizTitle: string;
  readonly quizTopic: string;
  readonly selectedLanguage?: number;
  readonly userUid: string;
}

export function saveQuizParams(params: LiveQuizResumeParams): void {
  const { quizUid, userType, quizId, quizTitle, quizTopic, selectedLanguage, userUid } = params;
  const record = { quizUid, userType, quizId, quizTitle, quizTopic, selectedLanguage, userUid };
  activity.setSharedPreferenceString?.(CURRENT_LIVE_QUIZ_PARAMS, JSON.stringify(record));
}

export function resetLiveQuizData(): void {
  activity.setSharedPreferenceString?.(CURRENT_LIVE_QUIZ_PARAMS, null);
}

/** Undefined if there is no record, or if it is another learner's. Older records don't name their learner. */
export async function readQuizParams(userUid: string): Promise<LiveQuizResumeParams | undefined> {
  const call = promisifyHostCall(activity.getSharedPreferenceString, CURRENT_LIVE_QUIZ_PARAMS);
  const [text] = (await withTimeLimit(call, HOST_TIME_LIMIT)) ?? [];
  const record = readRecord(parseJson(text));
  if (!readText(record.quizUid) || (readOptionalText(record.userUid) ?? userUid) !== userUid)
    return undefined;
  return {
    quizUid: readText(record.quizUid),
    userType: readNumber(record.userType, 1),
    quizId: readText(record.quizId),
    quizTitle: readText(record.quizTitle),
    quizTopic: readText(record.quizTopic),
    selectedLanguage: readOptionalNumber(record.selectedLanguage),
    userUid,
  };
}
