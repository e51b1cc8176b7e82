interface TestProperties {
  readonly testID?: string;
}

/** What an element carries for automated tests. It is no label: learners who can't see would hear it read. */
export const getTestAutomationProps = (id?: string): TestProperties => (id ? { testID: id } : {});
