import type { ClassScreenHandle, ClassScreenProps } from '@kovani/class-player/session/classProps';
import { readRecord } from '@kovani/platform/read';
import { type ComponentType, type Ref, useCallback, useImperativeHandle } from 'react';
import { ClosedRoom } from './ClosedRoom';
import type { ClassScreenName } from './session';

type Props = ClassScreenProps & { readonly ref?: Ref<ClassScreenHandle> };

function ClosedClass({ replay, name, lessonData, goBack, ref }: Props) {
  const close = useCallback(() => goBack(), [goBack]);
  useImperativeHandle(ref, () => ({ close }), [close]);
  return (
    <ClosedRoom
      title={replay ? "This recording can't be played yet" : "This class can't be played yet"}
      lessonTitle={name}
      educator={readRecord(lessonData.author)}
      onLeave={close}
    />
  );
}

/** The class screens. None is implemented yet. */
export const classScreens: Readonly<Record<ClassScreenName, ComponentType<Props>>> = {
  LiveClassScreen: ClosedClass,
  LlHlsLiveClassScreen: ClosedClass,
  ReplayClassScreen: ClosedClass,
  LlHlsReplayClassScreen: ClosedClass,
  DoubtPlayer: ClosedClass,
};
