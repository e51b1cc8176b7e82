/*
 * Picks a replay's slides PDF and hands it to the host's viewer. The availability check and the
 * opening share one lookup, so they apply the same conditions.
 */
import { replayProperties } from '@kovani/class-player/analytics/names/replayNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import type { ClassData } from '@kovani/class-player/store/slices/classData';
import { activity } from '@kovani/platform/host';
import { readRecord, readText } from '@kovani/platform/read';

function findPdf({ lessonData, isLocal, isReplay }: ClassData) {
  const { with_annotation, no_annotation } = readRecord(lessonData.slides_pdf);
  // The annotated file wins, and an empty text falls through to the plain one.
  const url = readText(with_annotation) || readText(no_annotation);
  const title = readText(lessonData.name) || readText(lessonData.title);
  // Repeats the test that chose the URL, so the label matches the file.
  const type = readText(with_annotation) ? 'With annotations' : 'Without annotations';
  return url && title && isReplay && !isLocal ? { url, title, type } : undefined;
}

export const isPDFAvailable = (classData: ClassData): boolean => findPdf(classData) !== undefined;

/** Opens a recorded class's slides in the host's viewer, with the educator's drawing if there is such a file. */
export function downloadPDF(classData: ClassData): void {
  const pdf = findPdf(classData);
  if (!pdf) return;
  const analytics = { ...SegmentEventManager.staticData, [replayProperties.DOWNLOAD_TYPE]: pdf.type };
  // A host without this method opens nothing.
  activity.openPDFViewActivity?.(pdf.url, pdf.title, pdf.type, analytics);
}
