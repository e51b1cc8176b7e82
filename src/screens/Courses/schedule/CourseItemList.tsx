import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { useMemo } from 'react';
import { LoadingSchedule } from './LoadingSchedule';
import { ScheduleList, type ScheduleProps } from './ScheduleList';
import { itemRows } from './scheduleRows';

interface Props extends ScheduleProps {
  /** Nothing while they are on their way. */
  readonly lessons?: readonly CourseLesson[];
  /** Given when the lessons could not be loaded. */
  readonly onRetry?: () => void;
}

/** A course's schedule as one plain list. */
export function CourseItemList({ lessons, onRetry, ...schedule }: Props) {
  const rows = useMemo(() => itemRows(lessons ?? []), [lessons]);
  function renderNoRows() {
    if (lessons) return <EmptyMessage text="No Lessons to show" />;
    return onRetry ? <FailureView onRetry={onRetry} /> : <LoadingSchedule />;
  }
  return <ScheduleList {...schedule} rows={rows} renderCustomEmptyView={renderNoRows} />;
}
