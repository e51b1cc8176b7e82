import type { CourseWeek } from '@kovani/app/store/slices/zelra/lessons';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Component } from 'react';
import { JumpToWeek } from './JumpToWeek';
import { type ListProps, ScheduleList, type ScheduleProps } from './ScheduleList';
import { weekRows } from './scheduleRows';

interface Props extends ScheduleProps {
  readonly weekwiseData: readonly CourseWeek[];
  /** The week that starts expanded. A button scrolls to it until it has been seen. */
  readonly ongoingWeek?: number;
}

interface State {
  readonly expandedWeeks: readonly number[];
  /** Whether the current week is off screen; undefined until the first rows render. */
  readonly showJumpToActiveWeekButton?: boolean;
  readonly scrollIndex?: string;
}

/** Milliseconds allowed for the first rows to render and report their visibility. */
const FIRST_LOOK = 500;

/** A course's schedule, grouped into collapsible weeks. */
export class WeekwiseSchedule extends Component<Props, State> {
  override state: State = {
    expandedWeeks: [this.props.ongoingWeek || this.props.weekwiseData[0]?.week || 1],
  };

  #jumpButtonTimer?: ReturnType<typeof setTimeout>;

  override componentDidMount() {
    if (!this.props.ongoingWeek) return;
    this.#jumpButtonTimer = setTimeout(
      () => this.setState(({ showJumpToActiveWeekButton = true }) => ({ showJumpToActiveWeekButton })),
      FIRST_LOOK,
    );
  }

  override componentWillUnmount() {
    clearTimeout(this.#jumpButtonTimer);
  }

  readonly #checkForActiveWeekVisibility: ListProps['onViewableItemsChanged'] = ({ viewableItems }) => {
    if (this.state.showJumpToActiveWeekButton === false) return;
    const isSeen = viewableItems.some(({ item }) => item.week === this.props.ongoingWeek);
    if (isSeen) this.setState({ showJumpToActiveWeekButton: false });
  };

  readonly #onPressWeekCard = (week: number) =>
    this.setState(({ expandedWeeks }) => ({
      expandedWeeks: expandedWeeks.includes(week)
        ? expandedWeeks.filter((other) => other !== week)
        : [...expandedWeeks, week],
    }));

  readonly #scrollToActiveWeek = () => {
    const { ongoingWeek } = this.props;
    const index = this.#rows().findIndex(({ week }) => week === ongoingWeek);
    // Passed as a string because the number 0 would count as no index.
    this.setState({ scrollIndex: String(index) });
  };

  #rows() {
    const { weekwiseData, isTestSeries } = this.props;
    return weekRows(weekwiseData, this.state.expandedWeeks, isTestSeries);
  }

  override render() {
    const { weekwiseData: _, ongoingWeek, ...schedule } = this.props;
    return (
      <KvView style={FILL}>
        <ScheduleList
          {...schedule}
          rows={this.#rows()}
          onPressWeek={this.#onPressWeekCard}
          scrollIndex={this.state.scrollIndex}
          onViewableItemsChanged={this.#checkForActiveWeekVisibility}
        />
        {this.state.showJumpToActiveWeekButton && (
          <JumpToWeek week={ongoingWeek} onPress={this.#scrollToActiveWeek} />
        )}
      </KvView>
    );
  }
}

const FILL = { flex: 1 };
