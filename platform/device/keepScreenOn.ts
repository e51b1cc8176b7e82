import { activity, liveQuiz } from '../host';

const users = new Set<object>();

/** Whether anything in front needs the screen to stay on. */
export const isScreenKeptOn = (): boolean => users.size > 0;

/** @internal */
export const forgetScreenUsers = () => users.clear();

/**
 * The only place that switches the window's "keep screen on" flag. Whatever shows a moving picture, or is about to, tells it
 * here whenever that begins or ends, with itself as the user, so that one player can't turn off the screen of another.
 */
export function keepScreenOn(user: object, isNeeded: boolean): void {
  const wasOn = isScreenKeptOn();
  if (isNeeded) users.add(user);
  else users.delete(user);
  const isOn = isScreenKeptOn();
  if (isOn === wasOn) return;
  if (isOn) activity.activateKeepScreenOn?.();
  else activity.deactivateKeepScreenOn?.();
  liveQuiz.keepScreenActive?.(isOn);
}
