/*
 * Provides a phone number field with a country button, and the hook that holds its country. The
 * field keeps no state of its own: the page above owns the number and calls usePhoneCountry, then
 * passes both down. Pressing the country button opens the picker, whose choice comes back over the
 * event bus to the hook and from there into the field.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { EVENT_BUS_COUNTRY_CODE_CHANGE, eventBus } from '@kovani/app/services/eventBus';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { withPlainDigits } from '@kovani/platform/text/digits';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffect, useState } from 'react';
import { dialCode, PHONE_LENGTH, type PhoneCountry, phoneCountryOf } from './phoneRules';

/** A phone field's country, which follows the country picker. Only one such field is mounted at a time. */
export function usePhoneCountry(initial: PhoneCountry): PhoneCountry {
  // The initial value counts on the first render alone; passing another one later has no effect.
  const [country, setCountry] = useState(initial);
  // Subscribes once on mount and unsubscribes on unmount. The subscription lives through the visit
  // to the picker as long as the page stays mounted beneath it. The event goes to all subscribers,
  // so two mounted fields would both take the new country.
  useEffect(() => {
    const choice = eventBus.subscribe(EVENT_BUS_COUNTRY_CODE_CHANGE, (chosen) =>
      setCountry(phoneCountryOf(chosen)),
    );
    return () => choice.remove();
  }, []);
  return country;
}

interface Props extends ScreenProps {
  readonly label: string;
  readonly phone: string;
  readonly phoneCode: PhoneCountry;
  /**
   * Locks both the number and the country, greys them out and shows a check after the number.
   */
  readonly isPhoneVerified?: boolean;
  readonly onChangeText: (phone: string) => void;
}

export function PhoneInput({
  navigation,
  label,
  phone,
  phoneCode,
  isPhoneVerified = false,
  onChangeText,
}: Props) {
  // The text, the calling code and the arrow share this colour, so a locked field looks disabled
  // as a whole.
  const { colors } = useKvTheme();
  const color = isPhoneVerified ? colors.textSecondary : colors.heading;
  return (
    <KvView style={STYLES.row}>
      <KvTouchable
        accessibilityLabel="Country"
        disabled={isPhoneVerified}
        onPress={() => navigationHelper.gotoCountrySelectScreen(navigation, phoneCode.countryCode)}
        style={STYLES.country}
      >
        <KvImage source={{ uri: phoneCode.countryFlagUrl }} style={STYLES.flag} />
        <P text={dialCode(phoneCode)} style={{ color }} />
        <Icon kvIcon name="keyboard-arrow-down" size="mid" color={color} />
      </KvTouchable>
      <ThemedTextInput
        accessibilityLabel={label}
        keyboardType="phone-pad"
        maxLength={PHONE_LENGTH}
        editable={!isPhoneVerified}
        value={phone}
        onChangeText={(number) => onChangeText(withPlainDigits(number))}
        style={[STYLES.field, { color }]}
      />
      {isPhoneVerified && <Icon kvIcon name="check-circle" size="mid_save" color="success" />}
    </KvView>
  );
}

/**
 * With minWidth 0 the input can shrink to the space left in the row. On the web it could otherwise
 * keep its natural width and push the check icon out.
 */
const STYLES = {
  row: { flexDirection: 'row', alignItems: 'center' },
  country: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_MINIMUM,
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
  },
  flag: { width: scaledSize(24), height: scaledSize(16) },
  field: { flex: 1, minWidth: 0 },
} as const;
