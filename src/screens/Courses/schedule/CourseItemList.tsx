import { useMemo } from 'react';
import type { CourseLesson } from '../../../store/slices/zelra/lessons';
import { FailureView } from '../../../ui-components/FailureView';
import { EmptyMessage } from '../../../ui-components/paginatedList/ListEnds';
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
