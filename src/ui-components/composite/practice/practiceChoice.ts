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
  /** The choice of previous-year questions. */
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
  /** It is to be practised. */
  readonly checked?: boolean;
  /** The learner may choose it. */
  readonly clickable?: boolean;
  /** It is only listed. */
  readonly unselectable?: boolean;
}

type SubTopics = readonly PracticeSubTopic[];

/** With fewer questions a sub-topic isn't offered by itself. */
export const FEWEST_QUESTIONS = 30;

const STEP = 5;
const MOST_QUESTIONS = 30;
/** What a learner without a subscription practises at once. */
export const FREE_QUESTIONS = 5;

export const areAllChecked = (subTopics: SubTopics) => subTopics.every(({ checked }) => checked);

/** An ordinary topic without sub-topics is practised as a whole. */
export const canStart = ({ type }: PracticeTopology, subTopics: SubTopics) =>
  type === ITEM_TYPE_FULL_SYLLABUS ||
  (type === undefined && subTopics.length === 0) ||
  subTopics.some(({ checked }) => checked);

/** How many questions there are to what is chosen. A whole topic can have more than its sub-topics together. */
export function countQuestions({ type, total_question_count }: PracticeTopology, subTopics: SubTopics) {
  const isWhole = type === ITEM_TYPE_FULL_SYLLABUS || (type !== ITEM_TYPE_PYQ && areAllChecked(subTopics));
  if (isWhole) return total_question_count;
  return subTopics.reduce((sum, one) => sum + (one.checked ? one.total_question_count : 0), 0);
}

/** The numbers of questions that the learner can step to from this one; the same number at either end. */
export function stepsFrom(count: number, available: number) {
  return {
    more: Math.max(count, Math.min(MOST_QUESTIONS, available, STEP * (Math.floor(count / STEP) + 1))),
    fewer: Math.min(count, Math.max(Math.min(STEP, available), STEP * (Math.ceil(count / STEP) - 1))),
  };
}

/** After a tap on one of them. Those that can't be chosen are dropped with the first choice. */
export const toggle = (subTopics: SubTopics, index: number): SubTopics =>
  subTopics.map((one, place) => {
    if (place === index) return { ...one, checked: !one.checked };
    return one.clickable ? one : { ...one, checked: false };
  });

/** The same for a learner without a subscription, who practises one at a time; `given` is the list as it began. */
export function toggleSingle(subTopics: SubTopics, index: number, given: SubTopics): SubTopics {
  if (subTopics[index]?.checked) return given.map((one) => ({ ...one, checked: false }));
  return subTopics.map((one, place) => ({ ...one, checked: place === index, clickable: place === index }));
}

/** What the sheet hands over to create a session. */
export interface SessionRequest {
  readonly no_of_questions: number;
  /** Of all chosen sub-topics, joined by commas; empty for a topic without any. */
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
