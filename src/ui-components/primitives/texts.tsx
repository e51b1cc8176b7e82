import type { ThemeColorName } from '@kovani/app/theme/KvTheme';
import { useKvTheme } from '@kovani/app/theme/ThemeContext';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import { Beginning } from '@kovani/platform/ui/Beginning';
import type { StyleProp, TextStyle } from 'react-native';
import { KvText } from './KvText';

interface TextStyleProps {
  readonly text?: string | number | null;
  readonly style?: StyleProp<TextStyle>;
  readonly numberOfLines?: number;
  readonly ellipsizeMode?: 'head' | 'middle' | 'tail';
  /** What screen readers say instead of the text. */
  readonly label?: string;
  readonly testId?: string;
}

interface HeadingProps extends TextStyleProps {
  /** Lets screen readers jump to the text. Default for the larger ones, unless it is a figure. */
  readonly isTitle?: boolean;
  /** For the title that a page draws in its content: screen readers say it when the page opens. Give it no `flex`. */
  readonly isPageTitle?: boolean;
}

type NamedColor = 'primary' | 'white' | 'white_pure' | 'secondary' | 'v2';

interface BodyTextProps extends TextStyleProps {
  readonly bold?: boolean;
  readonly color?: NamedColor;
}

const SEMI_BOLD: TextStyle = { fontFamily: T.AVERTA_FONT_SEMI_BOLD };

function font(fontSize: number, fontFamily: string, lineHeight: number): TextStyle {
  return { fontSize, fontFamily, lineHeight };
}

/** Forwards only text props: a press handler is ignored. */
function renderText(props: TextStyleProps, style: StyleProp<TextStyle>, isTitle?: boolean) {
  const { text, numberOfLines, ellipsizeMode, label, testId = '' } = props;
  return (
    <KvText
      accessibilityRole={isTitle ? 'header' : undefined}
      accessibilityLabel={label}
      numberOfLines={numberOfLines}
      ellipsizeMode={ellipsizeMode}
      testId={testId}
      style={style}
    >
      {text}
    </KvText>
  );
}

/** As a text does in a row. */
const SHRINKS = { flexShrink: 1 } as const;

const FIGURE = /^[\s\d.,:/%#+₹$-]*$/;

/** A heading or title: one size, weight and line height in the theme's heading colour. */
function heading(displayName: string, own: TextStyle, isMostlyTitle = false) {
  function Heading(props: HeadingProps) {
    const { colors } = useKvTheme();
    const { text, isPageTitle, isTitle = isMostlyTitle && !FIGURE.test(String(text ?? '')) } = props;
    const drawn = renderText(props, [own, { color: colors.heading }, props.style], isTitle && !isPageTitle);
    if (!isPageTitle) return drawn;
    return (
      <Beginning yields label={String(text ?? '')} of="page" style={SHRINKS}>
        {drawn}
      </Beginning>
    );
  }
  return Object.assign(Heading, { displayName });
}

export const H1 = heading('H1', font(T.H1_SIZE, T.H1_FONT, T.H1_LINE_HEIGHT), true);
export const H2 = heading('H2', font(T.H2_SIZE, T.H2_FONT, T.H2_LINE_HEIGHT), true);
export const H3 = heading('H3', font(T.H3_SIZE, T.AVERTA_FONT_SEMI_BOLD, T.H3_LINE_HEIGHT));
export const H3Bold = heading('H3Bold', font(T.H3_SIZE, T.H3_FONT, T.H3_LINE_HEIGHT));
export const H4 = heading('H4', font(T.H4_SIZE, T.AVERTA_FONT_SEMI_BOLD, T.H4_LINE_HEIGHT));
export const Title = heading('Title', font(T.TITLE_SIZE, T.AVERTA_FONT_NORMAL, T.TITLE_LINE_HEIGHT));
export const HeadingAppbar = heading(
  'HeadingAppbar',
  font(T.HEADING_APPBAR_SIZE, T.HEADING_APPBAR_FONT, T.HEADING_APPBAR_LINE_HEIGHT),
  true,
);

/** A large text of regular weight. Its colour is the same in both themes, so a themed page sets its own. */
export const H1Normal = (props: TextStyleProps) =>
  renderText(props, [
    font(T.H1_SIZE, T.AVERTA_FONT_NORMAL, T.H1_LINE_HEIGHT),
    { color: T.COLOR_TEXT_HEADING },
    props.style,
  ]);

const SHARED_COLORS = { primary: 'heading', white: 'white', white_pure: 'whitePure' } as const;
const P_COLORS: Record<NamedColor, ThemeColorName> = {
  ...SHARED_COLORS,
  secondary: 'textSecondaryV8',
  v2: 'textSecondary',
};
const SPAN_COLORS: Record<NamedColor, ThemeColorName> = {
  ...SHARED_COLORS,
  secondary: 'textSecondary',
  v2: 'textSecondaryV8',
};

const P_FONT = font(T.P_SIZE, T.AVERTA_FONT_NORMAL, T.P_LINE_HEIGHT);
const SPAN_FONT = font(T.SPAN_SIZE, T.AVERTA_FONT_NORMAL, T.SPAN_LINE_HEIGHT);

/** Body text. A font family in the caller's style wins over `bold`. */
export function P(props: BodyTextProps) {
  const { colors } = useKvTheme();
  const color = colors[props.color ? P_COLORS[props.color] : 'textSecondary'];
  return renderText(props, [P_FONT, props.bold && SEMI_BOLD, { color }, props.style]);
}

/** Small text. `bold` wins over a font family in the caller's style. */
export function Span(props: BodyTextProps) {
  const { colors } = useKvTheme();
  const color = colors[props.color ? SPAN_COLORS[props.color] : 'textSecondary'];
  return renderText(props, [SPAN_FONT, { color }, props.style, props.bold && SEMI_BOLD]);
}
