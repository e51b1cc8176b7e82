import { readRecords, readText, type UnknownRecord } from '@kovani/platform/read';

/** A section with its topics or, in a test without sections, a topic with its sub-topics. */
export const readFilterEntry = (entry: UnknownRecord) => ({
  isSection: entry.type === 'section',
  uid: readText(entry.uid),
  title: readText(entry.title),
  topics: readRecords(entry.topics).map(({ uid, title }) => ({ uid: readText(uid), title: readText(title) })),
});

export type FilterEntry = ReturnType<typeof readFilterEntry>;

/** By the server's `attempt_type`. */
export const ATTEMPT_TYPES = ['All Solutions', 'Correct', 'Incorrect', 'Unanswered'] as const;

/** An empty uid stands for all. */
export interface SolutionFilters {
  readonly attemptType: number;
  readonly sectionUid: string;
  readonly topicUid: string;
}

export const NO_FILTERS: SolutionFilters = { attemptType: 0, sectionUid: '', topicUid: '' };

export type FilterKind = 'SOLUTION' | 'SECTION' | 'TOPIC';

interface FilterChoice {
  readonly title: string;
  readonly isChosen: boolean;
  /** The filters after choosing it. */
  readonly filters: SolutionFilters;
}

/** The choices of one filter; the first is "all". */
export function filterChoices(
  kind: FilterKind,
  now: SolutionFilters,
  entries: readonly FilterEntry[],
): readonly FilterChoice[] {
  const choice = (title: string, isChosen: boolean, change: Partial<SolutionFilters>) => ({
    title,
    isChosen,
    filters: isChosen ? now : { ...now, ...change },
  });
  if (kind === 'SOLUTION')
    return ATTEMPT_TYPES.map((title, attemptType) =>
      choice(title, attemptType === now.attemptType, { attemptType }),
    );
  const hasSections = entries[0]?.isSection ?? true;
  if (kind === 'SECTION') {
    return [{ uid: '', title: hasSections ? 'All Sections' : 'All Topics' }, ...entries].map(
      ({ uid, title }) => choice(title, uid === now.sectionUid, { sectionUid: uid, topicUid: '' }),
    );
  }
  const topics = entries
    .filter(({ uid }) => !now.sectionUid || uid === now.sectionUid)
    .flatMap(({ uid: sectionUid, topics }) =>
      topics.map(({ uid, title }) => choice(title, uid === now.topicUid, { sectionUid, topicUid: uid })),
    );
  return [
    choice(hasSections ? 'All Topics' : 'All Sub-topics', !now.topicUid, { sectionUid: '', topicUid: '' }),
    ...topics,
  ];
}

export function emptySolutionsText(attemptType: number): string {
  const what = ['answers', 'correct answers', 'incorrect answers', 'unanswered questions'][attemptType];
  return `You do not have any ${what}`;
}
