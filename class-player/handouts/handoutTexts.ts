/*
 * Turns a handout into the texts its card shows. `getCardTexts` picks the builders by the
 * handout's kind, and these share helpers for dates, day counts and joined lists. The caller
 * passes `now`, so a subtitle can be worked out for a fixed moment, in the device's time zone.
 * Missing values become empty strings. The engagement texts are separate, and come in two pieces
 * so that the caller can put the count between them.
 */
import {
  type BatchHandoutRecord,
  getVisibleCta,
  type HandoutRecord,
  HandoutTypes,
  hasHandoutExpired,
  isStaticHandoutModel,
  isVantorHandoutModel,
  type StaticHandoutRecord,
  type VantorHandoutRecord,
} from '@kovani/class-player/store/models/handout';
import { inserted } from '@kovani/platform/text/direction';
import { HandoutDateUtil } from './HandoutDateUtil';

export const HANDOUTS = {
  HANDOUTS: 'Handouts',
  ENROLL: 'Enrol',
  ENROLLED: 'Enrolled',
  I_AM_INTERESTED: 'I am interested',
  INTERESTED: 'Interested',
  REMIND_LATER: 'Remind me later',
  REMIND_USER: 'We will remind you',
  BATCH_EXPIRED: 'Enrolment has closed',
  /** The placeholder for the count in a static handout's engagement text; case-insensitive. */
  COUNT: /\{COUNT\}/i,
  FAILED: 'Something went wrong. Please try again.',
  LOAD_FAILED: 'The handouts couldn’t be loaded',
  EMPTY_STATE: {
    TITLE: 'No handouts yet',
    DESCRIPTION: 'What your educator shares in this class stays here.',
  },
} as const;

const DAY = 86_400_000;

const { getMonthName, getYear, getTime } = HandoutDateUtil;

const dateText = (time: number) =>
  `${new Date(time).getDate()} ${getMonthName(time)} ${getYear(time, false)}`;

const dateAndTimeText = (time: number) => `${dateText(time)} • ${getTime(time, true, true, false)}`;

/** The calendar days between two times, in either order. */
export function getDifferenceInDays(first: number, second: number): number {
  // Both times go back to local midnight, so 10 January 22:00 and 11 January 9:00 are 1 day apart,
  // not 0. The rounding absorbs a clock change, when a day between midnights lasts 23 or 25 hours.
  const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);
  return Math.round(Math.abs(midnight(first) - midnight(second)) / DAY);
}

/** "A, B and C". */
const joined = (texts: readonly string[], closingWord = 'and') =>
  [texts.slice(0, -1).join(', '), texts.at(-1)].filter(Boolean).join(` ${closingWord} `);

function getVantorHandoutSubtitle({ startsAt }: VantorHandoutRecord, isExpired: boolean): string {
  return startsAt === undefined ? '' : `${isExpired ? 'Expired on ' : ''}${dateAndTimeText(startsAt)}`;
}

function getVantorHandoutDetailsList({
  duration,
  numberOfRounds: rounds,
  numberOfQuestions: questions,
  topicGroups,
}: VantorHandoutRecord) {
  // A missing or zero number drops out together with its separator: 1 round and 10 questions give
  // `1 round • 10 questions`, without rounds it is just `10 questions`.
  const size = [rounds && `${rounds} round${rounds > 1 ? 's' : ''}`, questions && `${questions} questions`];
  return [
    duration ? `${duration} min${duration === 1 ? '' : 's'}` : '',
    size.filter(Boolean).join(' • '),
    joined(topicGroups),
  ];
}

