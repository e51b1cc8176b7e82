import { expect, it } from 'vitest';
import { readTestReport } from './testReport';

const topics = [{ key: 'T1', total_marks: 8 }, { key: 'T2' }];
const totals = { topic_wise_total_marks: [{ key: 'S1', topics }] };
const withTopics = (...own: readonly object[]) => ({ topic_wise_info: [{ key: 'S1', topics: own }] });

it.each([
  [{ session_positive_score_sum: 9, session_negative_score_sum: 2 }, 7],
  [{ session_positive_score_sum: 9 }, undefined],
  [{ session_negative_score_sum: 2 }, undefined],
])('has a score only if both sums came (%j)', (user_details, score) => {
  expect(readTestReport({ user_details, quiz_details: totals })?.learner.score).toBe(score);
});

it.each([
  ['touched one', withTopics({ key: 'T1', positive_score_sum: 4 }), [4, 0]],
  ['touched one, whose figure is missing', withTopics({ key: 'T1' }), [undefined, 0]],
  ['touched one, which has no key', withTopics({ positive_score_sum: 4 }), [undefined, undefined]],
  ['touched none', { topic_wise_info: [] }, [0, 0]],
  ['has no list of them', {}, []],
  ['has a section without topics', { topic_wise_info: [{ key: 'S1' }] }, []],
])('reads the marks of the topics of a learner who %s', (_, user_details, marks) => {
  const report = readTestReport({ user_details, quiz_details: totals });
  const shown = report?.topicGroups.flatMap((group) => group.topics.map(({ positive }) => positive));
  expect(shown).toEqual(marks);
});
