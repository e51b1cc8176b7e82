import { lazy, type Ref, Suspense } from 'react';
import type { ClassProps } from './roots/classProps';
import type ClassPlayer from './roots/Main';

export type { ClassProps, ClassResult } from './roots/classProps';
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
