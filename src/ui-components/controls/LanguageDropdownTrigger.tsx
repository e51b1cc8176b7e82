/*
 * Lays out a title with a language button at its right, which appears only if there is a language
 * to name. The button merely reports the press through `onLanguageClick`; opening a list and
 * changing the language are up to the parent.
 */
import { darkTheme } from '@kovani/app/theme/KvTheme';
import { Icon } from '../icons/Icon';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { Title } from '../primitives/texts';

interface Props {
  readonly title?: string;
  /** The selected language; without one the dropdown is hidden. */
  readonly languageTitle?: string;
  readonly onLanguageClick?: () => void;
}

/** A header title with the screen's language selector. */
export function LanguageDropdownTrigger({ title, languageTitle, onLanguageClick }: Props) {
  return (
    <KvView style={STYLES.row}>
      <Title text={title} numberOfLines={1} ellipsizeMode="tail" style={STYLES.title} />
      {languageTitle ? (
        <KvTouchable onPress={onLanguageClick} style={STYLES.selector}>
          <Icon kvIcon name="language-filled" size="mid" color={WHITE} />
          <Title text={languageTitle} style={STYLES.language} />
          <Icon kvIcon name="arrow-drop-down" size="mid" color={WHITE} />
        </KvTouchable>
      ) : null}
    </KvView>
  );
}

/**
 * Taken from the dark theme directly, so the text and icons stay the same white in every theme. It
 * must be defined above `STYLES`, which reads it as the module loads.
 */
const WHITE = darkTheme.colors.whitePure;

/**
 * `title` takes the width the selector leaves and is cut off with an ellipsis, so a long title
 * doesn't push the selector out.
 */
const STYLES = {
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { flex: 1, fontSize: T.H2_SIZE, fontFamily: T.AVERTA_FONT_SEMI_BOLD, color: WHITE },
  selector: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    marginHorizontal: T.SPACING_SMALL,
  },
  language: { marginLeft: T.SPACING_MINIMUM, color: WHITE },
} as const;
