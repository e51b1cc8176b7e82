import { type ClassFeature, ClassProvider } from '@kovani/class-player/session/ClassProvider';
import type { CreateSource } from '@kovani/class-player/session/ClassSession';
import type { ClassScreenHandle, ClassScreenProps } from '@kovani/class-player/session/classProps';
import type { Ref } from 'react';
import { ClassLayout, type LayoutSlots } from './ClassLayout';
import { classFeatures } from './features';

export type ScreenProps = ClassScreenProps & { readonly ref?: Ref<ClassScreenHandle> };

interface Props extends ScreenProps {
  readonly createSource: CreateSource;
  readonly slots?: LayoutSlots;
  /** The screen's own reactions, besides those of every class. */
  readonly features?: readonly ClassFeature[];
}

/** A class screen consists of a source and the content of the layout's slots. */
export function ClassScreen({ createSource, slots, features = [], ref, ...props }: Props) {
  return (
    <ClassProvider
      props={props}
      createSource={createSource}
      features={[...classFeatures, ...features]}
      handle={ref}
    >
      <ClassLayout {...slots} />
    </ClassProvider>
  );
}
