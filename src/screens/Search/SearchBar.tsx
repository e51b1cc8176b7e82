/*
 * Shows a search field between a button on the left and an optional clear button. The text is kept
 * in the component's state, and typing, clearing and text forced by the parent all pass through
 * `#change`, which stores it and reports it. The parent controls focus and forced text by changing
 * props, which are compared with the previous ones after each update. While disabled, a pressable
 * placeholder takes the place of the input.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  AnalyticsComponent,
  KvTextInput,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Title } from '@kovani/app/ui-components/primitives/texts';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { type ComponentRef, createRef } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props extends ThemedProps {
  /**
   * Also called when the text is cleared or replaced by a forced value, but not for the initial
   * text.
   */
  readonly onSearchTextChange?: (text: string) => void;
  /** Called when the keyboard's search key is pressed. */
  readonly onSubmit?: () => void;
  /** Called when the left icon is pressed. */
  readonly onBackPress?: () => void;
  /**
   * Also sets the button's accessibility label: "Back" for `arrow-back`, otherwise "Search".
   */
  readonly materialIconName?: KvGlyph;
  /** Changing it focuses or blurs the input. */
  readonly getInputFocus?: boolean;
  /** Disables typing; a press is reported as focus. */
  readonly disabled?: boolean;
  readonly onFocus?: () => void;
  readonly onBlur?: () => void;
  /** Overrides the typed text while `forceSearchTextValue` is set. */
  readonly searchTextValue?: string;
  /**
   * Without it `searchTextValue` is ignored. Switching it off leaves the current text in place.
   */
  readonly forceSearchTextValue?: boolean;
  readonly placeholder?: string;
  /**
   * Shows the button even if the field is empty, but not while the bar is disabled.
   */
  readonly showClearButton?: boolean;
  readonly onPressClearButton?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

interface State {
  readonly text: string;
}

/**
 * Undefined means that nothing is forced. An empty string is a forced value and clears the field.
 */
const forcedText = ({ forceSearchTextValue, searchTextValue }: Props) =>
  forceSearchTextValue ? searchTextValue : undefined;

class SearchBarView extends AnalyticsComponent<Props, State> {
  override state: State = { text: forcedText(this.props) ?? '' };

  /**
   * Empty while the bar is disabled, since no input is mounted then; focusing and blurring do
   * nothing in that case.
   */
  readonly #input = createRef<ComponentRef<typeof KvTextInput>>();

  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'search', 'Component Name': 'Search', 'Action Name': 'Search' };
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    const { getInputFocus = true } = this.props;
    const { getInputFocus: hadFocus = true } = previous;
    // Acts only when the value changes, so an unrelated update does not take focus back from
    // another control. A missing prop counts as true: going from missing to false blurs the input.
    if (getInputFocus && !hadFocus) this.#input.current?.focus();
    if (!getInputFocus && hadFocus) this.#input.current?.blur();
    const text = forcedText(this.props);
    // Compares with the previously forced text, not with the typed one. After "algebra" is forced,
    // the user can extend it to "algebra 2", and this stays until another text is forced. Without
    // the comparison each update would set the state again and cause an endless loop.
    if (text !== undefined && text !== forcedText(previous)) this.#change(text);
  }

  readonly #change = (text: string) => {
    // The state may be updated later, so the callback gets the text directly instead of reading it
    // back from the state.
    this.setState({ text });
    this.props.onSearchTextChange?.(text);
  };

  readonly #clear = () => {
    // The parent first hears about the empty text and then about the button press.
    this.#change('');
    this.props.onPressClearButton?.();
  };

  override render() {
    const { theme, materialIconName, onBackPress, disabled, showClearButton, style } = this.props;
    const styles = sheets(theme);
    return (
      <KvView style={[styles.bar, style]}>
        <KvTouchable
          accessibilityLabel={materialIconName === 'arrow-back' ? 'Back' : 'Search'}
          onPress={onBackPress}
          style={styles.button}
        >
          <Icon kvIcon name={materialIconName} size="small" color="primary" />
        </KvTouchable>
        {disabled ? this.#renderPlaceholder() : this.#renderInput()}
        {showClearButton && !disabled && (
          <KvTouchable keepsFocus accessibilityLabel="Clear" onPress={this.#clear} style={styles.button}>
            <Icon kvIcon name="close-circle" size="mid_save" color="secondary" />
          </KvTouchable>
        )}
      </KvView>
    );
  }

  /**
   * Shows the placeholder even if the state holds text. With no input to focus, the press itself
   * calls `onFocus`.
   */
  #renderPlaceholder() {
    const { theme, placeholder = PLACEHOLDER, onFocus } = this.props;
    const styles = sheets(theme);
    return (
      <KvTouchable onPress={onFocus} style={styles.closedField}>
        <Title text={placeholder} numberOfLines={1} style={styles.placeholder} />
      </KvTouchable>
    );
  }

  /**
   * `autoFocus` covers only the moment the input is mounted, including when the bar stops being
   * disabled; later changes are handled in `componentDidUpdate`. The input is controlled, so it
   * shows what `#change` has stored. Font scaling is off because the bar has a fixed height.
   */
  #renderInput() {
    const { theme, placeholder = PLACEHOLDER, getInputFocus = true, onFocus, onBlur, onSubmit } = this.props;
    return (
      <KvTextInput
        ref={this.#input}
        accessibilityLabel="Search"
        allowFontScaling={false}
        autoCorrect={false}
        autoFocus={getInputFocus}
        onBlur={onBlur}
        onChangeText={this.#change}
        onFocus={onFocus}
        onSubmitEditing={onSubmit}
        placeholder={placeholder}
        placeholderTextColor={theme.colors.textSecondary}
        returnKeyType="search"
        style={sheets(theme).field}
        underlineColorAndroid="transparent"
        value={this.state.text}
      />
    );
  }
}

const PLACEHOLDER = 'Search for Topics, Courses, Educators';

/**
 * The buttons are squares as high as the bar. The field fills that height without padding of its
 * own, so the text is not cut off.
 */
const sheets = themedSheets((colors) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: T.SPACING_XXLARGE,
    backgroundColor: colors.bg,
  },
  button: {
    width: T.SPACING_XXLARGE,
    height: T.SPACING_XXLARGE,
    alignItems: 'center',
    justifyContent: 'center',
  },
  field: {
    flex: 1,
    height: '100%',
    padding: 0,
    color: colors.black,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.TITLE_SIZE,
    // The caret already indicates focus.
    outlineWidth: 0,
  },
  closedField: { flex: 1, height: '100%', justifyContent: 'center' },
  placeholder: { color: colors.textSecondary },
}));

/** The search input, with a button on its left. */
export const SearchBar = withKvTheme(SearchBarView);
