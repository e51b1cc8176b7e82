import { SPLASH_SCREEN_TIME } from '@kovani/class-player/constants/limits';
import type { ClassSession } from './ClassSession';
import { isClassReady } from './classKind';

/** Lifts the splash once the class is ready, but neither too soon nor too late. */
export function runSplash(session: ClassSession): void {
  const { state, scope, props, enteredAt, closeSplashScreen } = session;
  if (state.classData.hasSplashScreenExited) {
    session.update({ isSplashScreenActive: false });
    return;
  }
  // The time spent loading the player counts towards the minimum.
  const waited = Date.now() - (props.currentTime ?? enteredAt);
  scope.after(Math.max(0, SPLASH_SCREEN_TIME.MIN - waited), () =>
    session.when(isClassReady, closeSplashScreen),
  );
  scope.after(SPLASH_SCREEN_TIME.MAX, closeSplashScreen);
}
