/** As in `read.ts`, which imports this module. */
type UnknownRecord = Readonly<Record<string, unknown>>;

declare const requestIdleCallback: ((task: () => void) => number) | undefined;

/** How many sources of one name are checked. An early response can be an empty list, which shows no fields. */
const CHECKS = 3;
const CHECKS_IN_TESTS = 20;

/** Enough rows to know which fields a row has. */
const ROWS = 20;

// biome-ignore lint/suspicious/noConsole: builds that run against the real servers are checked by their log.
const log = (message: string) => console.warn(message);

let report = log;
let isTest = false;
/** What is being checked. */
let checkedName: string | undefined;
const checks = new Map<string, number>();
const reported = new Set<string>();

/** What `optional` returns for a record that is being checked. */
const optionalViews = new WeakMap<object, UnknownRecord>();

/** The record, to read what a server may leave out: `const { icon } = optional(record)`. */
export const optional = (record: UnknownRecord): UnknownRecord =>
  checkedName === undefined ? record : (optionalViews.get(record) ?? record);

/**
 * Logs what a server has left out. Each field that `read` takes from a record is required, unless it comes from `optional`:
 * without it, the page would be wrong although nothing fails, since readers return a fallback. So `read` runs a second
 * time on the first sources with this name, later and while the phone is idle. It must have no side effects.
 */
export function checkFields<Source>(
  name: string,
  source: Source,
  read: (source: Source) => unknown,
  url?: string,
): void {
  const count = checks.get(name) ?? 0;
  // A source that is being checked goes on to be checked with the outer one.
  if (count >= (isTest ? CHECKS_IN_TESTS : CHECKS) || !isObject(source) || optionalViews.has(source)) return;
  const run = () => check(url ? `${name} (${url})` : name, source, read);
  checks.set(name, count + 1);
  if (isTest) run();
  // The tests' browser has none.
  else if (typeof requestIdleCallback === 'function') requestIdleCallback(run);
}

function check<Source extends object>(name: string, source: Source, read: (source: Source) => unknown): void {
  const outerName = checkedName;
  checkedName = name;
  try {
    read(watch(source, name));
  } catch {
    // The first reading tells whether the source is usable.
  } finally {
    checkedName = outerName;
  }
}

/** Lets the check go on in a text that its reader parses. */
export const watchParsed = (value: unknown): unknown =>
  checkedName === undefined ? value : watch(value, checkedName);

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;

/** Notes each field that is read but missing, also in what the value contains. */
function watch<Value>(value: Value, name: string): Value;
function watch(value: unknown, name: string): unknown {
  if (!isObject(value) || optionalViews.has(value)) return value;
  // A copy, since a proxy must return the very values of a frozen record.
  const copy: object = Array.isArray(value) ? value.slice(0, ROWS) : { ...value };
  const view = (onMissing?: (field: string) => void): UnknownRecord =>
    new Proxy<UnknownRecord>(copy as UnknownRecord, {
      get(target, field) {
        const found: unknown = Reflect.get(target, field);
        if (found === undefined && typeof field === 'string') onMissing?.(field);
        return watch(found, name);
      },
    });
  const required = view((field) => reportMissing(copy, field, name));
  const optionalView = view();
  optionalViews.set(required, optionalView);
  optionalViews.set(optionalView, optionalView);
  return required;
}

function reportMissing(record: object, field: string, name: string): void {
  const id = `${name.split(' (')[0]} ${field}`;
  // Only names, no values. The new name of a renamed field is among them.
  const present = Object.keys(record).filter((key) => key !== 'dataKey');
  // `readRecord` returns an empty record for one that didn't come, and the app adds a `dataKey`.
  if (Array.isArray(record) || present.length === 0 || reported.has(id)) return;
  reported.add(id);
  report(`Missing field "${field}" in ${name}, in a record with ${present.join(', ')}`);
}

/** @internal Tests receive the reports, on more sources and at once. */
export function onMissingField(receive?: (message: string) => void): void {
  report = receive ?? log;
  isTest = receive !== undefined;
  checks.clear();
  reported.clear();
}
