import { lazy, type Ref, Suspense } from 'react';
import type { TokenOwner } from './requests/requestToken';
import type ClassPlayer from './roots/Main';
import type { ClassProps } from './session/classProps';

export type { ClassProps, ClassResult } from './session/classProps';
export type { ClassPlayer };

/** The player's two entry points, loaded lazily to keep the player out of the app's startup. */

const ClassRoot = lazy(() => import('./roots/Main'));
const OpenHouseRoot = lazy(() => import('./roots/MainOpenHouse'));

/** Loads the player while the app looks a class up, and requests the token of one that may be a recording. */
export async function prepareClass(classUid: string, learner: TokenOwner): Promise<void> {
  try {
    const { requestReplayTokenEarly } = await import('./requests/requestToken');
    requestReplayTokenEarly(classUid, learner);
    await import('./roots/Main');
  } catch {
    // The player loads its code again when it opens.
  }
}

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
