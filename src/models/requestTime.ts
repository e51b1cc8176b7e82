interface Requested {
  readonly dataKey?: string;
}

/** When the record was requested, on the phone's clock: its data key holds the time. 0 if it has none. */
export const requestTimeOf = ({ dataKey = '' }: Requested): number => Number(dataKey.split('__').at(-2)) || 0;

/** Milliseconds since the record was requested; 0 if its data key doesn't tell. */
export const ageOf = (record: Requested): number => Date.now() - (requestTimeOf(record) || Date.now());
