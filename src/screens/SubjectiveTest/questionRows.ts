import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { languagesOf, type TestLanguage } from '@kovani/app/utils/pickLanguage';

export const isAttempted = (question: QuizQuestion) => question.userAttemptList[0] === '1';

const marksLabel = (marks: number) => `${formatUtils.round(marks, 2)} ${marks > 1 ? 'MARKS' : 'MARK'}`;

/** "4 MARKS, -1 MARK"; without what didn't come. */
export function offeredMarks({ positiveScore: gain, negativeScore: loss }: QuizQuestion): string {
  return [gain !== undefined && marksLabel(gain), loss && `-${marksLabel(loss)}`].filter(Boolean).join(', ');
}

/** "3/5 MARKS" */
export function scoredMarks(scored: number, { positiveScore: offered }: QuizQuestion): string {
  return offered === undefined
    ? marksLabel(scored)
    : `${formatUtils.round(scored, 2)}/${marksLabel(offered)}`;
}

/** The wanted language if the question has it, else its first. */
export function shownLanguage(
  question: QuizQuestion,
  offered: readonly TestLanguage[],
  wanted: number,
): number {
  const own = languagesOf(question.content, offered);
  return (own.find(({ code }) => code === wanted) ?? own[0])?.code ?? 1;
}

export interface SectionGroup {
  /** Empty for a test without sections. */
  readonly uid: string;
  readonly title: string;
  /** 0 for no limit. */
  readonly limit: number;
  readonly answered: number;
  readonly questions: readonly { readonly question: QuizQuestion; readonly number: number }[];
}

/** The questions by section, numbered across the whole test. One without a section joins the one before it. */
export function sectionGroups(quiz: Quiz, questions: readonly QuizQuestion[]): readonly SectionGroup[] {
  let sectionUid = '';
  const numbered = questions.map((question, index) => {
    if (!quiz.defaultSection) sectionUid = question.section?.uid || sectionUid;
    return { question, number: index + 1, sectionUid };
  });
  return [...new Set(numbered.map((entry) => entry.sectionUid))].map((uid) => {
    const own = numbered.filter((entry) => entry.sectionUid === uid);
    const section = uid
      ? quiz.sections.find((one) => one.uid === uid)
      : (quiz.defaultSection ?? quiz.sections[0]);
    return {
      uid,
      title: (uid && own[0]?.question.section?.title) || 'Question',
      limit: section?.maxAnswerable ?? 0,
      answered: own.filter(({ question }) => isAttempted(question)).length,
      questions: own,
    };
  });
}

/** One flat list: each section's header, then its questions. */
export const questionRows = (groups: readonly SectionGroup[]) =>
  groups.flatMap((group) => [
    { key: `section ${group.uid}`, group, entry: undefined },
    ...group.questions.map((entry) => ({ key: entry.question.uid, group, entry })),
  ]);

/** The question's section, if it limits the answers. */
export const limitedGroup = (groups: readonly SectionGroup[], { uid }: QuizQuestion) =>
  groups.find(({ limit, questions }) => limit > 0 && questions.some((entry) => entry.question.uid === uid));

/** Why a question can't be marked as attempted, if it can't. Unmarking is always allowed. */
export function attemptRefusal(groups: readonly SectionGroup[], question: QuizQuestion): string | undefined {
  const group = limitedGroup(groups, question);
  if (!group || isAttempted(question) || group.answered < group.limit) return undefined;
  return `You have already attempted ${group.limit} of ${group.limit} ${group.uid ? 'in this section' : 'questions'}`;
}
