/*
 * Draws week headers and lesson cards in one virtualised list. Each render compares the new rows
 * and settings with those of the previous one and keeps the old objects where nothing changed, so
 * that the list can skip rows. The rows get their data as arguments but read callbacks and
 * settings from a private field, which render must therefore update before the list draws. Passing
 * the same settings object as extraData tells the list when that field has changed.
 */
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import {
  type ScheduleSettings,
  ZelraCourseItemCard,
} from '@kovani/app/ui-components/composite/ZelraCourseItemCard/ZelraCourseItemCard';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { PaginatedList, type PaginatedListProps } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { Component, type ReactNode } from 'react';
import { shallowEqual } from 'react-redux';
import { ShadowGradient } from './ShadowGradient';
import type { ItemRow, ScheduleRow } from './scheduleRows';
import { ZelraCourseWeekItem } from './ZelraCourseWeekItem';

export type ListProps = PaginatedListProps<ScheduleRow>;

interface RowSettings extends ScheduleSettings {
  readonly onPressLessonCardCallback?: (lesson: CourseLesson) => void;
  /** Opens the actions sheet for a class. */
  readonly lessonActionsCallback?: (lesson: CourseLesson) => void;
}

/** The schedule is the course page's scroll view, so everything above the items is passed as its header. */
export interface ScheduleProps
  extends RowSettings,
    Pick<ListProps, 'refreshing' | 'onRefresh' | 'onScroll' | 'contentContainerStyle' | 'style'> {
  readonly header?: ReactNode;
}

interface Props
  extends ScheduleProps,
    Pick<
      ListProps,
      'scrollIndex' | 'onScrollBeginDrag' | 'onViewableItemsChanged' | 'renderCustomEmptyView'
    > {
  readonly rows: readonly ScheduleRow[];
  /**
   * Called from the week headers; the lesson cards don't receive it.
   */
  readonly onPressWeek?: (week: number) => void;
}

/** Keeps the previous object while its contents are equal, to avoid re-renders. */
const reuseIfEqual = <Value extends object>(previous: Value | undefined, next: Value): Value =>
  previous && shallowEqual(previous, next) ? previous : next;

/** A virtualised schedule with memoised rows. */
export class ScheduleList extends Component<Props> {
  /**
   * Both fields are caches written during render, not state, so changing them triggers no render.
   */
  #rows: readonly ScheduleRow[] = [];
  #settings: RowSettings & Pick<Props, 'onPressWeek'> = {};

  override render() {
    // Whatever isn't named here ends up in settings and is spread onto each lesson card. A new
    // prop meant for the list must be added to these names and passed on below.
    const {
      rows,
      header,
      refreshing,
      onRefresh,
      onScroll,
      contentContainerStyle,
      style,
      scrollIndex,
      onScrollBeginDrag,
      onViewableItemsChanged,
      renderCustomEmptyView,
      ...settings
    } = this.props;
    // The rows are compared one by one first, then the array. shallowEqual compares elements by
    // identity, so freshly built rows would make the array differ each time without the first
    // step. If one of three rows changes, the other two keep their objects and the list gets a new
    // array. Rows are matched by index, so inserting one at the top replaces those that shift.
    this.#rows = reuseIfEqual(
      this.#rows,
      rows.map((row, index) => reuseIfEqual(this.#rows[index], row)),
    );
    // Callbacks are compared by identity, so a parent that creates one inline on each render
    // defeats this and refreshes the rows.
    this.#settings = reuseIfEqual(this.#settings, settings);
    return (
      <PaginatedList
        rows={this.#rows}
        keyProperty="key"
        renderItem={this.#renderRow}
        extraData={this.#settings}
        header
        renderHeader={() => header}
        renderEmpty
        initialNumToRender={6}
        windowSize={2}
        {...{ refreshing, onRefresh, onScroll, contentContainerStyle, style }}
        {...{ scrollIndex, onScrollBeginDrag, onViewableItemsChanged, renderCustomEmptyView }}
      />
    );
  }

  /**
   * A field rather than a method, so the list gets the same function on each render.
   */
  readonly #renderRow = (row: ScheduleRow) => {
    if (row.kind === 'item') return this.#renderItem(row);
    const { isEnrolled, onPressWeek, eventRedirection } = this.#settings;
    return (
      <ZelraCourseWeekItem
        weekData={row}
        isEnrolled={isEnrolled}
        onPressHeader={onPressWeek}
        eventData="-"
        eventRedirection={eventRedirection}
      />
    );
  };

  #renderItem({ lesson, week, weekItemNumber, listItemNumber, isFirst, isLast }: ItemRow) {
    // Takes onPressWeek and the two lesson callbacks out of the spread: the first isn't for the
    // card, and the others go to it under different names.
    const { onPressLessonCardCallback, lessonActionsCallback, onPressWeek: _, ...settings } = this.#settings;
    // Rows without a week come from a plain list of lessons. There the first card hides its top
    // line; within a week it keeps the line and gets a shadow under the header, and the last card
    // is followed by a divider.
    const isInWeek = week !== undefined;
    return (
      <KvView>
        <ZelraCourseItemCard
          {...settings}
          lesson={lesson}
          onPress={onPressLessonCardCallback}
          onPressActionMenu={lessonActionsCallback}
          eventData={readText(lesson.dataKey) || '-'}
          listItemNumber={listItemNumber}
          weekItemNumber={weekItemNumber}
          hideTopDividerLine={isFirst && !isInWeek}
          hideBottomDividerLine={isLast}
        />
        {isInWeek && isFirst && <ShadowGradient style={TOP_EDGE} />}
        {isInWeek && isLast && <Divider />}
      </KvView>
    );
  }
}

/**
 * Laid over the top of the card, so the shadow adds no height to the row.
 */
const TOP_EDGE = { position: 'absolute', top: 0, right: 0, left: 0 } as const;
