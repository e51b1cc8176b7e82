/*
 * Checks the cleaning of texts and objects by itself, then the path from `reportProblem` through
 * that cleaning to a reporter. The reporter and the breadcrumbs are module state, shared by the
 * tests of this file.
 */
import { afterEach, expect, it } from 'vitest';
import { leaveBreadcrumb, reportProblem } from './crashReporter';
import { type ProblemReport, setReporter } from './crashReports';
import { withoutSecrets } from './withoutSecrets';

// Without this, a reporter set by one test would still receive the reports of the next.
afterEach(() => setReporter(undefined));

// Some rows guard against removing too much: "1766833200" has ten digits but starts with 1, where
// a phone number needs 6 to 9; "QUZ9876543210" has letters in front, and "9876543210.5" has a
// decimal.
it.each([
  ['Refused: Bearer abc.def', 'Refused: Bearer [removed]'],
  ['Authorization: Basic YWJj\nCookie: id=abc; theme=dark', 'Authorization: [removed]\nCookie: [removed]'],
  ['token eyJhbGciOi.eyJzdWIiOi.c2ln was refused', 'token [removed] was refused'],
  [
    'GET "https://files.example/1.pdf?Signature=abc&Expires=17": 403',
    'GET "https://files.example/1.pdf": 403',
  ],
  ['/notes/1.pdf?Signature=abc&goal=MEDUG is gone. Retry?', '/notes/1.pdf is gone. Retry?'],
  ['asha.rao+neet@mail.example wrote from +919876543210', '[e-mail] wrote from [phone]'],
  [
    { phone: '9876543210', user: 'asha%40mail.example' },
    { phone: '[phone]', user: '[e-mail]' },
  ],
  [
    {
      time: 1766833200000,
      at: '1766833200',
      until: '1766833200000',
      uid: 'QUZ9876543210',
      size: '9876543210.5',
    },
    {
      time: 1766833200000,
      at: '1766833200',
      until: '1766833200000',
      uid: 'QUZ9876543210',
      size: '9876543210.5',
    },
  ],
  ['{"password":"abc","name":"Asha"}', '{"password":"[removed]","name":"Asha"}'],
  [String.raw`{"user":"{\"otp\":\"123\"}"}`, String.raw`{"user":"{\"otp\":\"[removed]\"}"}`],
  [
    { goal: 'MEDUG', jwt_token: 'abc', headers: [{ Cookie: 'abc', Accept: 'text/html' }] },
    { goal: 'MEDUG', jwt_token: '[removed]', headers: [{ Cookie: '[removed]', Accept: 'text/html' }] },
  ],
])('removes the secrets from %j', (given, expected) => {
  expect(withoutSecrets(given)).toEqual(expected);
});

it('reports a problem with the learner’s last actions, without secrets', () => {
  const reports: ProblemReport[] = [];
  setReporter({ report: (report) => reports.push(report) });
  leaveBreadcrumb('opened a link', { url: 'kovani://class?token=abc123' });
  reportProblem(new Error('Refused: Bearer abc123'), { severity: 'warning', body: { otp: 'abc123' } });
  // A plain object has no `message`, so its cleaned JSON becomes the message, and the severity
  // falls back to "error".
  reportProblem({ status: 500, access_token: 'abc123' });
  // Arrays must match in length here, so a breadcrumb left by an earlier test would fail this.
  expect(reports).toMatchObject([
    { message: 'Refused: Bearer [removed]', severity: 'warning', breadcrumbs: [{ name: 'opened a link' }] },
    { message: '{"status":500,"access_token":"[removed]"}', severity: 'error' },
  ]);
  // `toMatchObject` ignores properties it isn't given, so this searches the complete reports,
  // including stacks and fields.
  expect(JSON.stringify(reports)).not.toContain('abc123');
});

it('survives a reporter that fails', () => {
  setReporter({
    report() {
      throw new Error('No network');
    },
  });
  // A string also takes the branch for problems that are not an `Error`.
  expect(() => reportProblem('The list is empty')).not.toThrow();
});
