import { formatUtils } from '@kovani/app/utils/formatUtils';
import { Icon } from '../../icons/Icon';
import { KvTouchable, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { Span } from '../../primitives/texts';
import type { DownloadButtonState } from './downloads';

interface DownloadButtonProps extends DownloadButtonState {
  /** Called only when a download can begin. */
  readonly onPress: () => void;
}

export function DownloadButton({ isBusy, isComplete, canStart, onPress }: DownloadButtonProps) {
  return (
    <KvTouchable
      accessibilityLabel={isComplete ? 'Downloaded' : 'Download'}
      accessibilityState={{ busy: isBusy }}
      onPress={canStart ? onPress : undefined}
      style={BUTTON}
    >
      <Icon
        kvIcon
        name={isComplete ? 'downloaded' : 'download'}
        size="mid_save"
        color={isBusy ? 'disabled' : 'heading'}
      />
    </KvTouchable>
  );
}

interface SaveButtonProps {
  readonly isSaved: boolean;
  /** Shown if provided. */
  readonly saveCount?: number;
  readonly onPress: () => void;
}

export function SaveButton({ isSaved, saveCount, onPress }: SaveButtonProps) {
  return (
    <KvTouchable
      accessibilityLabel="Save"
      accessibilityState={{ selected: isSaved }}
      onPress={onPress}
      style={LAST_BUTTON}
    >
      {saveCount !== undefined && <Span color="primary" text={formatUtils.nFormatter(saveCount, 1)} />}
      <Icon kvIcon name={isSaved ? 'save' : 'save-outline'} size="mid_save" color="heading" />
    </KvTouchable>
  );
}

const INSET = (T.BUTTON_HEIGHT_DEFAULT - T.ICON_SIZE_MID_SAVE) / 2;

/** A full-size touch target, although the icon is small and the row only as tall as an avatar. */
const BUTTON = {
  height: T.BUTTON_HEIGHT_DEFAULT,
  paddingHorizontal: INSET,
  marginVertical: (T.PROFILE_PHOTO_SIZE_SMALL - T.BUTTON_HEIGHT_DEFAULT) / 2,
  flexDirection: 'row',
  alignItems: 'center',
  gap: T.SPACING_MINIMUM,
} as const;

/** Aligns the row's last icon with the content above it. */
const LAST_BUTTON = { ...BUTTON, marginRight: -INSET };
