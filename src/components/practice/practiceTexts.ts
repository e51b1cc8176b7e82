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
  const questions = pluralize(item.total_question_count, 'question');
  const concepts = item.sub_sections?.length;
  return concepts ? `${pluralize(concepts, 'concept')} • ${questions}` : questions;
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

const NAMED = 3;

/** "A, B, C & 2 more" */
export function namesText(all: readonly string[]): string {
  const names = all.filter(Boolean);
  return (
    names.slice(0, NAMED).map(inserted).join(', ') +
    (names.length > NAMED ? ` & ${names.length - NAMED} more` : '')
  );
}
