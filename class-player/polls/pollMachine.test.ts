import { toPercentages } from '@kovani/platform/toPercentages';
import { describe, expect, it, vi } from 'vitest';
import { canChoose, nextDeadline, type Poll, type PollEvent, stepPoll } from './pollMachine';
import { readPollMessage } from './pollMessages';

const choices = ['A', 'B'].map((answer, at) => ({ id: at + 1, answer }));
const choice_stats = [{ choice_id: '1', count: 3 }];
const leader_board = ['P', 'Q', 'R', 'S'].map((uid) => ({ uid }));

const message = (action: string, fields: object = {}) =>
  readPollMessage({ action, id: 7, poll_id: '7', ...fields }, 'ME');
const open = (fields: object = {}) =>
  message('OPEN_POLL', { active: true, poll_timer: 30, time: 30, answer: 'A', choices, ...fields });
const choose = (answer: 'A' | 'B'): PollEvent => ({
  type: 'choose',
  choice: { id: answer === 'A' ? 1 : 2, answer, percentage: 0 },
});
const shares = message('GET_POLL', { choices, choice_stats });
const record = (uid = 'ME') => message('RESPOND_POLL', { uid, choice_id: 1, rank: 9 });
const ranks = (fields: object = { leader_board }) => message('POLL_LEADERBOARD_MY_RANK', fields);

type Script = readonly (readonly [seconds: number, event: PollEvent | undefined])[];

function lookOf(poll: Poll | undefined): string {
  if (!poll) return 'gone';
  const panel = canChoose(poll) ? 'choices' : poll.hasStats ? 'shares' : 'locked';
  return (poll.banner ?? panel) + (poll.showPollSummary ? '+summary' : '');
}

/** Plays the events and then every timer, until the poll is gone. */
function play(script: Script) {
  const pending = [...script];
  const [looks, effects, polls]: [string[], string[], Poll[]] = [[], [], []];
  let poll: Poll | undefined;
  let now = 0;
  while (pending.length > 0 || poll) {
    const due = poll ? nextDeadline(poll) : Number.POSITIVE_INFINITY;
    const scripted = pending[0] && pending[0][0] * 1000 < due ? pending.shift() : undefined;
    now = scripted ? scripted[0] * 1000 : Math.max(now, due);
    if (now > 120_000) throw new Error('The poll never ends');
    const event: PollEvent | undefined = scripted ? scripted[1] : { type: 'tick' };
    if (!event) continue;
    const step = stepPoll(poll, event, now);
    if (lookOf(step.poll) !== lookOf(poll)) looks.push(`${now / 1000} ${lookOf(step.poll)}`);
    effects.push(...(step.effects ?? []).map((effect) => `${now / 1000} ${effect}`));
    poll = step.poll;
    if (poll) polls.push(poll);
  }
  return { looks: looks.join(', '), effects, last: polls.at(-1) };
}

