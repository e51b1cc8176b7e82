import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { AnalyticsComponent, KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { P, Span } from '../primitives/texts';

interface Props<Option> {
  readonly label: string;
  readonly subLabel?: string;
  readonly icon: string;
  readonly kvIcon?: boolean;
  /** Passed to the press callback. */
  readonly option: Option;
  readonly selected?: boolean;
  readonly onPress?: (option: Option) => void;
  readonly style?: StyleProp<ViewStyle>;
  readonly textStyle?: StyleProp<TextStyle>;
}

/** A selectable option row. */
export class CheckBox<Option> extends AnalyticsComponent<Props<Option>> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'checkbox', 'Component Name': 'CheckBox' };
  }

  override render() {
    const { label, subLabel = '', icon, kvIcon, option, selected = false, onPress } = this.props;
    return (
      <KvTouchable
        accessibilityRole="radio"
        accessibilityState={{ checked: selected }}
        onPress={() => onPress?.(option)}
        style={[STYLES.row, this.props.style]}
      >
        <Icon kvIcon={kvIcon} name={icon} color={selected ? 'success' : 'default'} />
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
