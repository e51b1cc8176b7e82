import { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { readScholarshipResult } from '@kovani/app/models/quiz/scholarshipResult';
import { filterChoices, readFilterEntry } from '@kovani/app/models/quiz/solutionFilters';
import { readLeader } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import { leaderTexts } from '@kovani/app/ui-components/composite/leaderboard/TestLeaderboardCard';
import { earnedMarks } from '@kovani/app/ui-components/composite/question/marks';
import { expect, it, vi } from 'vitest';
import { ScholarshipPoll } from './scholarship/ScholarshipPoll';

const entries = [
  { type: 'section', uid: 'P', title: 'Physics', topics: [{ uid: 'o', title: 'Optics' }] },
  { type: 'section', uid: 'C', title: 'Chemistry', topics: [{ uid: 'm', title: 'Moles' }] },
].map(readFilterEntry);

it.each([
  ['TOPIC', 'Moles', ['', ''], ['C', 'm']],
  ['TOPIC', 'All Topics', ['P', 'o'], ['', '']],
  ['SECTION', 'Chemistry', ['P', 'o'], ['C', '']],
  ['SECTION', 'Physics', ['P', 'o'], ['P', 'o']],
] as const)('links the filters: %s "%s" from %j gives %j', (kind, title, [sectionUid, topicUid], after) => {
  const choice = filterChoices(kind, { attemptType: 2, sectionUid, topicUid }, entries).find(
    (each) => each.title === title,
  );
  expect(choice?.filters).toEqual({ attemptType: 2, sectionUid: after[0], topicUid: after[1] });
});

it.each([
  [{ is_correct_attempt: true }, ['+4 MARKS']],
  [{ is_correct_attempt: true, type: 2, question_score: 2 }, ['+2 MARKS', 'OF 4 MARKS']],
  [{ negative_score: 1 }, ['-1 MARK']],
  [{ negative_score: 0 }, ['0 MARKS']],
  [{ user_attempt_list: [] }, ["YOU DIDN'T ATTEMPT"]],
])('writes the marks of %j', (fields, texts) => {
  expect(
    earnedMarks(new QuizQuestion({ type: 1, positive_score: 4, user_attempt_list: ['a'], ...fields })),
  ).toEqual(texts);
});

it.each([
  [{ score: 1, rank: 4 }, {}, '#4', '1 mark'],
  [{ score: -1234.5 }, {}, 'N/A', '-1,234.50 marks'],
  [{ score: 45, rank: 9 }, { newDesign: true, totalScore: 100 }, '#9', '45  /100 marks'],
  [{ score: 45, rank: 9 }, { isMyRank: true, shouldLockTestResult: true }, '-', '-'],
])('writes the leader %j with %j', (row, flags, rank, score) => {
  expect(leaderTexts({ leader: readLeader(row), ...flags })).toEqual({ rank, score });
});

it.each([
  ['a win on the second request', { winsAt: 2 }, 2, ['ready']],
  ['no final result', {}, 10, ['takingLonger', 'takingLonger']],
  ['a 404', { stops: true }, 1, ['pending']],
  ['leaving', { leaves: true }, 1, []],
])(
  'ends the scholarship poll after %s',
  async (_, run: { winsAt?: number; stops?: boolean; leaves?: boolean }, count, statuses) => {
    vi.useFakeTimers();
    let requests = 0;
    const seen: string[] = [];
    const poll = new ScholarshipPoll({
      request: async () => readScholarshipResult({ data: [{ state: ++requests === run.winsAt ? 1 : 0 }] }),
      shouldStop: () => run.stops === true,
      onOutcome: ({ status }) => seen.push(status),
      onEnd() {},
    });
    if (run.leaves) poll.dispose();
    await vi.advanceTimersByTimeAsync(120_000);
    expect([requests, seen]).toEqual([count, statuses]);
  },
);
