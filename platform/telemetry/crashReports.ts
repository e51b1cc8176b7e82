import { cleanText, withoutSecrets } from './withoutSecrets';

export interface Breadcrumb {
  readonly time: number;
  readonly name: string;
  readonly fields: unknown;
}

export type Severity = 'info' | 'warning' | 'error' | 'fatal';

export interface ProblemReport {
  readonly time: number;
  readonly message: string;
  readonly stack: string | undefined;
  readonly severity: Severity;
  readonly fields: unknown;
  readonly release: string;
  /** What the learner did before, oldest first. */
  readonly breadcrumbs: readonly Breadcrumb[];
}

/** Where reports go. Nothing that it gets holds a token or a password. */
export interface Reporter {
  report(report: ProblemReport): void;
  breadcrumb?(breadcrumb: Breadcrumb): void;
}

const MOST_BREADCRUMBS = 50;
const MOST_REPORTS = 20;

let release = '';
let breadcrumbs: readonly Breadcrumb[] = [];
let reports: readonly ProblemReport[] = [];
let reporter: Reporter | undefined;

export function setRelease(name: string): void {
  release = name;
}

/** A reporter gets all later reports; without one they are only kept here, the last ones. */
export function setReporter(next: Reporter | undefined): void {
  reporter = next;
}

/** Notes a step of the learner, so that a later report shows how it came about. */
export function leaveBreadcrumb(name: string, fields: Readonly<Record<string, unknown>> = {}): void {
  const breadcrumb = { time: Date.now(), name: cleanText(name), fields: withoutSecrets(fields) };
  breadcrumbs = [...breadcrumbs, breadcrumb].slice(-MOST_BREADCRUMBS);
  tell(() => reporter?.breadcrumb?.(breadcrumb));
}

/** Reports an error, or a text that names what is wrong. */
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
  reports = [...reports, report].slice(-MOST_REPORTS);
  tell(() => reporter?.report(report));
}

/** Promises are also rejected with plain records, such as a server's answer. */
function textOf(problem: unknown): string {
  const safe = withoutSecrets(problem);
  return typeof safe === 'object' ? JSON.stringify(safe) : String(safe);
}

export function recentReports(): readonly ProblemReport[] {
  return reports;
}

/** A reporter that fails must not become a problem itself. */
function tell(send: () => void): void {
  try {
    send();
  } catch {}
}
