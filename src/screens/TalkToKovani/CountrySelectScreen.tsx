/*
 * Lists countries that can be searched by name or code, and marks the one given in the route
 * params. Tapping a row publishes the country on the event bus and goes back; the phone field that
 * opened the screen subscribes to that event and updates itself. No result is passed through
 * navigation, so a caller has to be subscribed before it opens this screen.
 */
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { EVENT_BUS_COUNTRY_CODE_CHANGE, eventBus } from '@kovani/app/services/eventBus';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvTouchable, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readText } from '@kovani/platform/read';
import { withPlainDigits } from '@kovani/platform/text/digits';
import { type Country, findCountries } from './countries';
import { flagPath } from './phoneRules';

/**
 * The countryCode param is the current choice. It is used just to mark a row, and the new choice
 * doesn't change it.
 */
const readParams = paramsReader('CountrySelectScreen', { countryCode: readText });

interface State extends BaseScreenState {
  readonly query: string;
}

/** Picks the country of a phone number. The choice returns on the event bus. */
class CountrySelectScreen extends BaseScreen<ConnectedProps<null>, State> {
  override state: State = { query: '' };
  protected override readonly offlineView = false;

  /**
   * Publishes before leaving, so the choice is already sent when the previous page comes back into
   * view. The flag's address is built from the country code, with an empty string in place of a
   * missing one, so that the event carries a string.
   */
  #choose({ code, phone_code }: Country) {
    const flag_icon_url = formatUtils.getImageUrl(flagPath(code)) ?? '';
    eventBus.publish(EVENT_BUS_COUNTRY_CODE_CHANGE, { code, phone_code, flag_icon_url });
    this.goBack();
  }

  /**
   * An arrow function in a field keeps its `this` when the list calls it. It also stays the same
   * function between renders, so typing in the search box doesn't hand the list a new renderItem.
   */
  readonly #renderCountry = (country: Country) => {
    const isChosen = country.code === readParams(this.props.navigation).countryCode;
    return (
      <KvTouchable
        accessibilityRole="radio"
        aria-checked={isChosen}
        onPress={() => this.#choose(country)}
        style={STYLES.row}
      >
        <P bold={isChosen} color="primary" text={country.name} style={STYLES.name} />
        {isChosen && <Icon kvIcon name="check" size="mid" color="success" />}
        <P text={`+${country.phone_code}`} />
      </KvTouchable>
    );
  };

  protected override renderScreen() {
    const { bg, bgV3 } = this.props.theme.colors;
    // The rows are computed from the query on each render, so the state holds the query alone and
    // can't get out of step with the list. The text passes through withPlainDigits before it is
    // stored, and the field shows the converted text.
    const { query } = this.state;
    return (
      <ScreenWrapper style={{ backgroundColor: bg }}>
        <ThemedTextInput
          placeholder="Search by name or code"
          autoCorrect={false}
          value={query}
          onChangeText={(text) => this.setState({ query: withPlainDigits(text) })}
          style={[STYLES.search, { backgroundColor: bgV3 }]}
        />
        <PaginatedList
          rows={findCountries(query)}
          keyProperty="code"
          renderItem={this.#renderCountry}
          initialNumToRender={15}
          maxToRenderPerBatch={15}
          renderEmpty
          emptyMsg="No country matches your search"
        />
      </ScreenWrapper>
    );
  }
}

/**
 * The name takes up the free width, which pushes the check and the calling code to the end of the
 * row.
 */
const STYLES = {
  search: { marginHorizontal: T.SPACING_SMALL, marginVertical: T.SPACING_TINY },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    minHeight: 48,
    paddingHorizontal: T.SPACING_SMALL,
  },
  name: { flex: 1 },
} as const;

export default connectScreen('CountrySelectScreen', null, null, CountrySelectScreen);
