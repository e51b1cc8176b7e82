import { readJoin, readScreenPoll, sectionToOpen } from '@kovani/app/models/liveQuiz';
import { nextJoinStep } from '@kovani/app/navigation/quizEntry';
import { JoinerQueue } from '@kovani/app/ui-components/composite/live/JoinerQueue';
import { modifyLeaderboardList } from '@kovani/app/ui-components/composite/live/leaderboardRows';
import { clockOffset } from '@kovani/app/utils/serverTime';
import { expect, it } from 'vitest';
import { sendLocalUpdateEvent, updateQuestionAttempCount } from './answerCounts';
import { neededChange, toggleConcepts, topicLine } from './hosting/hostingRules';
import { answerBars, answerLine } from './reveal/revealRules';
import { accuracyText, shareMessage } from './summary/summaryValues';

it.each([
  [1499, 0],
  [501, 0],
  [1500, 500],
  [500, -500],
])('reads the server time %i, asked for from 900 to 1100, as an offset of %i', (serverTime, offset) => {
  expect(clockOffset(serverTime, 900, 1100)).toBe(offset);
});

it.each([
  ['QUESTION', 1501, undefined, 'QUESTION', 0],
  ['QUESTION', 1500, undefined, 'ANSWER', 1500],
  ['QUESTION', 2500, 3000, 'ANSWER', 2500],
  ['SUMMARY', 0, undefined, 'SUMMARY', 0],
])(
  'in %s with %i ms left and a minimum of %s, opens %s after %i ms',
  (section, timeRemaining, minTimeForSectionView, opened, after) => {
    const poll = readScreenPoll({
      currentSection: { section, timeRemaining },
      nextSection: { section: 'ANSWER' },
      minTimeForSectionView,
    });
    expect(sectionToOpen(poll)).toMatchObject({ section: { section: opened }, delay: after });
  },
);

it.each([
  [{ availableLanguages: [{ code: 1 }], language: '' }, true, 'language'],
  [{ availableLanguages: [{ code: -1 }] }, false, 'enter'],
  [{ availableLanguages: [{ code: 1 }], language: 1 }, true, 'inviteCode'],
  [{ isPractice: true }, true, 'enter'],
])('after the join %j, locked: %s, goes on with %s', (response, isLocked, step) => {
  expect(nextJoinStep(readJoin(response), isLocked)).toBe(step);
});

it.each([
  [4, 6, 2, '1 You 3 | 4 - -'],
  [20, 6, 5, '1 2 3 | 4 You 6'],
  [20, 6, 7, '1 2 3 | 5 6 You'],
  [20, 6, 99, '1 2 3 | 19 20 You'],
  [4, 0, 99, '1 2 3 | 4 You'],
  [3, 0, undefined, '1 2 3'],
])('of %i leaders shows %i around rank %s: %s', (count, displayCount, rank, shown) => {
  const leaderAt = (place: number) => ({ userUid: `U${place}`, name: '', avatar: '', score: 1 });
  const leaders = Array.from({ length: count }, (_, index) => leaderAt(index + 1));
  const rows = modifyLeaderboardList(leaders, displayCount, rank ? leaderAt(rank) : undefined);
  const texts = rows.map((row) => (row.isDivider && '|') || (row.isCurrentUser && 'You') || row.rank || '-');
  expect(texts.join(' ')).toBe(shown);
});

it('fills the joiner strip from the middle, each learner once, and keeps it short', () => {
  const queue = new JoinerQueue(7);
  const learners = ['', ...'AABCDEFGHIJKLM'].map((name) => ({ name, avatar: '' }));
  const strips = learners.map(() =>
    queue
      .displayNewLearnerJoined(learners)
      .map(({ learner }) => learner.name ?? '.')
      .join(''),
  );
  expect([strips[0], strips[2], strips[4], strips.at(-1)]).toEqual([
    '...A...',
    '.CBA...',
    'EDCBA...',
    'MLKJIHGFEDCB',
  ]);
});

it.each([
  ['b', 'c', 'You chose option B', 'default wrong! correct default'],
  ['abd', 'abd', 'You chose option A,B and D', 'correct! correct! default correct!'],
  ['', 'c', 'Option C is the correct answer', 'default default missing! default'],
  ['', 'ac', 'Options A and C are correct', 'missing! default missing! default'],
  [undefined, 'c', '', 'default default default default'],
])('reveals the choice "%s" where "%s" is right', (chosen, correct, line, bars) => {
  const room = {
    submissionCounts: [...'abcd'].map((uid) => ({ uid, percentage: 25 })),
    correctAnswer: [...correct],
    isNumeric: false,
  };
  const own =
    chosen === undefined
      ? undefined
      : { attempted: chosen !== '', answerUids: [...chosen], isCorrectChoice: chosen === correct };
  expect(answerLine(room, own)).toBe(line);
  expect(
    answerBars(room, own)
      .map(({ type, isSelected }) => type + (isSelected ? '!' : ''))
      .join(' '),
  ).toBe(bars);
});

it('words the summary, with a hyphen for what has not arrived', () => {
  expect([{}, { correct: 0 }, { correct: 3, wrong: 1 }].map(accuracyText)).toEqual(['-', '0.00', '75.00']);
  const goal = { name: 'Bank Exams' };
  expect(shareMessage({ rank: -1, learners: 9, credits: 1 }, goal, false)).toContain(
    'secured -/9 rank and earned 1 credit in the Bank Exams quiz',
  );
  expect(shareMessage({ learners: 1500 }, goal, true)).toContain(
    'Hey, 1.5k learners joined the Bank Exams quiz I just hosted',
  );
});

it('names, ticks and updates a quiz to be hosted', () => {
  expect(['A', 'AB', 'ABCD'].map((names) => topicLine('T', [...names]))).toEqual([
    'T - A',
    'T - A and B',
    'T - A and 3 more',
  ]);
  const all = toggleConcepts(new Set(['a', 'x']), ['a', 'b']);
  expect([[...all], [...toggleConcepts(all, ['a', 'b'])]]).toEqual([['a', 'x', 'b'], ['x']]);
  const form = { title: 'Mine', no_of_questions: 10, question_duration: 30 };
  const pendings = [undefined, { ...form, no_of_questions: 20 }, { ...form, title: 'Old' }, form];
  expect(pendings.map((pending) => neededChange(form, pending))).toEqual([
    'create',
    'create',
    'retitle',
    'none',
  ]);
});

it('reports once per learner and goal that five questions were answered', async () => {
  const reports = [];
  for (let answers = 0; answers < 11; answers++) {
    await updateQuestionAttempCount('ASHA', 'GOAL');
    await updateQuestionAttempCount('ASHA', `OTHER${answers}`);
    reports.push(await sendLocalUpdateEvent('ASHA', 'GOAL'));
  }
  expect(reports.flatMap((isDue, index) => (isDue ? index + 1 : []))).toEqual([5]);
});
