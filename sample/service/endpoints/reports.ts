/*
 * Offers the reasons for reporting something and accepts the report itself. Both endpoints look up
 * the same table by kind, so a report is held to the reasons listed for that kind. Accepted
 * reports are kept among the learner's answers, which is also how a repeat is noticed.
 */
import { reportPath, reportReasonsPath } from '@kovani/app/services/endpoints/reports';
import { type Endpoint, get, post, Refusal } from './endpoint';

interface Reason {
  readonly uid: string;
  readonly text: string;
  readonly subtext: string;
  readonly children: readonly Reason[];
  readonly link?: string;
}

const reason = (uid: string, text: string, subtext = '', children: readonly Reason[] = []): Reason => ({
  uid,
  text,
  subtext,
  children,
});

const COMMON = [
  reason('RPTSPAM', 'It is spam', 'Advertisements, links that lead elsewhere'),
  reason('RPTABUSE', 'It is abusive', 'Insults, threats or hate', [
    reason('RPTABUSE1', 'Towards me'),
    reason('RPTABUSE2', 'Towards somebody else'),
    reason('RPTABUSE3', 'Towards a group of people'),
  ]),
  reason('RPTOTHER', 'Something else'),
];

/**
 * Spread from a plain reason because the helper takes no link.
 */
const COPIED: Reason = {
  ...reason('RPTCOPIED', 'It was copied', 'Somebody else made this'),
  link: '/report/plagiarism',
};

/** Reasons by what is reported: a lesson, a comment, a user, a post, a comment below a post. */
const REASONS: Readonly<Record<string, readonly Reason[]>> = {
  '3': [reason('RPTWRONG', 'The content is wrong', 'A mistake in the lesson'), COPIED, ...COMMON],
  '9': COMMON,
  '10': [reason('RPTFAKE', 'The profile is not genuine'), ...COMMON],
  '11': [COPIED, ...COMMON],
  '12': COMMON,
};

function reasonsFor(kind: string): readonly Reason[] {
  const reasons = REASONS[kind];
  if (!reasons) throw new Refusal(400, `Nothing of the kind "${kind}" can be reported`);
  return reasons;
}

export const reportEndpoints: readonly Endpoint[] = [
  get(reportReasonsPath(':kind'), ({ value }) => reasonsFor(value('kind'))),
  post(
    reportPath(),
    { type: 'text or number', uid: 'text', description: 'text', reason_uid: 'text' },
    ({ body, state }) => {
      // Puts each reason beside its direct children, so both RPTABUSE and RPTABUSE1 are accepted.
      // Only one level is opened; reasons nested deeper would be refused.
      const reasons = reasonsFor(String(body.type)).flatMap((entry) => [entry, ...entry.children]);
      if (!reasons.some(({ uid }) => uid === body.reason_uid)) {
        throw new Refusal(400, `There is no reason "${body.reason_uid}"`);
      }
      // Spaces at either end do not count towards the ten characters.
      if (body.description.trim().length < 10) {
        throw new Refusal(400, 'The description needs at least 10 characters');
      }
      // The reason is not part of the key, so a second report of the same thing is refused even
      // with a different reason. A type sent as 9 or "9" gives the same key.
      const report = `report ${body.type} ${body.uid}`;
      if (state.answers.has(report)) throw new Refusal(400, 'You have already reported this');
      state.answers.set(report, body);
      return { success: true };
    },
  ),
];
