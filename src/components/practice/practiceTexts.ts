import { formatUtils } from '@kovani/app/utils/formatUtils';
import { inserted } from '@kovani/platform/text/direction';

const { pluralize } = formatUtils;

/** Practice types other than an ordinary topic. */
export const ITEM_TYPE_PYQ = 'pyq';
export const ITEM_TYPE_INCORRECT_ATTEMPT = 'incorrect_attempt';
export const ITEM_TYPE_FULL_SYLLABUS = 'full_syllabus';

export type PracticeItemType =
  typeof ITEM_TYPE_PYQ | typeof ITEM_TYPE_INCORRECT_ATTEMPT | typeof ITEM_TYPE_FULL_SYLLABUS;

interface Amounts {
  readonly xp?: number;
  readonly total_question_count: number;
}

/** "40 XP • 12 questions"; omits parts that are zero or missing. */
export const getSubtext = ({ xp, total_question_count }: Amounts): string =>
  [xp ? `${xp} XP` : '', total_question_count ? pluralize(total_question_count, 'question') : '']
    .filter(Boolean)
    .join(' • ');

interface PracticeItem extends Amounts {
  readonly type?: PracticeItemType;
  readonly subtext?: string;
  /** The exam and years of previous-year questions. */
  readonly extraInfo?: { readonly headingText: string };
  readonly sub_sections?: readonly unknown[];
}

export function getBottomSheetSubHeading(item: PracticeItem): string {
  if (item.type === ITEM_TYPE_PYQ) return item.extraInfo?.headingText ?? '';
  if (item.type) return item.subtext ?? '';
  const { sub_sections: concepts = [], total_question_count } = item;
  return [concepts.length > 0 && pluralize(concepts.length, 'concept'), getSubtext({ total_question_count })]
    .filter(Boolean)
    .join(' • ');
}

export const ALL_YEARS_FILTER_TEXT_PYQ = 'All Years';

export const getFullSyllabusSubtext = (count = 0) =>
  ['All Topics', getSubtext({ total_question_count: count })].filter(Boolean).join(' • ');

export const getIncorrectAttemptSubtext = (item: Amounts) => pluralize(item.total_question_count, 'question');

/** "2 exams • 40 questions"; omits parts that are zero. */
export const getPYQSubtext = ({
  exam_count,
  total_question_count,
}: Amounts & { readonly exam_count: number }) =>
  [exam_count ? pluralize(exam_count, 'exam') : '', getSubtext({ total_question_count })]
    .filter(Boolean)
    .join(' • ');

/** How far the learner has got with a daily practice set. Every set has questions, so a count of 0 didn't come. */
export interface SetProgress {
  readonly hasSession: boolean;
  /** 0 until the set is finished. */
  readonly status: number;
  readonly questions: number;
  readonly solved: number;
}

export const isSetCompleted = ({ questions, solved }: SetProgress) => questions > 0 && solved >= questions;

export function setProgressText(set: SetProgress): string {
  const { hasSession, status, questions, solved } = set;
  if (questions === 0) return '';
  if (isSetCompleted(set)) return `${questions} questions completed`;
  const isBegun = hasSession && status === 0 && solved > 0;
  return isBegun ? `${solved} of ${questions} questions attempted` : `${questions} questions`;
}

const NAMED = 3;

/** "A, B, C & 2 more" */
export function namesText(all: readonly string[]): string {
  const names = all.filter(Boolean);
  return (
    names.slice(0, NAMED).map(inserted).join(', ') +
    (names.length > NAMED ? ` & ${names.length - NAMED} more` : '')
  );
}
