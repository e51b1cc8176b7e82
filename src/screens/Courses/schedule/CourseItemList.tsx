/*
 * Turns a flat list of lessons into rows for ScheduleList and picks what stands in their place
 * when there are none.
 */
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { useMemo } from 'react';
import { LoadingSchedule } from './LoadingSchedule';
import { ScheduleList, type ScheduleProps } from './ScheduleList';
import { itemRows } from './scheduleRows';

interface Props extends ScheduleProps {
  /** Undefined while loading. */
  readonly lessons?: readonly CourseLesson[];
  /**
   * Pass it only after a failed load: while lessons is undefined, its presence alone turns the
   * skeleton into the failure view.
   */
  readonly onRetry?: () => void;
}

export function CourseItemList({ lessons, onRetry, ...schedule }: Props) {
  const rows = useMemo(() => itemRows(lessons ?? []), [lessons]);
  // Lessons are checked first, so a loaded but empty list gets the message even if onRetry is set.
  function renderNoRows() {
    if (lessons) return <EmptyMessage text="No Lessons to show" />;
    return onRetry ? <FailureView onRetry={onRetry} /> : <LoadingSchedule />;
  }
  return <ScheduleList {...schedule} rows={rows} renderCustomEmptyView={renderNoRows} />;
}
