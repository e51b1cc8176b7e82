/*
 * Lays out three snackbars: a success, an error whose long message tests wrapping, and one that
 * leaves `type` to the component's default.
 */
import { Snackbar } from '../../../src/ui-components/Snackbar';
import { Example } from '../Example';

export function Examples() {
  return (
    <Example wide title="Snackbar">
      <Snackbar type="success" message="Added to your library" />
      <Snackbar
        type="error"
        message="Something went wrong. Check your connection and try again in a moment."
      />
      <Snackbar message="You are offline" />
    </Example>
  );
}
