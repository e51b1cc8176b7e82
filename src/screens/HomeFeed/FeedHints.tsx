import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect } from 'react';
import { FeedTip } from './FeedTip';

interface Props {
  /** What was just saved. */
  readonly saved?: { readonly noun: string };
  readonly onLibraryHintClose: () => void;
  readonly isGoalHintShown: boolean;
  readonly onGoalHintClose: () => void;
}

/** Tooltips that point at the library tab and the goal switcher. */
export function FeedHints({ saved, onLibraryHintClose, isGoalHintShown, onGoalHintClose }: Props) {
  const closeLibraryHint = useEffectEvent(onLibraryHintClose);
  useEffect(() => {
    if (!saved) return undefined;
    const timer = setTimeout(() => closeLibraryHint(), LIBRARY_HINT_TIME);
    return () => clearTimeout(timer);
  }, [saved]);
  return (
    <>
      {saved && (
        <FeedTip
          message={`Hooray! This ${saved.noun} is now saved in your Library`}
          triangleDirection="up"
          tipOffset={LIBRARY_TAB}
          onPress={onLibraryHintClose}
          style={PLACES.aboveTabs}
        />
      )}
      {isGoalHintShown && (
        <FeedTip
          message="Tap to change your goal or language preference"
          triangleDirection="down"
          tipOffset={T.SPACING_MINIMUM}
          onPress={onGoalHintClose}
          style={PLACES.belowHeader}
        />
      )}
    </>
  );
}

/** In milliseconds. */
const LIBRARY_HINT_TIME = 5000;

/** The horizontal position of the tooltip's arrow above the library tab. */
const LIBRARY_TAB = T.SCREEN_WIDTH / 3 + 2 * T.SPACING_SMALL + T.SPACING_TINY + T.SPACING_MINIMUM;

const PLACES = {
  aboveTabs: { bottom: T.SPACING_TINY, left: T.SPACING_TINY, right: T.SPACING_TINY },
  belowHeader: {
    top: scaledSize(10) - T.SPACING_TINY,
    left: T.SPACING_MINIMUM,
    right: T.SPACING_MINIMUM,
    zIndex: 1000,
  },
};
