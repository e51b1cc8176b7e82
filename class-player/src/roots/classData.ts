/*
 * Builds the state with which a class's store begins, from the properties given to the class and
 * its lesson data. Some properties are copied under their own names; the rest is derived or starts
 * at a fixed value.
 */
import type { UnknownRecord } from '@kovani/platform/read';
import { CAN_CHAT_STATES, Persona } from '../constants/wire';
import type { ClassData } from '../store/slices/classData';
import type { ClassProps } from './classProps';
import { getSessionType } from './session';

/** Properties that the class's store keeps as they were given. */
const GIVEN = [
  'lessonId',
  'isDoubtMode',
  'isRecordedContent',
  'isContest',
  'isDoubtBrowse',
  'userId',
  'educatorId',
  'courseId',
  'isZelraUser',
  'apiHost',
  'shouldHideFeedback',
  'isLiveMentoring',
  'accessToken',
  'isWebM',
  'isDownloaded',
  'basePath',
  'downloadInfo',
  'jwt',
  'isNotesEnabledForUser',
  'noteAccessToken',
  'userAllowedForRAH',
  'rahFeatureEnabled',
  'isExclusiveLearner',
  'proxyToken',
  'isLocal',
] as const satisfies readonly (keyof ClassProps)[];

/** What the slice `classData` begins with. */
export function toClassData(props: ClassProps, lessonData: UnknownRecord): ClassData {
  // The defaults serve only the derived values: with neither flag given, the class is live and its
  // splash screen has yet to exit.
  const { replay = false, isDoubtMode = false } = props;
  // The copies come first, so a derived value would win over a copy of the same name.
  return {
    ...Object.fromEntries(GIVEN.map((name) => [name, props[name]])),
    isReplay: replay,
    isLive: !replay,
    sessionType: getSessionType(props),
    lessonData,
    hasSplashScreenExited: replay && isDoubtMode,
    canUserInteract: true,
    canUserInteractState: CAN_CHAT_STATES.DEFAULT,
    persona: Persona.LEARNER,
    teachingAssistantExists: false,
  };
}
