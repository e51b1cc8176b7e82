/*
 * Wraps a pill in a dropdown that offers plain strings. The pill's label follows `selectedIndex`:
 * a pick is only reported by its index, and the label changes once the parent passes the new index
 * back. Two private callbacks shape the open list, one computing its frame and the other drawing
 * the heading above the options.
 */
import { type DropdownFrame, KvModalDropdown } from '@kovani/app/ui-components/controls/KvModalDropdown';
import { Pills } from '@kovani/app/ui-components/controls/Pills';
import {
  AnalyticsComponent,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props extends ThemedProps {
  readonly items: readonly string[];
  /** Negative if nothing is selected. */
  readonly selectedIndex?: number;
  /** The key of the filter that the items belong to. */
  readonly filterKey?: string;
  /**
   * Used only as the action name in the analytics data.
   */
  readonly actionName?: string;
  readonly onItemSelect?: (index: number) => void;
  /**
   * Called with true just before the dropdown shows and with false just before it hides.
   */
  readonly onVisibilityChange?: (isShown: boolean) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * Looked up by `filterKey`; a key that is not listed gets the heading "SEARCH IN".
 */
const HEADINGS: Readonly<Partial<Record<string, string>>> = {
  language: 'PREFERRED LANGUAGE',
  order: 'SORT RESULTS BY',
};

class PillDropDownView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    const { actionName = 'DefaultPillDropDown' } = this.props;
    this.analyticsData = {
      key: 'pill_drop_down',
      'Component Name': 'PillDropDown',
      'Action Name': actionName,
    };
  }

  /** Full width, just below the pill, and as tall as its rows. */
  readonly #place = ({ top: offered }: DropdownFrame): DropdownFrame => {
    const top = offered + T.SPACING_SMALL;
    // One row is added for the heading, so 4 items take 5 button heights. The heading's style has
    // to keep that same height, or the list no longer fits its frame. Zero on both sides stretches
    // the list across the full width.
    return { top, left: 0, right: 0, height: (this.props.items.length + 1) * T.BUTTON_HEIGHT_DEFAULT };
  };

  readonly #renderHeading = () => {
    const { theme, filterKey = '' } = this.props;
    return (
      <KvView style={sheets(theme).heading}>
        <Span text={HEADINGS[filterKey] ?? 'SEARCH IN'} numberOfLines={1} />
      </KvView>
    );
  };

  override render() {
    // An index outside the list, such as the default -1, finds no item, so the pill reads
    // "Select". The pill itself is not clickable, which leaves the press to the dropdown around
    // it.
    const { items, selectedIndex = -1, onItemSelect, onVisibilityChange, style } = this.props;
    return (
      <KvModalDropdown
        options={items}
        defaultIndex={selectedIndex}
        adjustFrame={this.#place}
        renderHeader={this.#renderHeading}
        onDropdownWillShow={() => onVisibilityChange?.(true)}
        onDropdownWillHide={() => onVisibilityChange?.(false)}
        onSelect={(index) => onItemSelect?.(index)}
      >
        <Pills
          type="dropdown"
          clickable={false}
          label={items[selectedIndex] ?? 'Select'}
          style={[WIDTH, style]}
        />
      </KvModalDropdown>
    );
  }
}

/**
 * Limits the pill when the selected name is long. The caller's `style` follows it and can override
 * the limit.
 */
const WIDTH = { maxWidth: T.PILLS_MAX_WIDTH };

const sheets = themedSheets((colors) => ({
  heading: {
    height: T.BUTTON_HEIGHT_DEFAULT,
    justifyContent: 'center',
    paddingHorizontal: T.SPACING_SMALL,
    borderTopWidth: 1,
    borderTopColor: colors.dividerLight,
  },
}));

/** A filter chip that shows the selected value and opens a dropdown. */
export const PillDropDown = withKvTheme(PillDropDownView);
