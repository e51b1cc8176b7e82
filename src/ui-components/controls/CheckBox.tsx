/*
 * Draws a pressable row with an optional glyph, a label and an optional second line under it. No
 * selection is kept here: the parent passes `selected`, learns of a press through `onPress`, which
 * hands back the row's own `option`, and has to render the row again with the new value. Selection
 * shows in the glyph's colour and in the checked state given to screen readers.
 */
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { type GlyphNames, Icon, isGlyph } from '../icons/Icon';
import { AnalyticsComponent, KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { P, Span } from '../primitives/texts';

interface OptionProps<Option> {
  readonly label: string;
  readonly subLabel?: string;
  /** Passed to the press callback. */
  readonly option: Option;
  readonly selected?: boolean;
  readonly onPress?: (option: Option) => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly textStyle?: StyleProp<TextStyle>;
}

type Props<Option> = OptionProps<Option> & GlyphNames<'icon'>;

/** A selectable option row. */
export class CheckBox<Option> extends AnalyticsComponent<Props<Option>> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'checkbox', 'Component Name': 'CheckBox' };
  }

  override render() {
    const { label, subLabel = '', icon, kvIcon, option, selected = false, onPress } = this.props;
    // Both parts of the glyph are tested together before they are spread into `Icon`; if the test
    // fails, the texts stand alone.
    const glyph = { kvIcon, name: icon };
    return (
      <KvTouchable
        accessibilityRole="radio"
        accessibilityState={{ checked: selected }}
        onPress={() => onPress?.(option)}
        style={[STYLES.row, this.props.style]}
      >
        {isGlyph(glyph) && <Icon {...glyph} color={selected ? 'success' : 'default'} />}
        <KvView style={STYLES.texts}>
          <P color="primary" text={label} style={this.props.textStyle} />
          {subLabel !== '' && <Span text={subLabel} style={STYLES.subLabel} />}
        </KvView>
      </KvTouchable>
    );
  }
}

const STYLES = {
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 48, paddingVertical: T.SPACING_TINY },
  texts: { flex: 1, marginLeft: T.SPACING_XSMALL },
  subLabel: { marginTop: T.SPACING_DWARF },
} as const;
