import { allNodes, CONCEPT } from './goals';
import { choices } from './random';
import type { ScheduleItem } from './schedule';

export interface Answer {
  readonly uid: string;
  readonly rank: number;
  readonly text: string;
}

/** Type 1 has one right option, type 3 asks for a whole number. */
export interface Question {
  readonly uid: string;
  readonly type: 1 | 3;
  readonly rank: number;
  readonly text: string;
  readonly answers: readonly Answer[];
  /** The rank of the right option, or the number itself. */
  readonly correct: number;
  readonly solution: string;
  readonly concept: string;
}

export function questionsOf(test: ScheduleItem): readonly Question[] {
  return Array.from({ length: test.num_questions }, (_, index) => makeQuestion(test, index + 1));
}

function makeQuestion(test: ScheduleItem, rank: number): Question {
  const uid = `QST${test.uid.slice(3)}${String(rank).padStart(3, '0')}`;
  const chosen = choices(uid);
  const { topic } = test.course;
  if (rank % 5 === 0) {
    const [first, second] = [chosen.whole(12, 49), chosen.whole(3, 19)];
    return {
      uid,
      type: 3,
      rank,
      text: `<p>${first} learners solve ${second} problems each. How many solutions is that?</p>`,
      answers: [],
      correct: first * second,
      solution: `<p>${first} × ${second} = ${first * second}</p>`,
      concept: topic.name,
    };
  }
  const right = chosen.one(topic.children).name;
  const others = allNodes().filter((node) => node.level === CONCEPT && node.parent?.name !== topic.name);
  const wrong = chosen.some([...new Set(others.map(({ name }) => name))], 3);
  const options = chosen.some([right, ...wrong], 4);
  return {
    uid,
    type: 1,
    rank,
    text: `<p>Which of these belongs to <b>${topic.name}</b>?</p>`,
    answers: options.map((text, index) => ({ uid: `${uid}A${index + 1}`, rank: index + 1, text })),
    correct: options.indexOf(right) + 1,
    solution: `<p>${right} is taught under ${topic.name}.</p>`,
    concept: right,
  };
}
