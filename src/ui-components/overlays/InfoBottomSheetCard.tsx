import { PureComponent } from 'react';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  useKvTheme,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { H3Bold, P, Span } from '../primitives/texts';
import { SheetHandle } from './bottomSheet/SheetHandle';
import { CustomBottomSheet } from './CustomBottomSheet';

interface CardButton {
  readonly type: 'primary' | 'secondary' | 'danger';
  readonly text: string;
  readonly onPress: () => void;
}

interface Props extends ThemedProps {
  readonly title: string;
  readonly subTitle?: string;
  readonly iconUrl: string;
  readonly startButton?: CardButton;
  readonly endButton?: CardButton;
  readonly onClose: () => void;
}

class InfoBottomSheetCardView extends PureComponent<Props> {
  override render() {
    const { theme, title, subTitle, iconUrl, startButton, endButton, onClose } = this.props;
    const styles = sheets(theme);
    return (
      <CustomBottomSheet showBottomSheet hideBSHeader handleBSClose={onClose} innerWrapperStyle={styles.card}>
        <SheetHandle style={styles.handle} />
        <KvView style={styles.message}>
          <KvView style={styles.texts}>
            <P bold color="primary" text={title} style={styles.title} />
            {subTitle ? <Span text={subTitle} style={styles.subTitle} /> : null}
          </KvView>
          <KvImage source={{ uri: iconUrl }} style={styles.picture} />
        </KvView>
        <KvView style={styles.buttons}>
          {startButton && <Choice {...startButton} />}
          {endButton && <Choice {...endButton} />}
        </KvView>
      </CustomBottomSheet>
    );
  }
}

function Choice({ type, text, onPress }: CardButton) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable onPress={onPress} style={[styles.button, styles[type]]}>
      <H3Bold text={text} style={[styles.label, styles[`${type}Text`]]} />
    </KvTouchable>
  );
}

const TITLE_SIZE = T.fontSize20;

const sheets = themedSheets((colors) => ({
  card: { minHeight: T.SPACING_LARGE, padding: T.SPACING_SMALL },
  handle: { marginTop: T.SPACING_TINY, marginBottom: T.SPACING_XLARGE },
  message: { flexDirection: 'row' },
  texts: { flex: 1, marginRight: T.SPACING_SMALL },
  title: { fontSize: TITLE_SIZE, lineHeight: 1.2 * TITLE_SIZE },
  subTitle: { marginTop: T.SPACING_DWARF_MAX, lineHeight: 1.34 * T.SPAN_SIZE },
  picture: { width: T.ICON_SIZE_GINORMOUS, height: T.ICON_SIZE_GINORMOUS },
  buttons: { flexDirection: 'row', marginTop: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  button: {
    flex: 1,
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    padding: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS_BIG,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { textAlign: 'center' },
  primary: { backgroundColor: colors.colorBaseFill },
  primaryText: { color: colors.bg },
  secondary: {
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.borderColorV4,
    backgroundColor: colors.colorBase1,
  },
  secondaryText: { color: colors.textPrimary },
  danger: { borderWidth: T.BORDER_WIDTH, borderColor: colors.red, backgroundColor: colors.colorBase1 },
  dangerText: { color: colors.red },
}));

/** A sheet with a short message, an image and one or two buttons. The buttons don't close it. */
export const InfoBottomSheetCard = withKvTheme(InfoBottomSheetCardView);
