import type { NewQuiz } from '@kovani/app/store/slices/liveQuiz';

/** Such as "Algebra - Linear equations and 2 more". */
export function topicLine(subject: string, subTopics: readonly string[]): string {
  const [first = '', second] = subTopics;
  if (subTopics.length > 2) return `${subject} - ${first} and ${subTopics.length - 1} more`;
  return `${subject} - ${first}${second ? ` and ${second}` : ''}`;
}

type Settings = Pick<NewQuiz, 'title' | 'no_of_questions' | 'question_duration'>;

/** The change needed to make the pending quiz match the form. */
export function neededChange(form: Settings, pending?: Settings): 'create' | 'retitle' | 'none' {
  const hasSameQuestions =
    pending?.no_of_questions === form.no_of_questions && pending.question_duration === form.question_duration;
  if (!hasSameQuestions) return 'create';
  return pending.title === form.title ? 'none' : 'retitle';
}

/** Unticks these concepts if all of them are ticked; otherwise ticks them all. */
export function toggleConcepts(ticked: ReadonlySet<string>, uids: readonly string[]): ReadonlySet<string> {
  const isAllTicked = uids.every((uid) => ticked.has(uid));
  return new Set(isAllTicked ? [...ticked].filter((uid) => !uids.includes(uid)) : [...ticked, ...uids]);
}
