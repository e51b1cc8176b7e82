import { useActions } from '@kovani/app/store/hooks';
import { getDcEmiEligibility } from '@kovani/app/store/slices/zelra';
import { SubmitBar } from '@kovani/app/ui-components/controls/SubmitBar';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { DialogModal } from '@kovani/app/ui-components/overlays/DialogModal';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { withPlainDigits } from '@kovani/platform/text/digits';
import { useRef, useState } from 'react';

const PLACEHOLDER = 'Enter 10 digit mobile number';

interface Props {
  readonly amount: number;
  readonly bankId: string | number;
  readonly bankName: string;
  /** Called with false after a successful check. */
  readonly setStateAfterCheck: (isShown: false) => void;
}

const actions = { getDcEmiEligibility };

/** Asks which instalments a bank offers on a debit card. It can be embedded in any screen. */
export function EmiEligibilityForm({ amount, bankId, bankName, setStateAfterCheck }: Props) {
  const { getDcEmiEligibility } = useActions(actions, 'PhoneUpdateScreen');
  const { colors } = useKvTheme();
  const [phoneNo, setPhoneNo] = useState('');
  const [fetchingDcEmiEligibility, setFetching] = useState(false);
  const latestCheck = useRef(0);

  async function check() {
    const id = ++latestCheck.current;
    setFetching(true);
    const response = await getDcEmiEligibility(phoneNo, bankId, amount);
    if (id !== latestCheck.current) return;
    setFetching(false);
    if (response) setStateAfterCheck(false);
  }

  function stopChecking() {
    latestCheck.current += 1;
    setFetching(false);
  }

  return (
    <KvKeyboardAvoidingView>
      <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.body}>
        <H2 text="Check available EMI options" />
        <Span text={phoneNo ? PLACEHOLDER : ' '} style={styles.label} />
        <ThemedTextInput
          focusable
          keyboardType="numeric"
          placeholder={PLACEHOLDER}
          value={phoneNo}
          onChangeText={(text) => setPhoneNo(withPlainDigits(text).replace(/\D/g, ''))}
          style={[styles.field, { borderBottomColor: colors.halfGrey }]}
        />
      </KvScrollView>
      <KvView style={styles.hint}>
        <Icon kvIcon name="info" size="mid" color="secondary" />
        <Span
          text={`Please enter the registered mobile number with ${bankName || 'your bank'}. We’ll check for available EMI options.`}
          style={styles.hintText}
        />
      </KvView>
      <SubmitBar
        label="Get EMI options"
        isComplete={phoneNo.length === 10 && !fetchingDcEmiEligibility}
        onPress={check}
      />
      {fetchingDcEmiEligibility && (
        <DialogModal headerMessage="Getting EMI options for you" openAnimation="fade" onBack={stopChecking} />
      )}
    </KvKeyboardAvoidingView>
  );
}

const styles = {
  body: { padding: T.SPACING_SMALL },
  label: { marginTop: T.SPACING_SMALL },
  field: { paddingLeft: 0, borderBottomWidth: T.BORDER_WIDTH, borderRadius: 0 },
  hint: { flexDirection: 'row', gap: T.SPACING_TINY, paddingHorizontal: T.SPACING_SMALL },
  hintText: { flex: 1 },
} as const;
