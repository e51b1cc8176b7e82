/*
 * Asks for a second phone number, which the learner may skip. The typed number is held here and
 * the country comes from usePhoneCountry, which follows the country picker. The submit button
 * stays disabled until the number has a valid length; pressing it runs the full check and then
 * passes the number to the parent, which reports progress back through isSubmitting and
 * isSubmitted.
 */
import type { ScreenProps } from '@kovani/app/navigation/types';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { useState } from 'react';
import { PhoneInput, usePhoneCountry } from './PhoneInput';
import { hasPhoneLength, INDIA, phoneProblem } from './phoneRules';
import { FormButton, showMessage, TalkToKovaniCard } from './talkParts';

interface Props extends ScreenProps {
  readonly title: string;
  readonly label: string;
  readonly isSubmitting: boolean;
  readonly isSubmitted: boolean;
  readonly onSkip: () => void;
  /** Called with the number in its international form. */
  readonly onSubmit: (answer: string) => void;
}

export function AlternateNumberPage({
  navigation,
  title,
  label,
  isSubmitting,
  isSubmitted,
  onSkip,
  onSubmit,
}: Props) {
  const [phone, setPhone] = useState('');
  const phoneCode = usePhoneCountry(INDIA);
  // Stays true after a successful submission, so neither Skip nor Submit can be pressed a second
  // time.
  const isLocked = isSubmitting || isSubmitted;

  // The button checks just the length, so a number can still be refused here with a message. The
  // number is trimmed and joined to the calling code without a separator: code 44 and "12345 "
  // give "+4412345".
  function submit() {
    const problem = phoneProblem(phone, label);
    if (problem) return showMessage(problem);
    dismissKeyboard();
    onSubmit(`+${phoneCode.countryPhoneCode}${phone.trim()}`);
  }

  return (
    <TalkToKovaniCard>
      <H2 isPageTitle text={title} />
      <KvView>
        <Span text={label} />
        <PhoneInput
          navigation={navigation}
          label={label}
          phone={phone}
          phoneCode={phoneCode}
          onChangeText={setPhone}
        />
        <Divider />
      </KvView>
      <ButtonRow>
        <Button
          type="hollow"
          size="wrapText"
          label="Skip"
          disabled={isLocked}
          onPress={onSkip}
          style={SKIP}
        />
        <FormButton
          label={isSubmitting ? 'Submitting...' : 'Submit'}
          disabled={isLocked || !hasPhoneLength(phone)}
          onPress={submit}
        />
      </ButtonRow>
    </TalkToKovaniCard>
  );
}

const SKIP = { flex: 1, paddingHorizontal: T.SPACING_MEDIUM };
