import type { ClassState, ClassStore } from '@kovani/class-player/store/classState';
import { ScreenFocusContext } from '@kovani/platform/ui/ScreenFocus';
import { type ReactNode, type Ref, useContext, useEffect, useImperativeHandle, useState } from 'react';
import { useStore } from 'react-redux';
import { ClassSession, type CreateSource } from './ClassSession';
import type { ClassScreenHandle, ClassScreenProps } from './classProps';
import { ClassContext } from './useClass';

/** Starts reactions or timers that live in the session's scope. */
export type ClassFeature = (session: ClassSession) => void;

interface Props {
  readonly props: ClassScreenProps;
  readonly createSource: CreateSource;
  readonly features?: readonly ClassFeature[];
  readonly handle?: Ref<ClassScreenHandle>;
  readonly children: ReactNode;
}

/** Runs one session for as long as it is mounted. */
export function ClassProvider({ props, createSource, features = [], handle, children }: Props) {
  const store: ClassStore = useStore<ClassState>();
  const screen = useContext(ScreenFocusContext);
  const [{ session, start }] = useState(() => {
    const session = new ClassSession(props, store, createSource, screen);
    const start = () => {
      for (const feature of features) feature(session);
      session.start();
      return () => session.dispose();
    };
    return { session, start };
  });
  useImperativeHandle(handle, () => session, [session]);
  return (
    <ClassContext value={session}>
      <Effect run={start} />
      {children}
    </ClassContext>
  );
}

/** As the first child, this runs before the views' effects, so their back handlers take priority over the class's. */
function Effect({ run }: { readonly run: () => () => void }) {
  useEffect(run, [run]);
  return null;
}
