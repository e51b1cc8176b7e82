import {
  type TestCardButtonType,
  TestCardButtonTypes,
  testSeriesAnalytics,
} from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Programme from '@kovani/app/models/course/Programme';
import { withTimed } from '@kovani/app/ui-components/composite/cards/withTimed';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  AnalyticsComponent,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props extends ThemedProps {
  readonly data: Programme;
  /** The learner's plan covers this series. */
  readonly isSubscribed: boolean;
  readonly isTeskUser?: boolean;
  readonly onPress?: (series: Programme) => void;
  readonly onPressEnroll?: (series: Programme) => void;
  /** Shows a link or an attempt button in place of the save icon. */
  readonly isTestExperienceOptimisationExpEnabled?: boolean;
  /** Either of these hides the control. */
  readonly isFeedCard?: boolean;
  readonly isBatch?: boolean;
  readonly currentGoal?: { readonly uid: string; readonly name: string } | null;
  readonly listItemNumber?: number;
  readonly screenName?: string;
  readonly style?: StyleProp<ViewStyle>;
}

const { formatDate, formatDateMonth, formatTime, getTimeLeft, checkPastTime } = DateTimeUtils;

function timingLine(series: Programme): string {
  const { nextSession, nextClassObject, endsAt, isLiveNow } = series;
  if (endsAt && series.hasCourseEnded) return `Ended on ${formatDate(endsAt)}`;
  const start = nextSession?.properties.start_time || nextClassObject?.properties.live_at;
  if (!start) return '';
  const kind = (nextSession ?? nextClassObject)?.type === 'quiz' ? 'Test' : 'Lesson test';
  const number = nextSession?.content_type_item_rank || nextClassObject?.rank;
  const time = isLiveNow
    ? `Started at ${formatTime(start)}`
    : `${formatDateMonth(start)}, ${formatTime(start)}`;
  const link = series.isSpecialCourse || isLiveNow ? 'on' : '•';
  return [kind, number, link, time].filter(Boolean).join(' ');
}

function isTestRunning({ isLiveNow, nextSession }: Programme): boolean {
  if (!isLiveNow || !nextSession) return false;
  const { start_time, duration } = nextSession.properties;
  return checkPastTime(start_time) && getTimeLeft(start_time) + duration > 0;
}

class TestSeriesCardView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'test_series_card', 'Component Name': 'TestSeriesCard' };
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    const { uid, isEnrolled } = this.props.data;
    if (previous.data.isEnrolled === isEnrolled) return;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ENROLL_UNENROLL_MARKER_RESOLVED, {
      meta: { courseId: uid },
    });
  }

  #report(button: TestCardButtonType) {
    const { currentGoal: goal, data, isSubscribed, listItemNumber, screenName } = this.props;
    testSeriesAnalytics.sendTestSeriesClickedEvent(
      goal?.uid,
      goal?.name,
      data,
      isSubscribed,
      button,
      listItemNumber,
      screenName,
    );
  }

  #open(button: TestCardButtonType) {
    if (!this.props.onPress) return;
    this.#report(button);
    this.props.onPress(this.props.data);
  }

  readonly #onPressEnroll = () => {
    const { data, isSubscribed, onPressEnroll } = this.props;
    if (isSubscribed || data.isSpecialCourse) onPressEnroll?.(data);
  };

  readonly #onAttemptLiveTest = () => {
    this.#report(TestCardButtonTypes.ATTEMPT_BUTTON);
    this.#onPressEnroll();
  };

  override render() {
    const {
      theme,
      data,
      style,
      listItemNumber,
      isTestExperienceOptimisationExpEnabled: hasLink,
    } = this.props;
    const styles = sheets(theme);
    return (
      <KvTouchable
        role="link"
        testId={`list_test_series_card_${listItemNumber}`}
        style={[styles.card, style]}
        onPress={() => this.#open(TestCardButtonTypes.CARD_CLICK)}
      >
        <H2 text={data.name} numberOfLines={2} />
        <KvView style={styles.tags}>
          {data.isSpecialCourse && <H4 text="FREE" style={[styles.tag, styles.free]} />}
          {data.isLiveNow && <H4 text="LIVE" style={[styles.tag, styles.live]} />}
        </KvView>
        {hasLink && data.isSpecialCourse && isTestRunning(data) ? (
          <ButtonRow style={styles.attempt}>
            <Button size="fullWidth" type="fill_new" label="Attempt test" onPress={this.#onAttemptLiveTest} />
          </ButtonRow>
        ) : (
          <KvView style={styles.row}>
            <Span text={timingLine(data)} numberOfLines={2} style={styles.timing} />
            {this.#renderControl()}
          </KvView>
        )}
      </KvTouchable>
    );
  }

  #renderControl() {
    const { theme, data, isSubscribed, isTeskUser, isFeedCard, isBatch } = this.props;
    const styles = sheets(theme);
    if (isFeedCard || isBatch) return null;
    if (this.props.isTestExperienceOptimisationExpEnabled) {
      return (
        <KvTouchable style={styles.row} onPress={() => this.#open(TestCardButtonTypes.VIEW_TEST_BUTTON)}>
          <H4 text="VIEW TESTS" />
          <Icon kvIcon name="chevron2_right" color="secondary_v1" size="mid_save" />
        </KvTouchable>
      );
    }
    const isCovered = isSubscribed || data.isSpecialCourse;
    const isLocked = !isCovered || (isTeskUser && data.isTestPartOfBatch);
    const [icon, label] = data.isEnrolled
      ? (['added-to-list', 'Unenroll'] as const)
      : (['add-to-list', 'Enroll'] as const);
    return (
      <KvTouchable aria-label={isLocked ? 'Locked' : label} style={styles.save} onPress={this.#onPressEnroll}>
        <Icon
          kvIcon
          name={isLocked ? 'lock' : icon}
          size="thumbnail_checkmark"
          color={isCovered && data.isEnrolled ? 'success' : 'heading'}
        />
      </KvTouchable>
    );
  }
}

const sheets = themedSheets((colors) => ({
  card: {
    minHeight: T.TEST_SERIES_CARD_HEIGHT,
    padding: T.SPACING_SMALL,
    paddingBottom: T.SPACING_TINY,
    gap: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderTopWidth: scaledSize(6),
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.dividerLight,
    borderTopColor: colors.halfGrey,
    backgroundColor: colors.cardBg,
  },
  tags: { flexGrow: 1, flexDirection: 'row', alignItems: 'flex-start', gap: T.SPACING_TINY },
  tag: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_DWARF,
    borderRadius: T.BORDER_RADIUS,
    color: colors.onAccent,
  },
  free: { backgroundColor: colors.orangeVariant },
  live: { backgroundColor: colors.error },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: T.BUTTON_HEIGHT_DEFAULT },
  timing: { flex: 1, marginRight: T.SPACING_TINY },
  save: { padding: T.SPACING_TINY, marginRight: -T.SPACING_TINY },
  attempt: { height: T.SPACING_XLARGE, marginBottom: T.SPACING_TINY },
}));

export const TestSeriesCard = withTimed(
  'data',
  (series) => [timingLine(series), series.isLiveNow, isTestRunning(series)].join(),
  withKvTheme(TestSeriesCardView),
);
