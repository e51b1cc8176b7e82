/*
 * Flattens chapters into a single array of rows for the sectioned list. Rows keep the chapter
 * order, and each carries its chapter's index as section.
 */
import type { RecordedChapter } from '@kovani/app/store/slices/syllabus';
import { readText } from '@kovani/platform/read';
import type { SectionRow } from '../ListWithContents';

interface TitleRow extends SectionRow {
  readonly kind: 'title';
  readonly chapter: RecordedChapter;
}

interface LessonRow extends SectionRow {
  readonly kind: 'lesson';
  readonly lesson: RecordedChapter['items'][number];
  readonly isLast: boolean;
}

export type ChapterRow = TitleRow | LessonRow;

/** A batch's lessons, with chapter headings if there is more than one chapter. */
export const chapterRows = (chapters: readonly RecordedChapter[]): readonly ChapterRow[] =>
  chapters.flatMap((chapter, section) => {
    const title: ChapterRow = { kind: 'title', key: `title ${section}`, section, chapter };
    const lessons = chapter.items.map((lesson, index): ChapterRow => {
      const { properties, content_type_item_rank, rank } = lesson;
      // Takes the first usable value in this order; an empty uid or a rank of 0 is skipped, and
      // the index is the last resort. The section in front keeps a lesson listed in two chapters
      // from producing the same key twice.
      const own = properties.uid || content_type_item_rank || rank || index;
      const isLast = index === chapter.items.length - 1;
      return { kind: 'lesson', key: `${section} ${readText(own)}`, section, lesson, isLast };
    });
    // Two chapters with 2 and 3 lessons give 7 rows; one chapter with 2 lessons gives 2.
    return chapters.length > 1 ? [title, ...lessons] : lessons;
  });
