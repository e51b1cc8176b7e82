/*
 * Holds a written paper and follows how its answers are handed in and scored. The questions are
 * fixed; what varies is kept per test session, with the attempted questions in the session's own
 * choices and the upload state in a map beside it. A score appears once the state is 2, for
 * attempted questions alone, and follows from the rank: an odd rank loses one mark, so question 1
 * gets 2 of 3 and question 4 gets 5 of 5.
 */
import type { Wording } from './questionBank';
import type { TestSession } from './testSessions';

/**
 * Two of the three short questions count; null means that there is no limit. `paperQuestions`
 * picks a section by its position here, short answers first.
 */
export const PAPER_SECTIONS = [
  { uid: 'SECPAPERA', title: 'Short answers', limit: 2 },
  { uid: 'SECPAPERB', title: 'Long answers', limit: null },
] as const;

interface PaperQuestion {
  readonly marks: number;
  readonly text: Wording;
  readonly passage?: Wording;
  /**
   * Like the other wordings it has the English text first, with Hindi second where there is a
   * translation.
   */
  readonly solution: Wording;
}

const [SHORT, LONG] = [3, 5];

/**
 * The order matters, since uids and ranks are made from it. A question inserted in the middle
 * would shift the uids after it, under which sessions keep their choices, and would change which
 * questions lose a mark.
 */
const WRITTEN: readonly PaperQuestion[] = [
  {
    marks: SHORT,
    text: [
      "State Lenz's law and show that it follows from the conservation of energy.",
      'लेन्ज़ का नियम लिखिए और दिखाइए कि यह ऊर्जा संरक्षण से प्राप्त होता है।',
    ],
    solution: [
      'The induced current opposes the change of flux that causes it. If it aided the change, a magnet would speed up by itself and yield energy without any work.',
    ],
  },
  {
    marks: SHORT,
    text: [
      'Why is the boiling point of H<sub>2</sub>O higher than that of H<sub>2</sub>S?',
      'H<sub>2</sub>O का क्वथनांक H<sub>2</sub>S से अधिक क्यों है?',
    ],
    solution: [
      'Oxygen is small and strongly electronegative, so water molecules are held together by hydrogen bonds. Between H<sub>2</sub>S molecules only weak dipole forces act.',
    ],
  },
  {
    marks: SHORT,
    text: ['Give three differences between mitosis and meiosis.'],
    solution: [
      '<ol><li>One division against two.</li><li>Diploid against haploid daughter cells.</li><li>Crossing over happens in meiosis only.</li></ol>',
    ],
  },
  {
    marks: LONG,
    passage: [
      'Bacteria grown on <sup>15</sup>N were moved to a medium with <sup>14</sup>N. After one generation their DNA formed a single band of intermediate density; after two, one intermediate and one light band.',
    ],
    text: [
      'Which model of DNA replication do these results support? Explain how they rule out the other two.',
    ],
    solution: [
      'The semi-conservative model. Conservative replication would give a heavy and a light band after one generation; dispersive replication would never give a separate light band.',
    ],
  },
  {
    marks: LONG,
    text: [
      'Derive an expression for the time period of a simple pendulum. State your assumptions.',
      'सरल लोलक के आवर्तकाल का व्यंजक निगमित कीजिए। अपनी मान्यताएँ लिखिए।',
    ],
    solution: [
      'For small angles the restoring force is −(mg/l)x, so ω<sup>2</sup> = g/l and <b>T = 2π√(l/g)</b>. The string is light and inextensible, and the bob is a point mass.',
    ],
  },
  {
    marks: LONG,
    text: ['With a labelled diagram, describe how the nephron concentrates urine.'],
    solution: [
      "Henle's loop and the vasa recta keep up a salt gradient by counter-current flow. Under ADH the collecting duct lets water follow that gradient.",
    ],
  },
];

/**
 * `scoreIn` looks a question up by identity, so callers must pass an element of this array, not a
 * copy.
 */
export const paperQuestions = WRITTEN.map((question, index) => ({
  ...question,
  uid: `QSTPAPER${index + 1}`,
  rank: index + 1,
  section: PAPER_SECTIONS[question.marks === SHORT ? 0 : 1],
}));

/**
 * This is 6 + 15 = 21, not the 24 marks of the six questions together, because one short answer
 * does not count. The 2 repeats the limit of the first section and the 3 is the number of long
 * questions, so they have to change together.
 */
export const PAPER_MARKS = 2 * SHORT + 3 * LONG;
export const UPLOAD_MINUTES = 20;

/** The upload state of an attempt's answers: 1 pending, 2 handed in (and evaluated at once), 3 declined. */
interface HandIn {
  state: 1 | 2 | 3;
  urls: readonly string[];
}

/**
 * Keyed by the session object itself, so an entry lasts no longer than its session.
 */
const handIns = new WeakMap<TestSession, HandIn>();

/**
 * The first call stores a pending entry and later calls return that same object. A caller can
 * therefore change its state or urls in place, and `scoreIn` will see the change.
 */
export function handInOf(session: TestSession): HandIn {
  const handIn = handIns.get(session) ?? { state: 1, urls: [] };
  handIns.set(session, handIn);
  return handIn;
}

/**
 * A first choice of "1" flags the question as attempted; it is not the answer itself.
 */
export const attemptedIn = (session: TestSession) =>
  paperQuestions.filter(({ uid }) => session.choices.get(uid)?.[0] === '1');

/** The evaluator's marks; undefined for a question without an answer. */
export const scoreIn = (session: TestSession, question: (typeof paperQuestions)[number]) =>
  handInOf(session).state === 2 && attemptedIn(session).includes(question)
    ? question.marks - (question.rank % 2)
    : undefined;
