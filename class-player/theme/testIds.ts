interface TestProperties {
  readonly testID?: string;
}

/** Sets a test ID but no accessibility label, which screen readers would read aloud. */
export const getTestAutomationProps = (id?: string): TestProperties => (id ? { testID: id } : {});
