import { pushBackHandler } from '@kovani/platform/device/backKey';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect } from 'react';

/** Takes the back key while `isOn`. The handler keeps its place among the others when the view renders again. */
export function useBackKey(handler: () => void, isOn = true): void {
  const onBack = useEffectEvent(handler);
  useEffect(() => {
    if (!isOn) return undefined;
    const subscription = pushBackHandler(() => {
      onBack();
      return true;
    });
    return () => subscription.remove();
  }, [isOn]);
}
