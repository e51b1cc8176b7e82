/*
 * Creates a `Scope` whose timers can run on the platform's background timer, with the same methods
 * for the caller either way.
 */
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import { backgroundTimer } from '@kovani/platform/device/backgroundTimer';

class BackgroundScope extends Scope {
  override after(milliseconds: number, run: () => void): Stop {
    // `stop` is declared further down, which works because this callback runs only after `after`
    // has returned.
    const timer = backgroundTimer.setTimeout(() => {
      stop();
      run();
    }, milliseconds);
    const stop = this.add(() => backgroundTimer.clearTimeout(timer));
    return stop;
  }

  override every(milliseconds: number, run: () => void): Stop {
    const timer = backgroundTimer.setInterval(run, milliseconds);
    return this.add(() => backgroundTimer.clearInterval(timer));
  }
}

export const createScope = (runInBackground = false): Scope =>
  runInBackground ? new BackgroundScope() : new Scope();
