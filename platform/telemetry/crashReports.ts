import { cleanText, withoutSecrets } from './withoutSecrets';

interface Breadcrumb {
  readonly time: number;
  readonly name: string;
  readonly fields: unknown;
}

type Severity = 'info' | 'warning' | 'error' | 'fatal';

export interface ProblemReport {
  readonly time: number;
  readonly message: string;
  readonly stack: string | undefined;
  readonly severity: Severity;
  readonly fields: unknown;
  readonly release: string;
  /** Oldest first. */
  readonly breadcrumbs: readonly Breadcrumb[];
}

/** Receives reports, with tokens and passwords already removed. */
interface Reporter {
  report(report: ProblemReport): void;
  breadcrumb?(breadcrumb: Breadcrumb): void;
}

const MAX_BREADCRUMBS = 50;

let release = '';
let breadcrumbs: readonly Breadcrumb[] = [];
let reporter: Reporter | undefined;

export function setRelease(name: string): void {
  release = name;
}

/** @public Without a reporter, reports are dropped. None is set until a crash service is chosen. */
export function setReporter(next: Reporter | undefined): void {
  reporter = next;
}

/** Records a user action as context for later reports. */
export function leaveBreadcrumb(name: string, fields: Readonly<Record<string, unknown>> = {}): void {
  const breadcrumb = { time: Date.now(), name: cleanText(name), fields: withoutSecrets(fields) };
  breadcrumbs = [...breadcrumbs, breadcrumb].slice(-MAX_BREADCRUMBS);
  sendSafely(() => reporter?.breadcrumb?.(breadcrumb));
}

/** Reports an error or an error message. */
export function reportProblem(
  problem: unknown,
  { severity = 'error', ...fields }: { readonly severity?: Severity; readonly [field: string]: unknown } = {},
): void {
  const isError = problem instanceof Error;
  const report: ProblemReport = {
    time: Date.now(),
    message: isError ? cleanText(problem.message) : textOf(problem),
    stack: isError && problem.stack ? cleanText(problem.stack) : undefined,
    severity,
    fields: withoutSecrets(fields),
    release,
    breadcrumbs,
  };
  sendSafely(() => reporter?.report(report));
}

/** Promises can also reject with plain objects, such as a server response. */
function textOf(problem: unknown): string {
  const safe = withoutSecrets(problem);
  return typeof safe === 'object' ? JSON.stringify(safe) : String(safe);
}

export function clearBreadcrumbs(): void {
  breadcrumbs = [];
}

/** Errors in the reporter must not crash the app. */
function sendSafely(send: () => void): void {
  try {
    send();
  } catch {}
}
