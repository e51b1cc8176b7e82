interface TestProperties {
  readonly testID?: string;
  readonly accessibilityLabel?: string;
}

/** What an element carries for automated tests, which find it by either. */
export const getTestAutomationProps = (id?: string): TestProperties =>
  id ? { testID: id, accessibilityLabel: id } : {};
