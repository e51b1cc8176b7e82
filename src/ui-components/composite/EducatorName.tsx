/*
 * Draws an educator's avatar, name and optional label in a row, tappable only when `onPress` is
 * given. `size` selects the avatar margin and the name's font from two tables, while the name's
 * text and style are worked out separately so that the plain and highlighted variants share them.
 * The component keeps no state of its own; the theme and everything else come from props.
 */
import type User from '@kovani/app/models/User';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { StyleProp, TextStyle } from 'react-native';
import { Avatar } from '../images/Avatar';
import { HighlightedText } from '../labels/HighlightedText';
import {
  AnalyticsComponent,
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';
import { WebAnchor } from '../primitives/WebAnchor';

interface Props extends ThemedProps {
  readonly educator?: Partial<Pick<User, 'name' | 'firstName' | 'username' | 'avatar' | 'relativeLink'>>;
  readonly size?: 'mini' | 'small' | 'large';
  readonly showAvatar?: boolean;
  readonly bold?: boolean;
  /** Truncates the name to `truncateLength` characters. */
  readonly truncate?: boolean;
  readonly truncateLength?: number;
  readonly showOnlyFirstName?: boolean;
  /** Shown after the name. */
  readonly extraLabel?: string;
  /** Makes a large name white, for use over dark images. */
  readonly isCourseCardVariationTitle?: boolean;
  readonly useHighlighter?: boolean;
  readonly highlight?: readonly string[];
  readonly highlightStyle?: StyleProp<TextStyle>;
  /** Applied to the row, and to the text of a mini or highlighted name. */
  readonly style?: StyleProp<TextStyle>;
  /** Without it, taps go to the parent. */
  readonly onPress?: (username: string) => void;
}

class EducatorNameView extends AnalyticsComponent<Props> {
  /**
   * The spelling has to match the method of `AnalyticsComponent`; a corrected name here alone
   * would no longer override it.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = {
      key: 'educator_name',
      'Component Name': 'EducatorName',
      'Action Name': 'Educator',
    };
  }

  override render() {
    const { educator, size = 'small', showAvatar = true, extraLabel, style, onPress } = this.props;
    const content = (
      <>
        {showAvatar && (
          <Avatar uri={educator?.avatar} size={size === 'large' ? 'medium' : 'small'} style={AVATARS[size]} />
        )}
        <WebAnchor href={educator?.relativeLink}>{this.renderName()}</WebAnchor>
        {extraLabel ? <P text={extraLabel} /> : null}
      </>
    );
    // A plain view leaves the touch to whatever surrounds the row, such as a card that opens as a
    // whole.
    if (!onPress) return <KvView style={[ROW, style]}>{content}</KvView>;
    // Once `onPress` is given the row takes the tap itself, even for an educator without a
    // username, where nothing is called.
    return (
      <KvTouchable
        hitSlop={T.SPACING_TINY}
        onPress={() => educator?.username && onPress(educator.username)}
        style={[ROW, style]}
      >
        {content}
      </KvTouchable>
    );
  }

  private renderName() {
    const { useHighlighter, highlight = [], highlightStyle } = this.props;
    // Both variants stay on one line and lose their tail when space runs out. This cut depends on
    // the width and comes on top of the character limit in `getName`.
    const line = { style: this.getNameStyle(), numberOfLines: 1, ellipsizeMode: 'tail' } as const;
    if (!useHighlighter) return <KvText {...line}>{this.getName()}</KvText>;
    return (
      <HighlightedText
        {...line}
        textToHighlight={this.getName()}
        searchWords={highlight}
        highlightStyle={highlightStyle}
      />
    );
  }

  private getName(): string {
    const { educator, showOnlyFirstName, truncate, truncateLength = 10 } = this.props;
    // The two names do not stand in for each other: with `showOnlyFirstName` and no first name the
    // result is empty, even if the full name is known.
    const name = (showOnlyFirstName ? educator?.firstName : educator?.name) ?? '';
    return truncate ? formatUtils.truncate(name, truncateLength) : name;
  }

  /**
   * Later entries win, so the caller's `style` comes last and can replace the size, colour and
   * font set before it. It is added only for mini or highlighted names; otherwise it reaches just
   * the row. `bold` is on by default but has no effect on a mini name.
   */
  private getNameStyle(): StyleProp<TextStyle> {
    const { theme, size = 'small', bold = true, isCourseCardVariationTitle, useHighlighter } = this.props;
    const { heading, whitePure } = theme.colors;
    // Both conditions are needed: the flag alone leaves a small or mini name in the heading
    // colour.
    const isWhite = size === 'large' && isCourseCardVariationTitle;
    return [
      NAMES[size],
      { color: isWhite ? whitePure : heading },
      bold && size !== 'mini' && { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
      (size === 'mini' || useHighlighter) && this.props.style,
    ];
  }
}

const ROW = { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-start' } as const;

const AVATARS = {
  mini: { marginRight: T.SPACING_MINIMUM },
  small: { marginRight: T.SPACING_TINY },
  large: { marginRight: T.SPACING_TINY },
};

/**
 * `flexShrink` lets a long name give way to the avatar and the label beside it, which is what
 * makes the ellipsis appear instead of an overflowing row.
 */
const name = (fontSize: number, lineHeight: number, marginRight: number) => ({
  flexShrink: 1,
  fontFamily: T.AVERTA_FONT_NORMAL,
  fontSize,
  lineHeight,
  marginRight,
});

const NAMES = {
  mini: name(T.STAT_SUB_TEXT_SIZE, T.STAT_SUB_TEXT_LINE_HEIGHT, T.SPACING_DWARF),
  small: name(T.SPAN_SIZE, T.SPAN_LINE_HEIGHT, T.SPACING_MINIMUM),
  large: name(T.P_SIZE, 1.5 * T.P_SIZE, T.SPACING_MINIMUM),
};

/** The author line of a course, lesson, list or post. */
export const EducatorName = withKvTheme(EducatorNameView);
