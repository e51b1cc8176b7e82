import { lazy, type Ref, Suspense } from 'react';
import type ClassPlayer from './roots/Main';
import type { ClassProps } from './session/classProps';

export type { ClassProps, ClassResult } from './session/classProps';
export type { ClassPlayer };

/** The player's two entry points, loaded lazily to keep the player out of the app's startup. */

const ClassRoot = lazy(() => import('./roots/Main'));
const OpenHouseRoot = lazy(() => import('./roots/MainOpenHouse'));

/** Plays live classes, recordings, doubt solutions and mentor sessions. */
export const Main = (props: ClassProps & { readonly ref?: Ref<ClassPlayer> }) => (
  <Suspense>
    <ClassRoot {...props} />
  </Suspense>
);

/** The audio rooms; the host app can start them without the rest of the app. */
export const MainOpenHouse = (launch: Readonly<Record<string, unknown>>) => (
  <Suspense>
    <OpenHouseRoot {...launch} />
  </Suspense>
);
