/*
 * Works out what an attempt looks like at one moment: a block per section, or one block for the
 * whole test if it has none. `overviewOf` counts the questions of each block from the answers and
 * marks passed in, and `statusOf` places a section relative to the ongoing one. The totals leave
 * out locked blocks, so in a timed test they cover just the section that is running.
 */
import type { QuizSection } from './Quiz';
import { type Answers, isAnswered, type QuizQuestion } from './QuizQuestion';

type SectionStatus = 'Finished' | 'Ongoing' | 'Remaining';

export interface AttemptFacts {
  readonly questions: readonly QuizQuestion[];
  /** Empty for a test that has only its default section. */
  readonly sections: readonly QuizSection[];
  readonly submittedAnswers: Answers;
  /** The uids of the questions marked for review. */
  readonly markedQuestions: ReadonlySet<string>;
  /** The limit of a test without sections. */
  readonly maxAttemptLimit?: number;
  /** Set in a timed test only. */
  readonly ongoingSection?: QuizSection;
}

export interface SectionOverview {
  readonly uid: string;
  readonly title: string;
  readonly subtitle: string;
  readonly status: SectionStatus | undefined;
  readonly questions: readonly QuizQuestion[];
  readonly answered: number;
  readonly marked: number;
  readonly unanswered: number;
}

/**
 * Goes by rank: with rank 2 ongoing, rank 1 is finished and rank 3 remains. Without an ongoing
 * section there is no status, and so nothing is locked.
 */
function statusOf(section: QuizSection, ongoing: QuizSection | undefined): SectionStatus | undefined {
  if (!ongoing) return undefined;
  if (section.uid === ongoing.uid) return 'Ongoing';
  return section.rank < ongoing.rank ? 'Finished' : 'Remaining';
}

/** Whether finishing ends only the ongoing section. */
export const hasRemainingSections = (sections: readonly QuizSection[], ongoing: QuizSection | undefined) =>
  sections.some((section) => statusOf(section, ongoing) === 'Remaining');

export const isLocked = ({ status }: SectionOverview) => status === 'Finished' || status === 'Remaining';

/** The sections with their counts, and the totals of those that can be answered now. */
export function overviewOf(facts: AttemptFacts) {
  const { questions, sections, submittedAnswers, markedQuestions, maxAttemptLimit = 0 } = facts;
  // One limited section switches the subtitles of all blocks to limits; a section without its own
  // then says "Attempt all".
  const isMaxLimitEnabled = maxAttemptLimit > 0 || sections.some(({ maxAnswerable }) => maxAnswerable > 0);

  function describe(section?: QuizSection): SectionOverview {
    const members = section
      ? questions.filter((question) => question.section?.uid === section.uid)
      : questions;
    // A limit of 0 falls back to the number of questions. With 10 questions and 2 answered, a
    // limit of 5 leaves 3 unanswered and no limit leaves 8; more answers than the limit give 0,
    // not a negative count.
    const limit = section ? section.maxAnswerable : maxAttemptLimit;
    const status = section && statusOf(section, facts.ongoingSection);
    const answered = members.filter(({ uid }) => isAnswered(submittedAnswers[uid])).length;
    const size = `${members.length} questions`;
    const byStatus = {
      Finished: `${answered} answered`,
      Ongoing: size,
      Remaining: `${size} • ${section?.allowedMinutes} mins`,
    };
    const byLimit = limit > 0 ? `Attempt any ${limit}` : 'Attempt all';
    return {
      uid: section?.uid ?? '',
      title: section?.title ?? 'Questions',
      subtitle: isMaxLimitEnabled ? byLimit : byStatus[status ?? 'Ongoing'],
      status,
      questions: members,
      answered,
      marked: members.filter(({ uid }) => markedQuestions.has(uid)).length,
      unanswered: Math.max(0, (limit || members.length) - answered),
    };
  }

  // `map` also passes the index, which `describe` ignores; a second parameter there would receive
  // it.
  const blocks = sections.length > 0 ? sections.map(describe) : [describe()];
  const sum = (name: 'answered' | 'marked' | 'unanswered') =>
    blocks.reduce((total, block) => total + (isLocked(block) ? 0 : block[name]), 0);
  return { blocks, answered: sum('answered'), marked: sum('marked'), unanswered: sum('unanswered') };
}
