import { fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { expect, it, vi } from 'vitest';
import { PracticeTopicSheet } from './PracticeTopicSheet';
import { stepsFrom } from './practiceChoice';

const subTopic = (name: string, total_question_count: number) => ({
  uid: name.toUpperCase(),
  name,
  total_question_count,
  checked: true,
  clickable: total_question_count >= 30,
});
const CELLS = subTopic('Cells', 40);
const GENES = subTopic('Genes', 30);
const FUNGI = subTopic('Fungi', 12);

function openSheet(changes: Partial<ComponentProps<typeof PracticeTopicSheet>> = {}) {
  const createSession = vi.fn();
  render(
    <PracticeTopicSheet
      showSelectAll
      currentTopology={{ uid: 'BIO', name: 'Biology', total_question_count: 90 }}
      subSections={[CELLS, GENES, FUNGI]}
      createSession={createSession}
      handleBSClose={() => {}}
      handleEvent={() => {}}
      screenName="Test"
      {...changes}
    />,
  );
  return {
    createSession,
    tap: (...names: string[]) => names.map((name) => fireEvent.click(screen.getByLabelText(name))),
    start: () => {
      createSession.mockClear();
      fireEvent.click(screen.getByLabelText('Start practice'));
      return createSession.mock.lastCall;
    },
    checked: () =>
      screen
        .getAllByRole('checkbox')
        .filter((box) => box.getAttribute('aria-checked') === 'true')
        .map((box) => box.getAttribute('aria-label')),
  };
}

it.each([
  [12, 100, 15, 10],
  [15, 100, 20, 10],
  [30, 100, 30, 25],
  [20, 23, 23, 15],
  [23, 23, 23, 20],
  [5, 100, 10, 5],
  [3, 3, 3, 3],
  [0, 0, 0, 0],
])('steps from %i of %i questions to %i or %i', (count, available, more, fewer) => {
  expect(stepsFrom(count, available)).toEqual({ more, fewer });
});

it('practises what the learner chooses, with as many questions as there are', () => {
  const { tap, start, checked } = openSheet();
  expect(start()).toEqual([
    { no_of_questions: 10, uid: 'CELLS,GENES,FUNGI', topologyUid: 'BIO' },
    'Cells,Genes,Fungi',
    undefined,
  ]);
  tap('Fungi');
  expect(checked()).toHaveLength(4);
  // The first toggle unchecks the sub-topics that can't be selected.
  tap('Cells');
  expect(checked()).toEqual(['Genes']);
  tap('Genes');
  expect(screen.getByText('0 questions')).toBeTruthy();
  expect(start()).toBeUndefined();
  tap('Cells', 'More questions');
  expect(start()?.[0]).toMatchObject({ no_of_questions: 15, uid: 'CELLS' });
  tap('Select All', 'More questions', 'Select All');
  expect(checked()).toEqual([]);
  expect(start()).toBeUndefined();
  tap('Select All');
  expect(start()?.[0]).toMatchObject({ no_of_questions: 20, uid: 'CELLS,GENES,FUNGI' });
});

it('limits a learner without a subscription to five questions on one topic', () => {
  const { tap, start, checked } = openSheet({ isFreeUser: true });
  tap('Cells');
  expect(checked()).toEqual([]);
  tap('Cells');
  expect(checked()).toEqual(['Cells']);
  tap('Genes', 'More questions');
  expect(screen.getByRole('status').textContent).toBe('Only one topic can be selected');
  expect(screen.getByText('5 questions')).toBeTruthy();
  expect(start()?.[0]).toMatchObject({ no_of_questions: 5, uid: 'CELLS' });
  tap('Fungi');
  expect(screen.getByRole('status').textContent).toBe('This concept will be available soon');
});

const extraInfo = { headingText: 'NEET • All Years', exam_uid: 'E', exam_year: [] };
const topology = { uid: 'BIO', name: 'Biology', total_question_count: 90 };

it.each([
  ['full_syllabus', [{ ...FUNGI, checked: false }], { uid: 'BIO' }],
  ['pyq', [FUNGI], { uid: 'FUNGI', pyq_practice: true, exam_uid: 'E', exam_year: [] }],
  ['incorrect_attempt', [FUNGI], { uid: 'FUNGI', incorrect_attempts_practice: true }],
  // A topic without sub-topics is practised as a whole.
  [undefined, [], { uid: '', topologyUid: 'BIO' }],
] as const)('starts a practice of the type %s', (type, subSections, request) => {
  const { start } = openSheet({ currentTopology: { ...topology, type, extraInfo }, subSections });
  expect(start()?.[0]).toMatchObject(request);
});

it('starts no practice of a topic without questions', () => {
  const { start } = openSheet({ currentTopology: { ...topology, total_question_count: 0 }, subSections: [] });
  expect(start()).toBeUndefined();
});

it('waits while the session is being created', () => {
  const { createSession, tap } = openSheet({ creatingSession: true });
  tap('Preparing your test');
  expect(createSession).not.toHaveBeenCalled();
});