function getBatchHandoutSubtitle({ isExpired, startsAt }: BatchHandoutRecord, now: number): string {
  if (isExpired) return HANDOUTS.BATCH_EXPIRED;
  if (startsAt === undefined) return '';
  // The day count has no sign, so comparing `startsAt` with `now` tells past from future. At 22:00
  // a batch from 8:00 and one due at 23:00 are both 0 days away, yet read `Started today` and
  // `Starts today`.
  const days = getDifferenceInDays(startsAt, now);
  const date = dateText(startsAt);
  if (startsAt < now) return days === 0 ? `Started today · ${date}` : `Started on ${date}`;
  if (days === 0) return `Starts today •\u00A0${date}`;
  return days === 1 ? `Starts tomorrow • ${date}` : `Starts in ${days} days • ${date}`;
}

function getBatchHandoutDetailsList(
  { languages, lessonsCount, quizzesCount, authors }: BatchHandoutRecord,
  educatorUid: string,
) {
  const size = [lessonsCount && `${lessonsCount}+ live classes`, quizzesCount && `${quizzesCount} Tests`];
  // The author with `educatorUid` comes first and the others keep their order. With educator E,
  // the authors A, B, E, C, D become E, A, B, C, D.
  const names = [
    ...authors.filter(({ uid }) => uid === educatorUid),
    ...authors.filter(({ uid }) => uid !== educatorUid),
  ].map(({ name }) => inserted(name));
  // Five names become three and `2 more`, which `joined` then treats as the last name: `E, A, B
  // and 2 more`.
  const shown = names.length > 3 ? [...names.slice(0, 3), `${names.length - 3} more`] : names;
  return [joined(languages, '&'), size.filter(Boolean).join(' & '), joined(shown)];
}

function getStaticHandoutSubtitle({
  isExpired,
  bottomSheetDetails: { subHeading, expiryConfig },
}: StaticHandoutRecord): string {
  if (!isExpired) return subHeading;
  return `${expiryConfig.text} ${expiryConfig.expiryAt === undefined ? '' : dateAndTimeText(expiryConfig.expiryAt)}`;
}

interface CardTexts {
  readonly labelText: string;
  readonly title: string;
  readonly subtitle: string;
  /** May hold empty lines, which aren't drawn. */
  readonly detailsList: readonly string[];
}

export function getCardTexts(handout: HandoutRecord, educatorUid: string, now: number): CardTexts {
  const { details } = handout;
  switch (details.type) {
    case HandoutTypes.VANTOR:
      return {
        labelText: 'VANTOR',
        title: details.name,
        subtitle: getVantorHandoutSubtitle(details, hasHandoutExpired(handout, now)),
        detailsList: getVantorHandoutDetailsList(details),
      };
    case HandoutTypes.BATCH:
      return {
        labelText: 'BATCH',
        title: details.name,
        subtitle: getBatchHandoutSubtitle(details, now),
        detailsList: getBatchHandoutDetailsList(details, educatorUid),
      };
    case HandoutTypes.COMPETE:
      return {
        labelText: 'COMPETE',
        title: details.heading,
        subtitle: details.subHeading,
        detailsList: details.detailsBody,
      };
    case HandoutTypes.STATIC_HANDOUTS: {
      const { labelName, heading, body } = details.bottomSheetDetails;
      return {
        labelText: labelName,
        title: heading,
        subtitle: getStaticHandoutSubtitle(details),
        detailsList: body,
      };
    }
  }
}

/** The texts before and after the engagement count, if the handout shows one. */
export function getEngagementTexts({
  details,
  engagementCount,
}: HandoutRecord): readonly [string, string] | undefined {
  const isOne = engagementCount === 1;
  if (isVantorHandoutModel(details)) return ['', isOne ? ' new enrolment' : ' new enrolments'];
  if (!isStaticHandoutModel(details)) return ['', ' showed interest'];
  // A single text serves any count, and a missing one ends as an empty string, which has no
  // placeholder.
  const [singular = '', plural = singular] = getVisibleCta(details)?.statsText ?? [];
  // For a count of 2, `Join {count} learners` splits into `Join ` and ` learners`. A text without
  // the placeholder gives one piece, so `after` is undefined and no count is shown.
  const [before = '', after] = (isOne ? singular : plural).split(HANDOUTS.COUNT);
  return after === undefined ? undefined : [before, after];
}
