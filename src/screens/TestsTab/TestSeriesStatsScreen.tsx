import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { marksOrDash } from '@kovani/app/models/quiz/testReport';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  fetchTestSeriesSummary,
  selectTestSeriesSummary,
  type TestSeriesSummary,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { BarGraph } from '@kovani/app/ui-components/charts/BarGraph';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span, Title } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';

const MIN_SCORES = 3;
const MAX_SCORES = 5;

const withUnit = (value: number | undefined, unit: string) => (value === undefined ? '-' : `${value}${unit}`);

function TestSeriesStatsSummary({ previous_scores, average_data: average }: TestSeriesSummary) {
  const styles = sheets(useKvTheme());
  const scores = previous_scores
    .slice(0, MAX_SCORES)
    .map(({ quiz_rank, score }) => ({ label: `Test ${quiz_rank}`, value: score }));
  const averages = Object.entries({
    'Avg. Score': marksOrDash(average.score),
    'Avg. Accuracy': withUnit(average.accuracy, '%'),
    'Avg. time taken': withUnit(average.time_taken && Math.round(average.time_taken / 60), 'm'),
    'Avg. time per question': withUnit(average.time_per_question, 's'),
  });
  return (
    <KvScrollView>
      {scores.length >= MIN_SCORES && (
        <KvView style={styles.block}>
          <H2 text="Marks scored" />
          <Span text={`Last ${scores.length} tests`} />
          <BarGraph data={scores} />
        </KvView>
      )}
      <KvView style={styles.grid}>
        {averages.map(([caption, value], index) => (
          <KvView key={caption} style={[styles.block, styles.cell, index % 2 === 0 && styles.left]}>
            <Span text={caption} />
            <Title text={value} style={styles.value} />
          </KvView>
        ))}
      </KvView>
    </KvScrollView>
  );
}

const readParams = paramsReader('TestSeriesStatsScreen', { uid: required(readText) });
const actions = { fetchTestSeriesSummary };
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  summary: selectTestSeriesSummary(state, readParams(navigation).uid),
});

class TestSeriesStatsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TEST_SERIES_STATS_SCREEN_LOAD);
    this.#load();
  }

  readonly #load = () =>
    this.load(() => this.props.fetchTestSeriesSummary(readParams(this.props.navigation).uid));

  protected override renderScreen() {
    const { summary } = this.props;
    if (!summary) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    return (
      <ScreenWrapper>
        <TestSeriesStatsSummary {...summary} />
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  block: {
    padding: T.SPACING_SMALL,
    gap: T.SPACING_MINIMUM,
    borderBottomWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  cell: { width: '50%' },
  left: { borderRightWidth: T.BORDER_WIDTH },
  value: { fontSize: T.fontSize18, lineHeight: T.CREDIT_TEXT_LINE_HEIGHT, color: colors.heading },
}));

export default connectScreen('TestSeriesStatsScreen', mapState, actions, TestSeriesStatsScreen);
