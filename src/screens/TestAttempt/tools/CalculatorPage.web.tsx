/**
 * Shows the calculator in a sandboxed iframe that may run scripts but gets an opaque origin.
 */
export const CalculatorPage = ({ url }: { readonly url: string }) => (
  <iframe
    sandbox="allow-scripts"
    src={url}
    style={{ flex: 1, width: '100%', border: 0 }}
    title="Calculator"
  />
);
