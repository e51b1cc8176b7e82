/*
 * Maps each screen name to the component that plays it. Both replay names lead to one component,
 * and the `Record` type makes a name without an entry a type error.
 */
import { DoubtPlayer } from '@kovani/class-player/doubt-player/DoubtPlayer';
import { LiveClassScreen, LlHlsLiveClassScreen } from '@kovani/class-player/live/liveScreens';
import { ReplayClassScreen } from '@kovani/class-player/replay/ReplayClassScreen';
import type { ClassScreenHandle, ClassScreenProps } from '@kovani/class-player/session/classProps';
import type { ComponentType, Ref } from 'react';
import type { ClassScreenName } from './session';

/**
 * Screens are interchangeable for the root: each takes the same props and can expose the handle
 * through its ref.
 */
type Props = ClassScreenProps & { readonly ref?: Ref<ClassScreenHandle> };

export const classScreens: Readonly<Record<ClassScreenName, ComponentType<Props>>> = {
  LiveClassScreen,
  LlHlsLiveClassScreen,
  ReplayClassScreen,
  // The lesson tells the replay's source and layout that it is a low-latency one.
  LlHlsReplayClassScreen: ReplayClassScreen,
  DoubtPlayer,
};
