import { useClassDispatch } from '@kovani/class-player/store/hooks';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import { useEffect } from 'react';

/** While a view explains the open tab, hints and unasked sheets wait for their turn. */
export function useIntroduction(isShown = true): void {
  const dispatch = useClassDispatch();
  useEffect(() => {
    if (!isShown) return undefined;
    dispatch(updateScreen({ isIntroductionOpen: true }));
    return () => void dispatch(updateScreen({ isIntroductionOpen: false }));
  }, [isShown, dispatch]);
}
