import { SPLASH_SCREEN_TIME } from '@kovani/class-player/constants/limits';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { ScreenState } from '@kovani/class-player/store/slices/screen';
import type { Scope } from '@kovani/class-player/utils/Scope';
import { isClassReady, isLiveClass } from './classKind';
import type { ClassScreenProps } from './classProps';

interface Session {
  readonly state: ClassState;
  readonly scope: Scope;
  readonly props: ClassScreenProps;
  readonly enteredAt: number;
  readonly closeSplashScreen: () => void;
  update(changes: Partial<ScreenState>): void;
  when(condition: (state: ClassState) => boolean, run: () => void): void;
}

/** The educator can be seen and heard while the slides of a long class are still loading. */
const isConnected = (state: ClassState): boolean =>
  isClassReady(state) || (isLiveClass(state) && state.screen.connectionState === 'CONNECTED');

/** Hides the splash once the class is connected, within a minimum and a maximum time. */
export function runSplash(session: Session): void {
  const { state, scope, props, enteredAt, closeSplashScreen } = session;
  if (state.classData.hasSplashScreenExited) {
    session.update({ isSplashScreenActive: false });
    return;
  }
  // The time spent loading the player counts towards the minimum.
  const waited = Date.now() - (props.currentTime ?? enteredAt);
  scope.after(Math.max(0, SPLASH_SCREEN_TIME.MIN - waited), () =>
    session.when(isConnected, closeSplashScreen),
  );
  scope.after(SPLASH_SCREEN_TIME.MAX, closeSplashScreen);
}
