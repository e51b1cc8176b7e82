/** An object passed to or from the host as is, with the server's field names. */
export type HostRecord = Readonly<Record<string, unknown>>;

/** Callback of a host method that doesn't return a promise. It may never be called. */
export type HostCallback<Result = void> = (result: Result) => void;
