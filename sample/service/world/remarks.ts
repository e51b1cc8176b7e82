/** What a learner writes under a story, what its author answers, and what another learner adds. */
type Remark = readonly [text: string, answer?: string, echo?: string];

/**
 * The fallback of remarksOn, for each kind of story that it doesn't name. Places in a remark are
 * fixed: where nobody answers but somebody adds a line, `undefined` must hold the second place, or
 * "Same here!" would be read as the author's answer.
 */
const ON_LESSONS: readonly Remark[] = [
  ['Thank you, this finally made it click for me.', undefined, 'Same here!'],
  [
    'Could you explain the last example once more? I lost you at the second step.',
    'We add both sides there. I’ll write it out in the notes tonight.',
    'I had to watch it twice as well.',
  ],
  ['बहुत अच्छा समझाया। क्या इसके नोट्स भी मिलेंगे?', 'जी हाँ, कल तक।'],
  [
    'Is this enough for the exam, or should we read the textbook chapter too?',
    'Read the chapter as well, above all its diagrams.',
  ],
  ['Done for today ✅'],
  [
    'I solved last year’s paper after this and got 41 of 45 right. Two months ago I couldn’t finish it in time, so keep going, everybody.',
    'Well done! That is what practice does.',
    'Which paper was it?',
  ],
  ['Please take a revision class before the next mock test.', 'On Saturday.'],
  ['At 1.5× speed it’s perfect for revision.'],
  ['The example with the kitchen scale, I’ll never forget it 😄'],
  ['हिंदी में भी ऐसे ही समझाइए, कृपया।', undefined, 'मुझे भी हिंदी में चाहिए।'],
  ['Third time watching, and I still notice something new.'],
  ['How many questions come from this every year?', 'Two or three, and they are the easy ones.'],
  ['My teacher at school skipped this. Thank you!'],
  ['What should I watch next?', 'The same topic’s solved examples.'],
  ['Wrote two pages of notes. My hand hurts, but it was worth it.'],
  [
    'There’s a slip in the second line: it should be a minus.',
    'You are right, thank you for watching so closely.',
  ],
  ['क्या यह पिछले साल की परीक्षा में आया था?'],
  ['Finally somebody who doesn’t rush through it.'],
  ['I was about to skip this topic. Not any more.', undefined, 'Don’t skip it, it’s easy marks.'],
  ['Could the practice questions be a little harder?'],
];

/**
 * Chosen by remarksOn for the object types 0 and 13, unless the uid begins with "UPD". The remarks
 * don't mention lessons, notes to a video or a date to come, so they fit under a text that stands
 * by itself.
 */
const ON_THOUGHTS: readonly Remark[] = [
  ['I needed to read this today.', undefined, 'Me too.'],
  ['Two chapters and one mock test. Slow, but steady.', 'That isn’t slow at all.'],
  ['What do you do on days when nothing works?', 'I solve one easy question. Then another one.'],
  ['सही बात है 🙏'],
  ['Saving this for the week before the exam.'],
  ['My phone stays in the kitchen now. It helps.', undefined, 'Trying that tomorrow.'],
  [
    'Some of us work in the day. Any advice for evenings?',
    'Forty minutes before dinner, every day. No more, no less.',
  ],
  ['Showed this to my study group.'],
  ['धन्यवाद! आज फिर से शुरू करता हूँ।'],
  ['Please write more of these.'],
];

/** On a class or test that is to come, and on what a course's educator announces. */
const ON_PLANS: readonly Remark[] = [
  ['Looking forward to it!'],
  ['I’ll be there.', undefined, 'Me too!'],
  ['What should we revise before it?', 'The last two chapters are enough.', 'I was about to ask that.'],
  ['Thank you for telling us early.'],
  ['I’m travelling that day. Can I catch up later?', 'Yes, at any time.'],
  ['नोटेड, धन्यवाद 🙏'],
  ['Is it in Hindi as well?', 'I’ll explain everything in both languages.'],
  ['Telling my friends 📣'],
];

/** What learners write when they dedicate a hat to an educator. */
export const DEDICATIONS: readonly string[] = [
  'You made the hardest chapter the one I look forward to. Thank you!',
  'I failed my first mock test. After your course I was among the first hundred.',
  'I was afraid of this subject. Now I explain it to my friends.',
  'For every doubt that you answered at ten in the evening.',
  'You never laughed at a simple question. That kept me going.',
  'My whole family knows your voice by now.',
  'You taught me to draw a picture first. It works in every subject.',
  'After every class I think: I can do this too.',
  'I missed a month because of my health, and your recordings brought me back.',
  'Nobody explains it as calmly as you do.',
  'From a small town without a coaching centre: thank you for being there.',
  'This one is for the Sunday classes.',
];

/**
 * Not the `Subject` of the question bank, which is a name such as "Physics". Whatever has these
 * two fields can be passed to remarksOn.
 */
interface Subject {
  readonly uid: string;
  /** As the server numbers the kinds of stories. */
  readonly object_type: number;
}

/**
 * Gives back one of the shared lists itself, not a copy. Callers must pick from it without
 * changing it, since all stories of the same sort get the same array.
 */
export function remarksOn({ uid, object_type }: Subject): readonly Remark[] {
  // The uid is looked at before the number decides anything else: a story whose uid begins with
  // "UPD" and whose object_type is 0 gets ON_PLANS, not ON_THOUGHTS. Swapping the two returns
  // would change that.
  if (uid.startsWith('UPD') || object_type === 6 || object_type === 7) return ON_PLANS;
  // A number that is new to this function, say 99, falls through to ON_LESSONS, so there is a list
  // for every story.
  return object_type === 0 || object_type === 13 ? ON_THOUGHTS : ON_LESSONS;
}
