import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import { leadFocus } from '@kovani/platform/ui/leadFocus';
import { type ComponentRef, useEffect, useRef } from 'react';
import type { View } from 'react-native';

/** While a view explains the open tab, hints and unasked sheets wait for their turn. */
export function useIntroduction(isShown = true): void {
  const dispatch = useClassDispatch();
  useEffect(() => {
    if (!isShown) return undefined;
    dispatch(updateScreen({ isIntroductionOpen: true }));
    return () => void dispatch(updateScreen({ isIntroductionOpen: false }));
  }, [isShown, dispatch]);
}

/** For what an introduction leads to. It gets the focus when the introduction closes, whose button had it. */
export function useIntroducedRef() {
  const introduced = useRef<ComponentRef<typeof View>>(null);
  const isIntroductionOpen = useClassSelector(({ screen }) => screen.isIntroductionOpen);
  useEffect(() => {
    if (!isIntroductionOpen) return undefined;
    return () => {
      if (introduced.current) leadFocus(introduced.current, false);
    };
  }, [isIntroductionOpen]);
  return introduced;
}
