/*
 * Renders one row of a course schedule and turns taps on it into navigation, toasts or callbacks.
 * Rendering and the card's press handling each derive a fresh item with readCourseItem and leave
 * the decisions to itemRules. A tap on the card or on a test button goes through press, where
 * pressOutcome says what may happen; only the 'open' outcome reaches open, which sends analytics
 * before it navigates or calls onPress. Saving runs apart from this path and is guarded by a flag
 * on the instance. The exported component wraps the view in withKvTheme and then in withTimed,
 * which gets a key joined from the values of readMoment.
 */
import { TestResultsLPSS } from '@kovani/app/analytics/catalogues/testAnalytics';
import {
  type TestCardButtonType,
  TestCardButtonTypes,
  testSeriesAnalytics,
} from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
import { CLASS_STATES } from '@kovani/app/models/course/classStates';
import { openInHost, openRoute } from '@kovani/app/navigation/operations/opens';
import type { Navigation } from '@kovani/app/navigation/types';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { readFlag, readPath, readText, type UnknownRecord } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { Button } from '../../controls/Button';
import { Icon } from '../../icons/Icon';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { P, Span } from '../../primitives/texts';
import { CardTitle } from '../cardParts/CardTitle';
import { LiveTag } from '../cardParts/PictureTags';
import { ContentCard } from '../cards/ContentCard';
import { ExtendSubscriptionCard } from '../cards/ExtendSubscriptionCard';
import { withTimed } from '../cards/withTimed';
import { type CourseItem, readCourseItem, readMoment } from './courseItem';
import { MoreButton, NoButton, SaveItemButton } from './ItemButtons';
import { CentreTag, PracticeChip } from './ItemMarks';
import {
  DOT,
  type ItemViewer,
  pressOutcome,
  stateIcon,
  statusText,
  testText,
  watchedPercent,
} from './itemRules';
import { StateColumn } from './StateColumn';

/** Saves or unsaves an item. The row ignores further save taps until a returned promise settles. */
export type SaveItem = (
  properties: UnknownRecord,
  type: string,
  /** Call only after the request succeeds. */
  done: (isSaved: boolean, type: string) => void,
) => unknown;

/**
 * Settings that aren't tied to a single row; Props adds the lesson and its position. Because this
 * extends ItemViewer, the row can pass its whole props object as the viewer to stateIcon,
 * statusText and pressOutcome.
 */
export interface ScheduleSettings extends ItemViewer, Pick<EventProps, 'eventRedirection'> {
  /** The learner has the goal's main edition, which allows saving content. */
  readonly zelraUser?: boolean;
  /** The learner has the light edition. */
  readonly isTeskUser?: boolean;
  /** Shows each item's educator. */
  readonly isBatchCourse?: boolean;
  /** Alternative test series layout, with attempt and result buttons. */
  readonly isTestExperienceOptimisationExpEnabled?: boolean;
  /** The uid of the item above which the extend-subscription card is shown. */
  readonly lessonToShowExtendSubscription?: string;
  /**
   * Used only by the extend-subscription card, like the next two. Without a date the card gets an
   * empty string.
   */
  readonly currentGoalExpiryDate?: string;
  readonly ifFreeTrialSubscription?: boolean;
  readonly handleExtendSubscription?: () => void;
  /**
   * Reached from the practice chip, which needs isSubscribed and a practice status on the item.
   */
  readonly startPracticeClick?: (lesson: CourseLesson) => void;
  /**
   * Called for an item that isn't saved yet, while removeFromList is called for one that is. If
   * the one needed is missing, a save tap changes nothing.
   */
  readonly addToSave?: SaveItem;
  readonly removeFromList?: SaveItem;
  /**
   * Only reported to analytics, as false when absent. The practice chip and the status line depend
   * on isSubscribed instead.
   */
  readonly isSubscribtionActive?: boolean;
  readonly screenName?: string;
  readonly navigation?: Navigation;
  readonly topologyName?: string;
}

interface Props extends ScheduleSettings, EventProps {
  readonly lesson: CourseLesson;
  /** Set on the first row of a list; the next prop is set on the last. */
  readonly hideTopDividerLine?: boolean;
  readonly hideBottomDividerLine?: boolean;
  /** Both are 1-based. */
  readonly listItemNumber?: number;
  readonly weekItemNumber?: number;
  /**
   * Without this, an 'open' outcome does nothing at all: no analytics event is sent and the
   * results route stays closed too.
   */
  readonly onPress?: (lesson: CourseLesson) => void;
  /** Opens a class's action menu. */
  readonly onPressActionMenu?: (lesson: CourseLesson) => void;
}

