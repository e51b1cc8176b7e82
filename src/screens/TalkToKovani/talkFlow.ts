/*
 * Decides what the form shows next, without any state of its own. Questions become pages through
 * `talkPages`, which the screen then walks by index: `pauseAfter` says how long an accepted answer
 * stays, `pageAfter` where to go, and `completionOf` how it ends. Since these are plain functions
 * of their arguments, they can be tested without a screen.
 */
import { talkBsShownStore } from '@kovani/app/store/salesSheets/shownStores';
import { TALK_TO_KOVANI_CONSTANTS } from '@kovani/app/store/salesSheets/talkConstants';
import type { TalkQuestion } from '@kovani/app/store/slices/user';

const { PRIMARY_DETAILS, ALTERNATE_NUMBER, GOAL_SPECIFIC } = TALK_TO_KOVANI_CONSTANTS.QuestionCategory;
const { NUMERIC_STRING, MCQ_SINGLE } = TALK_TO_KOVANI_CONSTANTS.QuestionType;

export interface TalkPage {
  readonly kind: 'details' | 'number' | 'choice';
  readonly question: TalkQuestion;
}

function kindOf({
  question_category: category,
  question_type: type,
}: TalkQuestion): TalkPage['kind'] | undefined {
  // Tested before the type, so a question about primary details gets its page whatever its type.
  if (category === PRIMARY_DETAILS) return 'details';
  // A goal's own question can also ask for a number and then shares the alternate number's page.
  if (type === NUMERIC_STRING && (category === ALTERNATE_NUMBER || category === GOAL_SPECIFIC))
    return 'number';
  // Undefined marks a question that no page can show, such as a choice outside the goal's
  // questions.
  return type === MCQ_SINGLE && category === GOAL_SPECIFIC ? 'choice' : undefined;
}

/** Questions that fit no page are left out. */
export const talkPages = (questions: readonly TalkQuestion[], isRepeatUser: boolean): readonly TalkPage[] =>
  talkBsShownStore.filterQuestionsByUserType(questions, isRepeatUser).flatMap((question) => {
    const kind = kindOf(question);
    // Builds new page objects on each call. The screen tells pages apart by identity, so it must
    // keep to one result.
    return kind ? [{ kind, question }] : [];
  });

/**
 * Gives 0 for an empty list. The same sum serves for the total, the earned and the remaining
 * credits, depending on the pages passed.
 */
export const creditsOf = (pages: readonly TalkPage[]) =>
  pages.reduce((sum, { question }) => sum + question.credit, 0);

/** The page shown after `left` was answered or skipped. A late response never returns to an earlier page. */
export const pageAfter = (left: number, shown: number) => Math.max(shown, left + 1);

/** Milliseconds for which an accepted answer stays in view. */
export function pauseAfter({ kind, question }: TalkPage, isRepeatUser: boolean): number {
  // Tests the category, not the kind: the alternate number moves on at once, while a goal's own
  // numeric question waits 750 ms like a choice.
  if (isRepeatUser || question.question_category === ALTERNATE_NUMBER) return 0;
  return kind === 'details' ? 1250 : 750;
}

export type Completion = 'callOnly' | 'allSet' | 'credits';

export function completionOf(isCallOnly: boolean, areCreditsEnabled: boolean): Completion {
  // Comes first, so a form that only books a call never announces credits, even where they are
  // enabled.
  if (isCallOnly) return 'callOnly';
  return areCreditsEnabled ? 'credits' : 'allSet';
}
