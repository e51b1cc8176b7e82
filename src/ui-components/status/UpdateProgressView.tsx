import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { Picture } from '../pictures/Picture';
import {
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { H2, Span } from '../primitives/texts';
import { ProgressBar } from './ProgressBar';

interface Props {
  readonly isVisible?: boolean;
  /** Covers the parent; otherwise renders a bar above the tab bar. */
  readonly showInOverlay?: boolean;
  /** From 0 to 100. */
  readonly downloadingProgress?: number;
  readonly style?: StyleProp<ViewStyle>;
}

/** Download progress of an app update. */
export function UpdateProgressView(props: Props) {
  const { isVisible, showInOverlay = true, downloadingProgress, style } = props;
  const styles = sheets(useKvTheme());
  if (!isVisible) return null;
  if (!showInOverlay) {
    return (
      <KvView style={[styles.bar, style]}>
        <Span text="Updating the app. Please keep it open." style={styles.message} />
        <ProgressBar type="circle" strokeWidth={2} radius={12} fillPercentage={downloadingProgress} />
      </KvView>
    );
  }
  return (
    <KvView style={[KvStyleSheet.absoluteFill, styles.cover, style]}>
      <Picture name="appUpdate" style={styles.picture} />
      <H2 text="We are updating your app experience." style={styles.title} />
      <H2 text="Please do not close the app." style={styles.request} />
      <ProgressBar strokeWidth={4} fillPercentage={downloadingProgress} style={styles.progress} />
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  cover: {
    alignItems: 'center',
    justifyContent: 'center',
    padding: T.SPACING_LARGE,
    backgroundColor: colors.bgV3,
  },
  picture: { marginBottom: T.SPACING_LARGE },
  title: { textAlign: 'center', marginBottom: T.SPACING_DWARF },
  request: { textAlign: 'center', marginBottom: T.SPACING_SMALL },
  progress: { alignSelf: 'stretch' },
  bar: {
    position: 'absolute',
    right: 0,
    bottom: scaledSize(52),
    left: 0,
    flexDirection: 'row',
    alignItems: 'center',
    padding: T.SPACING_SMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderTopColor: colors.divider,
    backgroundColor: colors.bgV3,
  },
  message: { flex: 1, marginRight: T.SPACING_SMALL },
}));