describe('the poll’s state over time', () => {
  it.each<[string, Script, string]>([
    [
      'no time left, or not active',
      [
        [0, open({ poll_timer: 0 })],
        [1, open({ active: false })],
      ],
      '',
    ],
    ['the server falls silent', [[0, open()]], '0 choices, 35 timesUp, 37 gone'],
    [
      'unanswered, with shares',
      [
        [0, open()],
        [30, ranks({})],
        [31, shares],
      ],
      '0 choices, 30 timesUp, 32 shares, 35 gone',
    ],
    [
      'unanswered, with toppers',
      [
        [0, open()],
        [30, ranks()],
      ],
      '0 choices, 30 timesUp+summary, 32 locked+summary, 35 locked, 35.4 gone',
    ],
    [
      'right',
      [
        [0, open()],
        [4, choose('A')],
        [5, record()],
        [5, shares],
        [30, ranks()],
      ],
      '0 choices, 4 locked, 5 correct, 7 shares, 30 shares+summary, 35 shares, 35.4 gone',
    ],
    [
      'wrong, shares late',
      [
        [0, open()],
        [4, choose('B')],
        [4, { type: 'counted', id: 7 }],
        [5, choose('A')],
        [9, shares],
        [30, ranks({})],
      ],
      '0 choices, 4 locked, 4 inCorrect, 9 shares, 30 gone',
    ],
    [
      'a choice in the last second counts',
      [
        [0, open()],
        [29.5, choose('A')],
        [29.6, record()],
        [30, ranks()],
      ],
      '0 choices, 29.5 locked, 29.6 correct, 30 correct+summary, 31.6 locked+summary, 35 locked, 35.4 gone',
    ],
    [
      'a right choice that came too late, on a slow network',
      [
        [0, open()],
        [29, choose('A')],
        [30, shares],
        [34, { type: 'ended', id: 7, spread: 500 }],
        [42, ranks({})],
      ],
      '0 choices, 29 locked, 30 shares, 42 tooLate, 44 shares, 47 gone',
    ],
    [
      'a right choice during a cut that outlasts the poll',
      [
        [0, open()],
        [29, choose('A')],
      ],
      '0 choices, 29 locked, 50 gone',
    ],
    [
      'a right choice whose confirmation got lost',
      [
        [0, open()],
        [29, choose('A')],
        [30, { type: 'ended', id: 7, spread: 500 }],
        [31, ranks({ my_stats: { rank: 3 } })],
      ],
      '0 choices, 29 locked, 31 gone',
    ],
    [
      'no correct answer',
      [
        [0, open({ answer: '' })],
        [4, choose('A')],
        [30, ranks()],
      ],
      '0 choices, 4 locked, 30 gone',
    ],
    ['answered before a rejoin', [[0, open({ choice_id: 2, choice_stats })]], '0 shares, 35 gone'],
    [
      "another learner's record",
      [
        [0, open({ choice_id: 1 })],
        [1, record('OTHER')],
      ],
      '0 locked, 35 gone',
    ],
    [
      'more time',
      [
        [0, open()],
        [29, message('INCREASE_TIMER', { poll_timer: 20, time: 50 })],
      ],
      '0 choices, 54 timesUp, 56 gone',
    ],
    [
      'the phone slept through the end',
      [
        [0, open()],
        [9, { type: 'slept', milliseconds: 60_000 }],
      ],
      '0 choices, 9 timesUp, 11 gone',
    ],
    [
      'a right choice after the educator has closed it, with late ranks',
      [
        [0, open()],
        [28, { type: 'ended', id: 7, spread: 500 }],
        [29, choose('A')],
        [40, ranks({})],
      ],
      '0 choices, 29 locked, 40 tooLate, 42 gone',
    ],
    [
      'joined again after it was extended, and answered',
      [
        [0, open()],
        [29, choose('A')],
        [36, open({ poll_timer: 14, time: 50, choice_id: 1 })],
        [37, shares],
        [39, open({ poll_timer: 11, time: 50, choice_id: 1 })],
      ],
      '0 choices, 29 locked, 36 correct, 38 shares, 55 gone',
    ],
    [
      'the next poll replaces the closing one',
      [
        [0, open()],
        [10, ranks()],
        [11, open({ id: 8 })],
        [12, ranks()],
      ],
      '0 choices, 10 timesUp+summary, 11 choices, 46 timesUp, 48 gone',
    ],
    [
      'closed twice',
      [
        [0, open()],
        [36, ranks()],
      ],
      '0 choices, 35 timesUp, 37 gone',
    ],
    [
      'the summary is dismissed',
      [
        [0, open({ choice_id: 1 })],
        [10, ranks()],
        [11, { type: 'dismissSummary' }],
      ],
      '0 locked, 10 locked+summary, 11 locked, 11.4 gone',
    ],
    [
      'its recording is paused for a minute',
      [
        [0, open()],
        [10, { type: 'pause' }],
        [12, { type: 'pause' }],
        [70, { type: 'resume' }],
      ],
      '0 choices, 95 timesUp, 97 gone',
    ],
    [
      'its recording plays at double speed from the tenth second on, also while paused',
      [
        [0, open()],
        [10, { type: 'pause' }],
        [12, { type: 'stretch', factor: 0.5 }],
        [20, { type: 'resume' }],
        [25, { type: 'stretch', factor: 2 }],
      ],
      '0 choices, 40 timesUp, 42 gone',
    ],
    [
      'a seek removes an open poll',
      [
        [0, open()],
        [3, { type: 'seek' }],
      ],
      '0 choices, 3 gone',
    ],
    [
      'a seek lets a closing poll finish',
      [
        [0, open()],
        [36, { type: 'seek' }],
      ],
      '0 choices, 35 timesUp, 37 gone',
    ],
    [
      'the class ends',
      [
        [0, open()],
        [36, { type: 'classEnded' }],
      ],
      '0 choices, 35 timesUp, 36 gone',
    ],
  ])('%s', (_, script, looks) => expect(play(script).looks).toBe(looks));
});

it('requests the shares every two seconds after a choice, and the rank after the poll closes', () => {
  const { effects } = play([
    [0, open()],
    [4, choose('A')],
    [7, { type: 'ended', id: 7, spread: 600 }],
    [9, ranks({ my_stats: { rank: 1 } })],
  ]);
  expect(effects).toEqual([
    '0 opened',
    '4 answered',
    '4 requestShares',
    '6 requestShares',
    '7.6 requestRank',
    '8 requestShares',
  ]);
});

it.each([
  ['counts from when the server opened it', 30, 4, 26],
  ['keeps its time on a phone whose clock is slightly ahead', 30, 1.9, 30],
  ['already counts what is left for who joins later', 10, 20, 10],
  ['can’t have been opened when the message says', 30, 3600, 30],
])('a poll %s', (_, poll_timer, age, secondsLeft) => {
  vi.useFakeTimers();
  const fields = { action: 'OPEN_POLL', active: true, id: 7, poll_timer, time: 30 };
  expect(readPollMessage(fields, 'ME', Date.now() - age * 1000)).toMatchObject({ secondsLeft });
});

it.each([
  [{ rank: 4 }, 4],
  [{}, 9],
])('reads the rank from %j, otherwise keeps the previous one', (my_stats, rank) => {
  const { last } = play([
    [0, open({ choice_id: 1 })],
    [1, record()],
    [2, ranks({ leader_board, my_stats })],
  ]);
  expect([last?.userStats?.rank, last?.toppers.length]).toEqual([rank, 3]);
});

it.each([
  [
    [1, 1, 1],
    [34, 33, 33],
  ],
  [
    [14, 71, 118, 9],
    [7, 33, 56, 4],
  ],
  [
    [0, 0],
    [0, 0],
  ],
])('rounds the counts %j to the percentages %j', (counts, percentages) =>
  expect(toPercentages(counts)).toEqual(percentages),
);
