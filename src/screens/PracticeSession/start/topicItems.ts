import * as events from '@kovani/app/analytics/catalogues/practiceAnalytics';
import {
  TOPOLOGY_LEVEL_CONCEPTS,
  TOPOLOGY_LEVEL_SUB_TOPIC,
  TOPOLOGY_LEVEL_TOPIC,
} from '@kovani/app/analytics/catalogues/quizAnalytics';
import type { PracticeTopology, SessionRequest } from '@kovani/app/components/practice/practiceChoice';
import {
  getFullSyllabusSubtext,
  getIncorrectAttemptSubtext,
  getPYQSubtext,
  ITEM_TYPE_FULL_SYLLABUS,
  ITEM_TYPE_INCORRECT_ATTEMPT,
  ITEM_TYPE_PYQ,
  type PracticeItemType,
} from '@kovani/app/components/practice/practiceTexts';
import type { PracticeOptions, PracticeTopic } from '@kovani/app/models/practice/topics';
import type { PracticeAttempt } from '@kovani/platform/host';

/** The size of a session on a special goal, and so the least that a listed topic has. */
export const SPECIAL_GOAL_QUESTION_COUNT = 10;

export type PracticeItem = PracticeTopology & { readonly xp?: number; readonly dataKey?: string };

/** A topic group's full-syllabus, previous-year and incorrectly answered practice, as far as it has them. */
export function getSpecialPracticeData(options: PracticeOptions | undefined): readonly PracticeItem[] {
  const { full_syllabus_data: full, pyq_data: pyq, incorrect_attempts_data: incorrect } = options ?? {};
  const items: PracticeItem[] = [];
  if (full) {
    items.push({
      ...full,
      type: ITEM_TYPE_FULL_SYLLABUS,
      name: 'Full syllabus',
      subtext: getFullSyllabusSubtext(full.total_question_count),
    });
  }
  if (pyq)
    items.push({ ...pyq, type: ITEM_TYPE_PYQ, name: 'Previous year questions', subtext: getPYQSubtext(pyq) });
  if (incorrect?.total_question_count) {
    items.push({
      ...incorrect,
      type: ITEM_TYPE_INCORRECT_ATTEMPT,
      name: 'Incorrectly answered',
      subtext: getIncorrectAttemptSubtext(incorrect),
    });
  }
  return items;
}

export const listedTopics = (topics: readonly PracticeTopic[], isGtpGoal: boolean) =>
  isGtpGoal ? topics.filter((topic) => topic.total_question_count >= SPECIAL_GOAL_QUESTION_COUNT) : topics;

export const isTopicLocked = (topic: PracticeTopic, isSubscribed: boolean) =>
  !isSubscribed && topic.free_question_count === 0;

const ITEM_NAMES = {
  topic: { level: TOPOLOGY_LEVEL_CONCEPTS, section: events.TAB_SECTION_TOPIC, source: events.PRACTICE_TOPIC },
  [ITEM_TYPE_FULL_SYLLABUS]: {
    level: TOPOLOGY_LEVEL_TOPIC,
    section: events.TAB_SECTION_FULL_SYLLABUS,
    source: events.PRACTICE_FULL_SYLLABUS,
  },
  [ITEM_TYPE_PYQ]: {
    level: TOPOLOGY_LEVEL_SUB_TOPIC,
    section: events.TAB_SECTION_PYQ,
    source: events.PRACTICE_PYQ,
  },
  [ITEM_TYPE_INCORRECT_ATTEMPT]: {
    level: TOPOLOGY_LEVEL_SUB_TOPIC,
    section: events.TAB_SECTION_INCORRECT_QUESTION,
    source: events.PRACTICE_INCORRECT_QUESTION_MENU,
  },
};

/** How analytics and the host name what was chosen in an item's sheet. */
export const namesOf = (type: PracticeItemType | undefined) => ITEM_NAMES[type ?? 'topic'];

interface Choice {
  readonly request: SessionRequest;
  readonly names: string;
  readonly type?: PracticeItemType;
}

/** Without a subscription, several concepts mean their whole topic. */
export function attemptOf({ request, names, type }: Choice, isSubscribed: boolean, language: number) {
  const { uid, topologyUid = uid } = request;
  const { level, source } = namesOf(type);
  const common = {
    noOfQuestions: request.no_of_questions,
    language,
    topologyLevel: level,
    topologyName: names,
  };
  if (!isSubscribed)
    return { ...common, UIDs: !uid || uid.includes(',') ? topologyUid : uid, practiceLpss: source };
  return {
    ...common,
    UIDs: uid || topologyUid,
    topologyUid: request.topologyUid,
    pyqPractice: request.pyq_practice,
    examUID: request.exam_uid,
    incorrectAttemptsPractice: request.incorrect_attempts_practice,
  } satisfies PracticeAttempt;
}
