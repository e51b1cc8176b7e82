/*
 * Walks the learner from a details form, through a code form if the number is unverified, to the
 * booking of the call. Both forms draw on state kept in this page, so the name and number survive
 * the switch between them. Requests go through run, which allows one at a time and records the
 * current step for labels and disabled buttons. The parent books the call and sets isSubmitted,
 * after which the form is locked and a new user sees a closing message.
 */
import type { ScreenProps } from '@kovani/app/navigation/types';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { selectUser } from '@kovani/app/store/slices/user';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { CodeInput } from '@kovani/app/ui-components/controls/CodeInput';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { VectorIcon } from '@kovani/app/ui-components/icons/VectorIcon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { FadeInView, FadeOutView } from '@kovani/app/ui-components/layout/fades';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { type ReactNode, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { checkCode, sendCode, updateProfileName } from './contactActions';
import { PhoneInput, usePhoneCountry } from './PhoneInput';
import {
  CODE_LENGTH,
  dialCode,
  hasPhoneLength,
  INDIA,
  isNameText,
  OtpChannel,
  phoneCountryOf,
  phoneProblem,
} from './phoneRules';
import { ResendRow } from './ResendRow';
import { FormButton, showMessage, TalkToKovaniCard } from './talkParts';

/**
 * Shared by the form fading out and the message fading in, so the two cross over in the same half
 * second.
 */
const MESSAGE_FADE_TIME = 500;
const NAME_HINT = 'Please use English letters, so that whoever calls you can read your name.';

interface Props extends ScreenProps {
  readonly title: string;
  readonly isRepeatUser: boolean;
  readonly isSubmitted: boolean;
  /** Books the call. */
  readonly onDetailsConfirmPress: () => Promise<void>;
}

/**
 * Undefined stands for idle. The step picks the button that shows progress, and any step locks the
 * buttons.
 */
type Step = 'sendingCode' | 'confirming';

