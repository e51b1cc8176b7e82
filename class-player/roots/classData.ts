/*
 * Builds the class data that a new store starts from. The props named in `SEED` are copied under
 * their own names, and the other fields are derived from the props or set to a fixed start value.
 * A seeded prop that the app left out still becomes a key, holding undefined.
 */
import { CAN_CHAT_STATES, Persona } from '@kovani/class-player/constants/wire';
import { type ClassProps, SEED } from '@kovani/class-player/session/classProps';
import type { ClassData } from '@kovani/class-player/store/slices/classData';
import type { UnknownRecord } from '@kovani/platform/read';
import { getSessionType } from './session';

/** The initial state of the `classData` slice. */
export function toClassData(props: ClassProps, lessonData: UnknownRecord): ClassData {
  // These defaults keep the derived flags boolean when the app omits the props.
  const { replay = false, isDoubtMode = false } = props;
  return {
    ...Object.fromEntries(SEED.map((name) => [name, props[name]])),
    isReplay: replay,
    isLive: !replay,
    sessionType: getSessionType(props),
    lessonData,
    goalId: props.goalId,
    hasSplashScreenExited: replay && isDoubtMode,
    canUserInteract: true,
    canUserInteractState: CAN_CHAT_STATES.DEFAULT,
    persona: Persona.LEARNER,
    teachingAssistantExists: false,
  };
}
