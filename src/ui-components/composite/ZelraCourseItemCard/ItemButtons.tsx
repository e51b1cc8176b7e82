/*
 * Provides the controls at the end of a class row: a save toggle, a menu button that doubles as a
 * download indicator, and an empty spacer. All three share one fixed-size style, so rows line up
 * whichever of them they use. Saved state and download progress come from the caller.
 */
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Icon } from '../../icons/Icon';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { ProgressBar } from '../../status/ProgressBar';

interface SaveProps extends Pick<EventProps, 'eventData' | 'eventRedirection'> {
  readonly isSaved: boolean;
  readonly rank: number;
  readonly onPress: () => void;
}

/**
 * The caller's props are spread first, so the key, label and test ID set here win over them.
 * `onPress` and the event data reach the touchable through that spread.
 */
export function SaveItemButton({ isSaved, rank, ...touchable }: SaveProps) {
  return (
    <KvTouchable
      {...touchable}
      uiKey="save_button"
      accessibilityLabel="Save"
      accessibilityState={{ selected: isSaved }}
      testId={`save_press_${rank}`}
      style={STYLES.button}
    >
      <Icon
        kvIcon
        name={isSaved ? 'save' : 'save-outline'}
        size="mid_save"
        color={isSaved ? 'success' : 'heading'}
      />
    </KvTouchable>
  );
}

interface MoreProps {
  readonly downloadState?: number;
  readonly downloadProgress: number;
  readonly rank: number;
  readonly onPress: () => void;
}

const { NOT_DOWNLOADED, DOWNLOADED } = DOWNLOAD_STATES;

/** Opens a class's action menu and shows its download progress. */
export function MoreButton({ downloadState, downloadProgress, rank, onPress }: MoreProps) {
  const { colors } = useKvTheme();
  // A missing state counts as not downloading. Any code other than the two named ones shows the
  // ring, so a newly added state would do so too. The button still calls `onPress` while the ring
  // is shown.
  const isDownloading =
    downloadState !== undefined && downloadState !== NOT_DOWNLOADED && downloadState !== DOWNLOADED;
  return (
    <KvTouchable
      accessibilityLabel="More"
      accessibilityState={{ busy: isDownloading }}
      testId={`three_dots_${rank}`}
      onPress={onPress}
      style={STYLES.button}
    >
      {isDownloading ? (
        <ProgressBar
          type="circle"
          radius={scaledSize(10)}
          strokeWidth={scaledSize(2)}
          fillPercentage={downloadProgress}
          renderChild={() => <KvView style={[STYLES.stop, { backgroundColor: colors.success }]} />}
        />
      ) : (
        <Icon kvIcon name="more-vert" size="mid_save" color="heading" />
      )}
    </KvTouchable>
  );
}

/** Spacer that keeps columns aligned when a row has no button. */
export const NoButton = () => <KvView style={STYLES.button} />;

/**
 * Changing the width here moves the spacer along with the buttons.
 */
const STYLES = {
  button: {
    width: scaledSize(36),
    height: T.BUTTON_HEIGHT_DEFAULT,
    alignItems: 'center',
    justifyContent: 'center',
  },
  stop: { width: scaledSize(6), height: scaledSize(6), borderRadius: T.BORDER_RADIUS_MINIMUM },
} as const;
