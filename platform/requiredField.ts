import type { UnknownRecord } from './read';

// biome-ignore lint/suspicious/noConsole: builds that run against the real servers are checked by their log.
const log = (message: string) => console.warn(message);

let report = log;
let currentRequest: string | undefined;
const reported = new Set<string>();

/** @internal Passes reports on instead of logging them, and begins again with fields that were reported before. */
export function onMissingField(receive: (message: string) => void = log): void {
  report = receive;
  reported.clear();
}

/** Runs `read`, which parses the response to `request`. */
export function readingResponse<Data>(request: string, read: () => Data): Data {
  const outerRequest = currentRequest;
  currentRequest = request;
  try {
    return read();
  } finally {
    currentRequest = outerRequest;
  }
}

/**
 * A field without which the page would be wrong, for any reader: `readText(requiredField(record, 'uid'))`. If a response
 * lacks it, that is reported once, and the reader returns its fallback. A null is a value.
 */
export function requiredField(record: UnknownRecord, field: string): unknown {
  const value = record[field];
  if (value === undefined && currentRequest !== undefined) reportMissing(record, field, currentRequest);
  return value;
}

function reportMissing(record: UnknownRecord, field: string, request: string): void {
  const id = `${request.split(' ')[0]} ${field}`;
  // Only names, no values. The new name of a renamed field is among them.
  const present = Object.keys(record);
  // `readRecord` returns an empty record for one that didn't come.
  if (present.length === 0 || reported.has(id)) return;
  reported.add(id);
  report(`Missing field "${field}" in ${request}, in a record with ${present.join(', ')}`);
}
