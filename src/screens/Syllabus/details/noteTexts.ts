import type { TopicNote } from '@kovani/app/store/slices/syllabus';
import { formatUtils } from '@kovani/app/utils/formatUtils';

/** "PDF" or "DOCX" */
export const fileType = ({ url }: TopicNote) => (formatUtils.getExtension(url) || 'pdf').toUpperCase();

/** "1 PDF", "3 PDFs": uses the first note's file type for all. */
export function notesCount([first, ...others]: readonly [TopicNote, ...TopicNote[]]): string {
  const count = others.length + 1;
  return `${count} ${fileType(first)}${formatUtils.getPluralSuffix(count)}`;
}