const { CARD_CLICK, RESULT_CARD_CLICK, RESULT_BUTTON, ATTEMPT_BUTTON } = TestCardButtonTypes;

/**
 * Holds no React state: what it draws comes from props, and its one mutable field guards saving.
 */
class ZelraCourseItemCardView extends ContentCard<Props & ThemedProps> {
  /**
   * A plain field rather than state, so the new value is visible at once to a second tap that
   * comes before any render.
   */
  #isSaving = false;

  // Presses

  private readonly pressCard = () => this.press(CARD_CLICK);
  /**
   * The button type matters in open: RESULT_BUTTON can lead to the results route, while the other
   * two end in onPress.
   */
  private readonly pressResults = () => this.press(RESULT_BUTTON);
  private readonly pressAttempt = () => this.press(ATTEMPT_BUTTON);
  /**
   * Arrow fields keep their identity across renders and read the props at press time, so a row
   * that was given another lesson acts on the new one.
   */
  private readonly pressMore = () => this.props.onPressActionMenu?.(this.props.lesson);
  private readonly extendSubscription = () => this.props.handleExtendSubscription?.();
  private readonly startPractice = () => this.props.startPracticeClick?.(this.props.lesson);

  /**
   * Derives the item again instead of reusing the rendered one, since its phase may have moved on
   * in the meantime. The string outcomes are tested first, which leaves only the object with a
   * message for the toast.
   */
  private press(button: TestCardButtonType) {
    const item = readCourseItem(this.props.lesson);
    const outcome = pressOutcome(item, this.props, this.props.isTeskUser);
    if (outcome === 'centreSheet') this.openCentreSheet(item);
    else if (outcome === 'open') this.open(item, button);
    else if (outcome !== 'nothing') showToast(outcome.message, { gravity: 'bottom' });
  }

  /**
   * The host call takes positional arguments, so their order must be kept; the uid is passed
   * twice. The author falls back to an empty string because an item without an author record has
   * none.
   */
  private openCentreSheet({ uid, title, author = '' }: CourseItem) {
    const { lesson, topologyName = '' } = this.props;
    const avatar = readText(readPath(lesson.properties, 'author.avatar'));
    const isSpecial = readFlag(lesson.properties.is_special);
    // Prefers properties.title, whereas the title of a class in the row prefers properties.name.
    // With the name "Unit 2" and the title "Forces", the row says "Unit 2" and the sheet gets
    // "Forces".
    const sessionTitle = readText(lesson.properties.title) || title;
    openInHost('openSessionBS', uid, sessionTitle, topologyName, author, avatar, uid, isSpecial);
  }

  private open(item: CourseItem, button: TestCardButtonType) {
    const { lesson, onPress, navigation, isSubscribtionActive = false } = this.props;
    if (!onPress) return;
    // Recomputed here so that analytics learn whether the row has an icon. If it has one, a tap on
    // the card is reported as RESULT_CARD_CLICK, while a tap on the results button keeps its own
    // type.
    const showIcon = stateIcon(item, this.props) !== undefined;
    testSeriesAnalytics.sendTestClickedEvent(
      lesson,
      isSubscribtionActive,
      showIcon && button === CARD_CLICK ? RESULT_CARD_CLICK : button,
      showIcon,
      this.props.listItemNumber,
      this.props.weekItemNumber,
      this.props.screenName,
    );
    // The route needs both a navigation object and the uid of a session. If either is missing, a
    // results tap falls back to onPress, like a tap on the card.
    if (button === RESULT_BUTTON && navigation && item.session) {
      openRoute(navigation, 'NewTestResults', {
        quizId: item.uid,
        sessionId: item.session.uid,
        lastPrimarySourceSection: TestResultsLPSS.TestResults,
      });
    } else onPress(lesson);
  }

