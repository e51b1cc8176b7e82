/*
 * Draws sample messages and nudges inside titled Example blocks. Examples takes no props and keeps
 * no state, so it draws the same elements on each render. Callbacks get a function that does
 * nothing, and NoInternetCard gets the kit's shared navigation object instead.
 */
import { NoInternetCard } from '@kovani/app/screen-frame/NoInternetCard';
import { PaymentNudge } from '@kovani/app/screen-frame/PaymentNudge';
import { UpdateBar } from '@kovani/app/screen-frame/UpdateBar';
import { VerifyNudge } from '@kovani/app/screen-frame/VerifyNudge';
import { Snackbar } from '@kovani/app/ui-components/overlays/Snackbar';
import { Example } from '../../Example';
import { navigation } from '../../navigation';

/**
 * Fills the handler props, so a press in the kit has no effect.
 */
const nothing = () => {};

/**
 * In the PaymentNudge list each string is both the method and the React key, so a new entry has to
 * differ from the others.
 */
export function Examples() {
  return (
    <>
      <Example wide title="Snackbar">
        <Snackbar type="success" message="Added to your library" />
        <Snackbar
          type="error"
          message="Something went wrong. Check your connection and try again in a moment."
        />
        <Snackbar message="You are offline" />
      </Example>
      <Example wide title="PaymentNudge">
        {[
          'parts',
          'failed',
          'Debit / Credit card',
          'EMI',
          'UPI',
          'Wallets',
          'Net Banking',
          'Pay in cash',
        ].map((method) => (
          <PaymentNudge key={method} method={method} onPress={nothing} />
        ))}
      </Example>
      <Example wide title="VerifyNudge, UpdateBar">
        <VerifyNudge isMobile onPress={nothing} />
        <UpdateBar onInstall={nothing} />
      </Example>
      <Example title="NoInternetCard">
        <NoInternetCard navigation={navigation} />
      </Example>
    </>
  );
}
