import {
  ITEM_TYPE_FULL_SYLLABUS,
  ITEM_TYPE_INCORRECT_ATTEMPT,
  ITEM_TYPE_PYQ,
  type PracticeItemType,
} from './practiceTexts';

/** What is practised: a topic, its previous-year questions, or the like. */
export interface PracticeTopology {
  readonly type?: PracticeItemType;
  readonly uid: string;
  readonly name: string;
  readonly total_question_count: number;
  readonly subtext?: string;
  readonly sub_sections?: readonly PracticeSubTopic[];
  /** The previous-year question selection. */
  readonly extraInfo?: {
    readonly headingText: string;
    readonly exam_uid: string;
    readonly exam_year: readonly unknown[];
  };
}

export interface PracticeSubTopic {
  readonly uid: string;
  readonly name: string;
  readonly total_question_count: number;
  readonly xp?: number;
  /** Selected for practice. */
  readonly checked?: boolean;
  /** The learner can toggle it. */
  readonly clickable?: boolean;
  /** Display only. */
  readonly unselectable?: boolean;
}

type SubTopics = readonly PracticeSubTopic[];

/** A sub-topic with fewer questions can't be practised on its own. */
export const MIN_QUESTIONS = 30;

const STEP = 5;
const MAX_QUESTIONS = 30;
/** Questions per session without a subscription. */
export const FREE_PRACTICE_QUESTION_COUNT = 5;

export const areAllChecked = (subTopics: SubTopics) => subTopics.every(({ checked }) => checked);

/** An ordinary topic without sub-topics is practised as a whole. */
export const canStart = ({ type }: PracticeTopology, subTopics: SubTopics) =>
  type === ITEM_TYPE_FULL_SYLLABUS ||
  (type === undefined && subTopics.length === 0) ||
  subTopics.some(({ checked }) => checked);

/** Number of questions in the selection. A whole topic can have more than the sum of its sub-topics. */
export function countQuestions({ type, total_question_count }: PracticeTopology, subTopics: SubTopics) {
  const isWhole = type === ITEM_TYPE_FULL_SYLLABUS || (type !== ITEM_TYPE_PYQ && areAllChecked(subTopics));
  if (isWhole) return total_question_count;
  return subTopics.reduce((sum, one) => sum + (one.checked ? one.total_question_count : 0), 0);
}

/** The previous and next question counts; at a limit, the count stays the same. */
export function stepsFrom(count: number, available: number) {
  return {
    more: Math.max(count, Math.min(MAX_QUESTIONS, available, STEP * (Math.floor(count / STEP) + 1))),
    fewer: Math.min(count, Math.max(Math.min(STEP, available), STEP * (Math.ceil(count / STEP) - 1))),
  };
}

/** Toggles one sub-topic. The first toggle also unchecks those that can't be selected. */
export const toggle = (subTopics: SubTopics, index: number): SubTopics =>
  subTopics.map((one, place) => {
    if (place === index) return { ...one, checked: !one.checked };
    return one.clickable ? one : { ...one, checked: false };
  });

/** Single-select toggle for learners without a subscription; `given` is the initial list. */
export function toggleSingle(subTopics: SubTopics, index: number, given: SubTopics): SubTopics {
  if (subTopics[index]?.checked) return given.map((one) => ({ ...one, checked: false }));
  return subTopics.map((one, place) => ({ ...one, checked: place === index, clickable: place === index }));
}

/** The parameters for creating a session. */
export interface SessionRequest {
  readonly no_of_questions: number;
  /** Comma-separated uids of the selected sub-topics; empty for a topic without any. */
  readonly uid: string;
  readonly topologyUid?: string;
  readonly pyq_practice?: true;
  readonly exam_uid?: string;
  readonly exam_year?: readonly unknown[];
  readonly incorrect_attempts_practice?: true;
}

export function sessionRequest(topology: PracticeTopology, subTopics: SubTopics, no_of_questions: number) {
  const { type, uid, name, extraInfo } = topology;
  if (type === ITEM_TYPE_FULL_SYLLABUS) return { names: name, request: { no_of_questions, uid } };
  const chosen = subTopics.filter(({ checked }) => checked);
  const request: SessionRequest = {
    no_of_questions,
    uid: chosen.map((one) => one.uid).join(','),
    topologyUid: uid,
    ...(type === ITEM_TYPE_PYQ && {
      pyq_practice: true,
      exam_uid: extraInfo?.exam_uid,
      exam_year: extraInfo?.exam_year,
    }),
    ...(type === ITEM_TYPE_INCORRECT_ATTEMPT && { incorrect_attempts_practice: true }),
  };
  return { names: chosen.map((one) => one.name).join(','), request };
}