  /**
   * Picks the handler from the saved state at the time of the tap. The flag is set before the
   * first await, so that no second request can slip in between the check and the call.
   */
  private readonly onSavePressed = async () => {
    const { lesson, addToSave, removeFromList } = this.props;
    if (this.#isSaving) return;
    this.#isSaving = true;
    const change = readCourseItem(lesson).isSaved ? removeFromList : addToSave;
    try {
      // The toast function is handed over, not called here, so it appears only if the handler
      // reports success. A handler that returns no promise frees the flag almost at once, as await
      // then has nothing to wait for.
      await change?.(lesson.properties, readText(lesson.type), showSaveToast);
    } finally {
      // Runs after a failure too, otherwise one rejected request would block saving for as long as
      // the row is mounted. The rejection itself still propagates.
      this.#isSaving = false;
    }
  };

  // Rendering

  override render() {
    const { theme, lesson, rcMode, uiKey = 'zelra_course_item_card', eventData = '-' } = this.props;
    const item = readCourseItem(lesson);
    const styles = sheets(theme);
    // One value feeds both the state column and, as a boolean, the test text and button, so these
    // can't disagree within a render.
    const icon = stateIcon(item, this.props);
    return (
      <>
        {this.renderExtendSubscriptionBlock(item.uid)}
        <KvTouchable
          accessibilityRole="link"
          uiKey={uiKey}
          eventData={eventData}
          eventRedirection={this.props.eventRedirection}
          testId={`lesson_press_${item.courseRank}`}
          onPress={this.pressCard}
          style={[styles.row, rcMode && styles.card]}
        >
          <StateColumn
            icon={icon}
            date={item.startsAt}
            watchedPercent={watchedPercent(item)}
            line={this.getLine()}
          />
          {this.renderInfo(item, icon !== undefined)}
          {this.renderButtons(item)}
        </KvTouchable>
      </>
    );
  }

  /**
   * Placed outside the row's touchable, so the card isn't part of the row's press area. With the
   * prop unset no row matches, because uid is a string.
   */
  private renderExtendSubscriptionBlock(uid: string) {
    const { lessonToShowExtendSubscription, currentGoalExpiryDate = '' } = this.props;
    if (lessonToShowExtendSubscription !== uid) return null;
    return (
      <ExtendSubscriptionCard
        expiryDate={currentGoalExpiryDate}
        isFreeTrial={this.props.ifFreeTrialSubscription}
        onExtendPress={this.extendSubscription}
        eventData="-"
        eventRedirection={this.props.eventRedirection}
      />
    );
  }

  /**
   * Rows in rcMode are bordered cards and get no connecting line. The check for the last row comes
   * first, so a list of one row, with both flags set, gets 'toBadge'.
   */
  private getLine() {
    const { rcMode, hideTopDividerLine, hideBottomDividerLine } = this.props;
    if (rcMode) return undefined;
    if (hideBottomDividerLine) return 'toBadge';
    return hideTopDividerLine ? 'fromBadge' : 'whole';
  }

  /**
   * A practice status of 0 still shows the chip, as not completed, because the check is against
   * undefined; any other number marks it completed. The test button needs the test look, an item
   * that isn't a class and a start time that checkPastTime accepts.
   */
  private renderInfo(item: CourseItem, showIcon: boolean) {
    const { theme, isBatchCourse, isSubscribed, isTestSeries } = this.props;
    const styles = sheets(theme);
    const isTestLook = isTestSeries && this.props.isTestExperienceOptimisationExpEnabled;
    // The test look leaves out the centre tag, so a live item at a centre gets the ordinary live
    // tag there. Neither tag appears unless the item is live.
    const showLiveAtCentreTag = item.isAtCentre && !isTestLook;
    return (
      <KvView style={styles.info}>
        <KvView style={styles.texts}>
          <CardTitle text={item.title} style={styles.title} />
          {isTestLook ? <Span text={testText(item, showIcon)} /> : this.renderStatus(item)}
          {isBatchCourse && item.author ? <Span text={item.author} numberOfLines={1} /> : null}
          {item.isLive && (showLiveAtCentreTag ? <CentreTag /> : <LiveTag style={TAG} />)}
          {isSubscribed && item.practiceStatus !== undefined && (
            <PracticeChip isCompleted={item.practiceStatus !== 0} onPress={this.startPractice} />
          )}
        </KvView>
        {isTestLook &&
          !item.isClass &&
          DateTimeUtils.checkPastTime(item.startsAt) &&
          this.renderTestButton(showIcon)}
      </KvView>
    );
  }

  /**
   * Being a class outweighs the list, so a class inside a test series is still called a lesson.
   */
  private renderStatus(item: CourseItem) {
    const { isTestSeries } = this.props;
    const kind = item.isClass ? 'Lesson' : isTestSeries ? 'Test' : 'Quiz';
    // Empty parts are dropped before joining, so no separator is left hanging. Rank 3 with the
    // status "11:00 am" gives "Lesson 3  •  11:00 am"; rank 0 and no status give just "Lesson".
    const text = [item.rank ? `${kind} ${item.rank}` : kind, statusText(item, this.props)]
      .filter(Boolean)
      .join(DOT);
    return (
      <KvView style={ROW}>
        {item.downloadState === T.DOWNLOADED && (
          <Icon kvIcon name="downloaded" size="tiny" color="inactive" />
        )}
        <Span text={text} style={SHRINKING} />
      </KvView>
    );
  }

  /**
   * For a quiz outside rcMode, hasResults means that the learner is enrolled and has a session.
   * Both buttons go through press, so pressOutcome applies to them as it does to the card.
   */
  private renderTestButton(hasResults: boolean) {
    if (!hasResults) {
      return <Button type="hollow" size="small" label="Attempt" onPress={this.pressAttempt} />;
    }
    return (
      <KvTouchable onPress={this.pressResults} hitSlop={T.SPACING_XSMALL} style={ROW}>
        <P bold text="RESULTS" style={sheets(this.props.theme).accent} />
        <Icon kvIcon name="chevron2_right" size="mid" color="success" />
      </KvTouchable>
    );
  }

  /**
   * Returns nothing rather than spacers for these rows, which leaves the full width to the texts.
   * An item without a state passes the check and can have buttons.
   */
  private renderButtons(item: CourseItem) {
    const { isEnrolled, isTestSeries, eventData = '-', eventRedirection } = this.props;
    if (!isEnrolled || item.state === CLASS_STATES.NOT_STARTED) return null;
    const { courseRank: rank, downloadState, downloadProgress } = item;
    // Slides are enough for a menu. A video counts only if the class isn't prerecorded, so a
    // prerecorded class without slides has none.
    const showThreeDotsIcon =
      item.isClass && (item.hasSlides || (item.videoUrl !== '' && !item.isPrerecorded));
    return (
      <KvView style={BUTTONS}>
        {this.shouldRenderSave(item) ? (
          <SaveItemButton
            isSaved={item.isSaved}
            rank={rank}
            onPress={this.onSavePressed}
            eventData={eventData}
            eventRedirection={eventRedirection}
          />
        ) : (
          <NoButton />
        )}
        {showThreeDotsIcon && (
          <MoreButton {...{ rank, downloadState, downloadProgress }} onPress={this.pressMore} />
        )}
        {/* Test series rows never have a menu, so they need no spacer. */}
        {!showThreeDotsIcon && !isTestSeries && <NoButton />}
      </KvView>
    );
  }

  /**
   * In a test series, only tests that have begun and are no longer live can be saved. Elsewhere
   * only classes with a video or slides can, so a quiz outside a series gets no save button.
   */
  private shouldRenderSave({ isClass, phase, isLive, videoUrl, hasSlides }: CourseItem) {
    const { zelraUser, isTestSeries } = this.props;
    if (!zelraUser) return false;
    if (isTestSeries) return !isClass && phase !== 'toCome' && !isLive;
    return isClass && (videoUrl !== '' || hasSlides);
  }
}

/**
 * Types other than 'quiz' count as sessions: false with 'quiz' gives "Removed from your saved
 * tests". It uses nothing of the row, so a late call works even after the row is unmounted.
 */
function showSaveToast(isSaved: boolean, type: string) {
  const list = `your saved ${type === 'quiz' ? 'tests' : 'sessions'}`;
  showToast(isSaved ? `Added to ${list}` : `Removed from ${list}`);
}

const ROW = { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM } as const;
/**
 * Children of a flex column stretch by default; this keeps the live tag as wide as its content.
 */
const TAG = { alignSelf: 'flex-start' } as const;
/**
 * React Native doesn't shrink flex children by default, so a long status could otherwise run past
 * the row.
 */
const SHRINKING = { flexShrink: 1 };
/** Aligns the last icon with the page margin. */
const BUTTONS = { flexDirection: 'row', marginRight: -T.SPACING_TINY } as const;

/**
 * Both info and texts take the free width, which pushes the buttons to the end of the row.
 */
const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    backgroundColor: colors.bg,
  },
  card: { borderWidth: T.BORDER_WIDTH, borderColor: colors.border, borderRadius: T.BORDER_RADIUS_BIG },
  info: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingVertical: T.SPACING_XSMALL,
  },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  title: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  accent: { color: colors.success },
}));

/** Schedule row for a class, quiz or test. */
export const ZelraCourseItemCard = withTimed(
  'lesson',
  (lesson) => Object.values(readMoment(lesson)).join(),
  withKvTheme(ZelraCourseItemCardView),
);
