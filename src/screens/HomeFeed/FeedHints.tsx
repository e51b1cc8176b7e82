import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useTimeout } from '@kovani/platform/useTimeout';
import { FeedTip } from './FeedTip';

interface Props {
  readonly onClose: () => void;
}

/** Points at the menu, where the learner changes the goal. */
export function GoalHint({ onClose }: Props) {
  return (
    <FeedTip
      message="Tap to change your goal"
      triangleDirection="down"
      tipOffset={T.SPACING_MINIMUM}
      onPress={onClose}
      style={PLACES.belowHeader}
    />
  );
}

interface LibraryHintProps extends Props {
  /** What was just saved. */
  readonly saved?: { readonly noun: string };
}

/** Points at the library's tab for a moment. */
export function LibraryHint({ saved, onClose }: LibraryHintProps) {
  useTimeout(onClose, saved ? LIBRARY_HINT_TIME : undefined, saved);
  if (!saved) return null;
  return (
    <FeedTip
      message={`Hooray! This ${saved.noun} is now saved in your Library`}
      triangleDirection="up"
      tipOffset={LIBRARY_TAB}
      onPress={onClose}
      style={PLACES.aboveTabs}
    />
  );
}

/** In milliseconds. */
const LIBRARY_HINT_TIME = 5000;

/** The horizontal position of the tooltip's arrow above the library tab. */
const LIBRARY_TAB = T.SCREEN_WIDTH / 3 + 2 * T.SPACING_SMALL + T.SPACING_TINY + T.SPACING_MINIMUM;

const PLACES = {
  aboveTabs: {
    position: 'absolute',
    bottom: T.SPACING_TINY,
    left: T.SPACING_TINY,
    right: T.SPACING_TINY,
  },
  belowHeader: { marginHorizontal: T.SPACING_MINIMUM },
} as const;
