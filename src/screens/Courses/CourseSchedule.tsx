import { getFirstUidAfter, getOngoingWeek } from '@kovani/app/models/course/courseSchedule';
import type { CourseLesson, CourseLessons, CourseWeek } from '@kovani/app/store/slices/zelra/lessons';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useMemo, useState } from 'react';
import { JumpToWeek } from './schedule/JumpToWeek';
import { LoadingSchedule } from './schedule/LoadingSchedule';
import { type ListProps, ScheduleList, type ScheduleProps } from './schedule/ScheduleList';
import { itemRows, weekRows } from './schedule/scheduleRows';

interface Props extends Omit<ScheduleProps, 'lessonToShowExtendSubscription'> {
  /** Undefined while loading. */
  readonly lessons?: CourseLessons;
  /** The week of the linked item. */
  readonly highlightedWeek?: number;
  /** Why the lessons couldn't be loaded. */
  readonly failure?: string;
  readonly onRetry?: () => void;
}

const NO_ITEMS: readonly CourseLesson[] = [];
const NO_WEEKS: readonly CourseWeek[] = [];

/**
 * Groups the items into collapsible weeks if there are enough, otherwise renders a flat list. Both are one list, so
 * that the page's header stays mounted when the schedule arrives.
 */
export function CourseSchedule({ lessons, highlightedWeek, failure, onRetry, ...schedule }: Props) {
  const { currentGoalExpiryDate, isTestSeries } = schedule;
  const all = lessons?.all ?? NO_ITEMS;
  const items = lessons?.all ?? lessons?.results;
  const weeks = lessons?.weekWise ?? NO_WEEKS;
  const ongoingWeek = useMemo(() => highlightedWeek ?? getOngoingWeek(all), [highlightedWeek, all]);
  const firstLateUid = useMemo(
    () => (currentGoalExpiryDate ? getFirstUidAfter(all, currentGoalExpiryDate) : undefined),
    [all, currentGoalExpiryDate],
  );

  const [expandedWeeks, setExpandedWeeks] = useState<readonly number[]>();
  if (!expandedWeeks && weeks[0]) setExpandedWeeks([ongoingWeek || weeks[0].week]);
  const toggleWeek = useEffectEvent((week: number) =>
    setExpandedWeeks((expanded = []) =>
      expanded.includes(week) ? expanded.filter((other) => other !== week) : [...expanded, week],
    ),
  );
  const rows = useMemo(
    () =>
      weeks.length > 0 ? weekRows(weeks, expandedWeeks ?? [], isTestSeries) : itemRows(items ?? NO_ITEMS),
    [weeks, expandedWeeks, isTestSeries, items],
  );

  const [hasSeenWeek, setSeenWeek] = useState(false);
  const followRows: ListProps['onViewableItemsChanged'] = useEffectEvent(({ viewableItems }) => {
    if (ongoingWeek && viewableItems.some(({ item }) => item.week === ongoingWeek)) setSeenWeek(true);
  });
  // Passed as a string because the number 0 would count as no index.
  const [scrollIndex, setScrollIndex] = useState<string>();
  const scrollToOngoingWeek = () =>
    setScrollIndex(String(rows.findIndex(({ week }) => week === ongoingWeek)));

  function renderNoRows() {
    if (items) return <EmptyMessage text="No Lessons to show" />;
    return onRetry ? <FailureView text={failure} onRetry={onRetry} /> : <LoadingSchedule />;
  }
  return (
    <KvView style={FILL}>
      <ScheduleList
        {...schedule}
        lessonToShowExtendSubscription={firstLateUid}
        rows={rows}
        onPressWeek={toggleWeek}
        scrollIndex={scrollIndex}
        // A drag ends the jump, and the same index then has to count as a new one.
        onScrollBeginDrag={() => setScrollIndex(undefined)}
        onViewableItemsChanged={followRows}
        renderCustomEmptyView={renderNoRows}
      />
      {weeks.length > 0 && ongoingWeek && !hasSeenWeek ? (
        <JumpToWeek week={ongoingWeek} onPress={scrollToOngoingWeek} />
      ) : null}
    </KvView>
  );
}

const FILL = { flex: 1 };
