/**
 * What the learners say during the lesson. Times are in seconds from its start. A low-latency class has no slides,
 * so no line is about what only they show.
 */

export const PINNED_MESSAGE = { at: 12, text: 'Keep NCERT chapter 10 open. Poll after telophase!' } as const;

/**
 * In ascending order of time, from 2 s to 591 s, with no two lines at the same second. Many lines
 * refer to what the lesson has just reached, so a change in its pace calls for new times here:
 * "Poll please" at 402 s has to precede "32! Got it right" at 458 s. The Hindi question at 121 s
 * takes up the doubt raised at 112 s in DOUBTS, so the two belong together.
 */
const LINES: readonly (readonly [at: number, text: string])[] = [
  [2, "Hi ma'am"],
  [5, 'Audio and video are clear'],
  [9, 'नमस्ते मैम 🙏'],
  [14, 'Will meiosis be covered today?'],
  [24, 'Interphase is 95% of the cycle, right?'],
  [33, 'S phase = synthesis'],
  [41, 'So DNA doubles but the chromosome number does not'],
  [52, 'Yeast finishes one cycle in 90 minutes'],
  [63, 'Neurons stay in G0'],
  [74, 'Clear 👍'],
  [86, 'I always mix up chromatid and chromatin'],
  [97, 'Count the centromeres, that is the trick'],
  [108, 'Kinetochore was asked in 2022'],
  [121, 'मैम, सेंट्रोमियर और काइनेटोकोर में क्या अंतर है? एक बार फिर से समझा दीजिए'],
  [136, 'Prophase is the longest one'],
  [149, 'Golgi and ER disappear too'],
  [163, 'Plant cells have no centrioles, so no asters'],
  [180, 'M for middle'],
  [191, 'Best stage to study morphology'],
  [204, 'Colchicine stops it here'],
  [220, 'A for apart!'],
  [232, 'V, L, J and I shapes'],
  [246, 'Got it now, thank you'],
  [261, 'Just the reverse of prophase'],
  [274, 'Cell plate grows from the centre outwards'],
  [288, 'Coconut water is a syncytium'],
  [306, 'Enrolled ✅'],
  [321, 'Is the revision batch in Hindi too?'],
  [342, 'These numericals scare me'],
  [356, '46 and 4C'],
  [371, '92 in anaphase?'],
  [386, 'Finally somebody explains this well, writing it down'],
  [402, 'Poll please'],
  [426, 'Easy one'],
  [441, 'Oh no, I marked it too fast'],
  [458, '32! Got it right'],
  [473, 'Silly mistake, I counted one pole only'],
  [492, 'Equational and reductional'],
  [511, 'Crossing over is in pachytene'],
  [533, 'Please share the notes after class'],
  [556, 'PMAT, never forgetting this'],
  [574, 'Best class so far 🔥'],
  [591, "Thank you ma'am"],
];

/**
 * Turns each pair into an object of the same shape as PINNED_MESSAGE: the first becomes { at: 2,
 * text: "Hi ma'am" }. The order is kept and the times stay in seconds, whereas an Educator's
 * script entries count milliseconds, so 2 here matches 2000 there.
 */
export const CHAT_LINES = LINES.map(([at, text]) => ({ at, text }));

/** `slide` is an index into `SLIDES`, `asker` the number of the classmate. */
export const DOUBTS = [
  {
    at: 48,
    asker: 60,
    slide: 1,
    upvotes: 14,
    text: 'If DNA doubles in S phase, why is the cell still called 2n?',
  },
  { at: 70, asker: 61, slide: 1, upvotes: 3, text: 'Can a cell come back from G0?' },
  { at: 112, asker: 13, slide: 2, upvotes: 9, text: 'सेंट्रोमियर और काइनेटोकोर में क्या अंतर है?' },
  { at: 160, asker: 63, slide: 3, upvotes: 6, text: 'How do plant cells form a spindle without centrioles?' },
  {
    at: 238,
    asker: 64,
    slide: 5,
    upvotes: 11,
    text: 'At what moment does a chromatid start to count as a chromosome?',
  },
  {
    at: 284,
    asker: 65,
    slide: 6,
    upvotes: 0,
    text: 'What happens if cytokinesis does not follow karyokinesis?',
  },
] as const;
