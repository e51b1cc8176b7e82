/** A record that the app hands over or gets whole, in the servers' own spelling. */
export type HostRecord = Readonly<Record<string, unknown>>;

/** How the host answers a call that isn't a promise. It may never do so. */
export type HostCallback<Answer = void> = (answer: Answer) => void;
