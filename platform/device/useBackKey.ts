import { useContext, useEffect } from 'react';
import { ScreenFocusContext } from '../ui/ScreenFocus';
import { useEffectEvent } from '../useEffectEvent';
import { pushBackHandler } from './backKey';

/**
 * Takes the back key while `isOn` and the view's screen is in front. The handler keeps its place among the others when
 * the view renders again.
 */
export function useBackKey(handler: () => void, isOn = true): void {
  const screen = useContext(ScreenFocusContext);
  const onBack = useEffectEvent(handler);
  useEffect(() => {
    if (!isOn) return undefined;
    const subscription = pushBackHandler(screen, () => {
      onBack();
      return true;
    });
    return () => subscription.remove();
  }, [isOn, screen]);
}
