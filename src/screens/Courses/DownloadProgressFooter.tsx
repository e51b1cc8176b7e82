import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props {
  /** The number of lessons downloaded. */
  readonly lessons_downloaded: number;
  /** The number of lessons downloaded or downloading. */
  readonly downloadedCount: number;
  readonly style?: StyleProp<ViewStyle>;
}

/** Shows a course's download progress. */
export function DownloadProgressFooter({ lessons_downloaded, downloadedCount, style }: Props) {
  const styles = sheets(useKvTheme());
  const lessons = downloadedCount > 1 ? 'lessons' : 'lesson';
  return (
    <KvView style={[styles.band, style]}>
      <KvView style={styles.badge}>
        <Icon kvIcon name="download" size="mid_save" color="success" />
      </KvView>
      <KvView style={styles.texts}>
        <H3 text="Download in progress" />
        <Span text={`${lessons_downloaded} / ${downloadedCount} ${lessons}`} />
      </KvView>
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.bg,
  },
  badge: {
    ...circle(T.PROFILE_PHOTO_SIZE_MEDIUM),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.lightGreen,
  },
  texts: { flexShrink: 1, gap: T.SPACING_DWARF },
}));
