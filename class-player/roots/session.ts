/*
 * Derives from the app's props what the player needs to begin and end a session: its type, the
 * lesson in one shape, the screen and the exit result. These are pure functions of their
 * arguments. `chooseScreen` takes the lesson separately, because the low-latency flag is on the
 * lesson and not in the props.
 */
import type { ClassProps, ClassResult } from '@kovani/class-player/session/classProps';
import { LiveSessionTypes, ReplaySessionTypes } from '@kovani/class-player/store/slices/classData';
import {
  parseJson,
  readFlag,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

export function getSessionType(props: ClassProps) {
  if (!props.replay) return props.isLiveMentoring ? LiveSessionTypes.LIVE_QMV : LiveSessionTypes.LIVE_CLASS;
  // The order matters, since flags overlap: a browsed doubt or a contest can also have
  // `isDoubtMode`, and would pass for a plain doubt if that were tested first.
  if (props.isRecordedContent) return ReplaySessionTypes.REPLAY_RECORDED_CONTENT;
  if (props.isLiveMentoring) return ReplaySessionTypes.REPLAY_QMV;
  if (props.isDoubtBrowse) return ReplaySessionTypes.REPLAY_DOUBTS_BROWSE;
  if (props.isContest) return ReplaySessionTypes.REPLAY_VANTOR;
  if (props.isDoubtMode) return ReplaySessionTypes.REPLAY_ASK_A_DOUBT;
  return ReplaySessionTypes.REPLAY_CLASS;
}

/** Accepts an object or a JSON string. */
export const readRecordOrJson = (given: unknown): UnknownRecord => readRecord(parseJson(given) ?? given);

/** Converts the lesson to the shape that all player screens expect. */
export function normaliseLesson(props: ClassProps): UnknownRecord {
  const lesson = readRecordOrJson(props.lessonData);
  const { started_at, question_image_url } = lesson;
  // The title comes from `title` for a browsed doubt and from `name` otherwise, and is then
  // written to both fields.
  const title = readText(props.isDoubtBrowse ? lesson.title : lesson.name);
  const isDoubt = props.replay && props.isDoubtMode && !props.isLiveMentoring;
  // The spread comes first so that the converted fields replace the raw ones.
  return {
    ...lesson,
    ...(isDoubt && { uid: lesson.uId }),
    started_at: typeof started_at === 'string' ? inSeconds(started_at) : started_at,
    name: title,
    title,
    doubtImage: readText(question_image_url),
  };
}

/** Converts a date string or a numeric string to Unix seconds. */
function inSeconds(time: string): number | undefined {
  // A numeric string already counts as seconds and is tried first. Only a date goes through
  // `Date.parse`, whose milliseconds are divided by 1000.
  return readOptionalNumber(time) ?? readOptionalNumber(Date.parse(time) / 1000);
}

export type ClassScreenName =
  'LiveClassScreen' | 'LlHlsLiveClassScreen' | 'ReplayClassScreen' | 'LlHlsReplayClassScreen' | 'DoubtPlayer';

export function chooseScreen(props: ClassProps, lesson: UnknownRecord): ClassScreenName {
  const { replay, isDoubtMode, isLiveMentoring, isContest } = props;
  // Low latency outranks the other flags, so even a doubt with it gets the replay screen.
  if (readFlag(lesson.isLlHLSEnabled)) return replay ? 'LlHlsReplayClassScreen' : 'LlHlsLiveClassScreen';
  if (!replay) return 'LiveClassScreen';
  return isDoubtMode && !isLiveMentoring && !isContest ? 'DoubtPlayer' : 'ReplayClassScreen';
}

/** The result passed to the app when the class closes. */
export function toExitResult(props: ClassProps, result: ClassResult): ClassResult {
  const { verticalType, isDoubtMode, isLiveMentoring, replay } = props;
  const { navUrl = null, isNativeDeeplink = null } = result;
  const next = { navUrl, isNativeDeeplink };
  if (isLiveMentoring && verticalType === 0) return { ...result, origin: 'LIVE_MENTORING_FEEDBACK', ...next };
  // Passes on nothing else from the result, so `showFeedback` is dropped here.
  if (verticalType === 1) return { origin: 'QMV_FOR_SALES', ...next };
  if (isDoubtMode) return result;
  if (replay || !isLiveMentoring) return { ...result, origin: 'LIVE_AND_REPLAY_CLASS_FEEDBACK', ...next };
  // Left over is live mentoring whose `verticalType` is neither 0 nor 1.
  return next;
}
