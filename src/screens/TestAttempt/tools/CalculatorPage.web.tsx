export const CalculatorPage = ({ address }: { readonly address: string }) => (
  <iframe
    sandbox="allow-scripts"
    src={address}
    style={{ flex: 1, width: '100%', border: 0 }}
    title="Calculator"
  />
);
