import { MIN_QUESTIONS, type PracticeTopology } from '@kovani/app/components/practice/practiceChoice';
import type { PracticeTopic, PracticeTopicData } from '@kovani/app/store/slices/practiceSet';

/**
 * The practice picker's tree. Everything starts selected, including nodes that can't be selected on their own
 * yet.
 */
export function practiceTopology(topic: PracticeTopicData, subTopics: readonly PracticeTopic[] = []) {
  const sub_sections = subTopics.map((one) => ({
    ...one,
    clickable: one.total_question_count >= MIN_QUESTIONS,
    checked: true,
  }));
  const sum = subTopics.reduce((total, one) => total + one.total_question_count, 0);
  const { uid, name, total_question_count } = topic;
  return {
    uid,
    name,
    total_question_count: total_question_count || sum,
    sub_sections,
  } satisfies PracticeTopology;
}