/** Takes the learner's name and number, and verifies the number with a one-time code if it isn't yet. */
export function PrimaryDetailsPage({
  navigation,
  title,
  isRepeatUser,
  isSubmitted,
  onDetailsConfirmPress,
}: Props) {
  const dispatch = useRootDispatch();
  const { colors } = useKvTheme();
  // Verifying changes the profile; the form keeps what it opened with.
  const [user] = useState(useSelector(selectUser));
  // An anonymous learner starts with an empty name and must fill it in. For others the profile's
  // name is shown but can't be changed, and it isn't saved again on confirming.
  const isNameEditable = user?.isAnonymous === true;
  const [name, setName] = useState(isNameEditable ? '' : (user?.fullName ?? ''));
  const [phone, setPhone] = useState(user?.phone ?? '');
  const phoneCode = usePhoneCountry(user?.country ? phoneCountryOf(user.country) : INDIA);
  // A missing flag counts as unverified. The state starts from the profile and turns true once a
  // code is accepted.
  const [isPhoneVerified, setPhoneVerified] = useState(user?.isPhoneVerified === true);
  const [otp, setOtp] = useState('');
  // The initial 0 is never shown as a countdown: the code form appears only after a request has
  // set the real time.
  const [codeRequestedAt, setCodeRequestedAt] = useState(0);
  const [isOTPFormVisible, setOTPFormVisible] = useState(false);
  const [step, setStep] = useState<Step>();
  // A ref changes at once, while the step state takes effect on the next render. Two quick taps
  // could both get past the state, but the second one finds the ref already set.
  const isBusy = useRef(false);

  // Runs one piece of work at a time and drops a call made while another is running or after the
  // booking. The step stays set until work resolves, so a callback has to await everything that
  // should keep the buttons locked.
  async function run(next: Step, work: () => Promise<void>) {
    if (isBusy.current || isSubmitted) return;
    isBusy.current = true;
    setStep(next);
    await work();
    isBusy.current = false;
    setStep(undefined);
  }

  // Serves the first request as well as both resend links; otp_type says how the code is to be
  // delivered.
  const onSendOtpPress = (otp_type: number) =>
    run('sendingCode', async () => {
      // Set before the request goes out, so in the code form the resend links give way to the
      // countdown as soon as sending starts.
      setCodeRequestedAt(steadyNow());
      const problem = phoneProblem(phone, 'Mobile number');
      if (problem) return showMessage(problem);
      const number = { phone: phone.trim(), country_code: phoneCode.countryCode, otp_type };
      // The code form opens once sendCode reports success. Otherwise the learner stays on the
      // current form and can try again.
      if (await dispatch(sendCode(number))) setOTPFormVisible(true);
    });

  const confirm = () =>
    run('confirming', async () => {
      // A code is good only once, so a retry after a failed booking doesn't check it again.
      if (!isPhoneVerified && !(await dispatch(checkCode(otp, phone)))) return;
      // Set before the name and the booking are sent, so that if either fails, the next press of
      // Confirm skips the code check and goes on from here.
      setPhoneVerified(true);
      dismissKeyboard();
      // The name is saved before the call is booked. A retry after a failed booking saves it
      // again.
      if (isNameEditable) await dispatch(updateProfileName(name));
      await onDetailsConfirmPress();
    });

  const isLocked = step !== undefined || isSubmitted;
  const confirmLabel = step === 'confirming' ? 'Confirming...' : 'Confirm';
  const verifyLabel = step === 'sendingCode' ? 'Sending OTP...' : 'Verify mobile number';

  // The key changes with each request, which remounts ResendRow and makes it read the clock
  // afresh. The number can't be edited in this form, so the code is checked against the number
  // shown.
  const codeForm = (
    <>
      <H2 text="Enter OTP" />
      <P text={`Verification OTP sent to ${dialCode(phoneCode)}-${phone}`} />
      <CodeInput length={CODE_LENGTH} value={otp} onChangeText={setOtp} />
      <ResendRow key={codeRequestedAt} requestedAt={codeRequestedAt} onSend={onSendOtpPress} />
      <ButtonRow>
        <FormButton
          label={confirmLabel}
          disabled={isLocked || otp.trim().length !== CODE_LENGTH}
          onPress={confirm}
        />
      </ButtonRow>
    </>
  );

  // The one button has two roles: with a verified number it books the call directly, otherwise it
  // requests a code by text message. Length is checked just for an unverified number. Text that
  // fails isNameText is not stored, so the name field keeps its previous value.
  const detailsForm = (
    <>
      <H2 isPageTitle text={title} />
      <Field label="Your name">
        <ThemedTextInput
          accessibilityLabel="Your name"
          maxLength={32}
          editable={isNameEditable}
          value={name}
          onChangeText={(text) => isNameText(text) && setName(text)}
          style={[STYLES.name, !isNameEditable && { color: colors.textSecondary }]}
        />
      </Field>
      {isNameEditable && <Span text={NAME_HINT} style={STYLES.hint} />}
      <Field label="Your mobile number">
        <PhoneInput
          navigation={navigation}
          label="Your mobile number"
          phone={phone}
          phoneCode={phoneCode}
          isPhoneVerified={isPhoneVerified}
          // The code form names the number that the running request carries.
          onChangeText={(text) => isBusy.current || setPhone(text)}
        />
      </Field>
      <ButtonRow>
        <FormButton
          label={isPhoneVerified ? confirmLabel : verifyLabel}
          disabled={
            isLocked || (isNameEditable && !name.trim()) || !(isPhoneVerified || hasPhoneLength(phone))
          }
          onPress={isPhoneVerified ? confirm : () => onSendOtpPress(OtpChannel.TEXT)}
        />
      </ButtonRow>
    </>
  );

  // A repeat user gets no closing message here, and the form stays visible but locked after the
  // booking.
  const isContactMessageVisible = isSubmitted && !isRepeatUser;
  return (
    <TalkToKovaniCard
      hideBgImage={isRepeatUser}
      autoHeight={isRepeatUser}
      isBgImageDimmed={isContactMessageVisible}
    >
      <FadeOutView startWhen={isContactMessageVisible} duration={MESSAGE_FADE_TIME} style={STYLES.form}>
        {isOTPFormVisible ? codeForm : detailsForm}
      </FadeOutView>
      {isContactMessageVisible && (
        <FadeInView duration={MESSAGE_FADE_TIME} style={STYLES.message}>
          <VectorIcon name="phone-in-talk" size={scaledSize(100)} color={colors.success} />
          <H3 text="We will contact you soon!" />
        </FadeInView>
      )}
    </TalkToKovaniCard>
  );
}

/**
 * The visible label and its asterisk are hidden from screen readers, because the inputs inside
 * carry the same label themselves and it would be read twice.
 */
function Field({ label, children }: { readonly label: string; readonly children: ReactNode }) {
  const { error } = useKvTheme().colors;
  return (
    <KvView>
      <KvView aria-hidden style={STYLES.label}>
        <Span text={label} />
        <Span text=" *" style={{ color: error }} />
      </KvView>
      {children}
      <Divider />
    </KvView>
  );
}

/**
 * The message is laid over the form instead of following it, so the card keeps its size while one
 * fades into the other. The hint's negative margin takes back part of the form's gap and brings it
 * closer to the name it explains.
 */
const STYLES = {
  form: { gap: T.SPACING_SMALL },
  label: { flexDirection: 'row' },
  name: { paddingLeft: 0 },
  hint: { marginTop: -T.SPACING_TINY },
  message: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_SMALL,
  },
} as const;
