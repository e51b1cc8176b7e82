/*
 * Shows a course or batch as a wide card and reports taps to its parent through callbacks. On each
 * render pictureMarks chooses the overlays of the picture and the enrol icon, and taps on a topic
 * or educator that can't be followed open the course instead. Enrolling is only requested here:
 * the result comes back as a changed isEnrolled on the course, which componentDidUpdate reports to
 * interactionTimer. The exported function returns either a skeleton or the view wrapped in
 * withKvTheme, withTimed and withMarked.
 */
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type BatchModel from '@kovani/app/models/course/BatchModel';
import type Programme from '@kovani/app/models/course/Programme';
import type { TopicGroup } from '@kovani/app/models/course/Programme';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ViewStyle } from 'react-native';
import { Icon } from '../../icons/Icon';
import { CourseTag, GREEN_TO_BLUE, GradientCourseTag } from '../../labels/CourseTag';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { H3, Span } from '../../primitives/texts';
import { WebAnchor } from '../../primitives/WebAnchor';
import { CardSkeleton } from '../cardParts/CardSkeleton';
import { educatorsText, isByStarEducator, languagesOf } from '../cardParts/courseTexts';
import { IconText } from '../cardParts/IconText';
import { partEvents } from '../cardParts/partEvents';
import { TopicLink } from '../cardParts/TopicLink';
import { ContentCard } from '../cards/ContentCard';
import { withMarked } from '../cards/withMarked';
import { withTimed } from '../cards/withTimed';
import { ProgrammePicture } from './ProgrammePicture';
import { type ProgrammeCardLook, pictureMarks } from './pictureMarks';

/**
 * Both kinds share the card and its callbacks; isBatch selects the parts that differ.
 */
type CourseOrBatch = Programme | BatchModel;

interface Props extends ProgrammeCardLook, EventProps {
  /** Called on a tap on the image or the title. */
  onPress?(course: CourseOrBatch, index?: number): void;
  /**
   * Handed back to onPress unchanged and not used for drawing.
   */
  readonly index?: number;
  /**
   * Without this handler, or the next one, the tap opens the course.
   */
  readonly onPressTopicName?: (topic: TopicGroup) => void;
  readonly onPressEducatorName?: (username: string) => void;
  /** Enrols, or asks to confirm leaving. `topic` is the one shown on the card. */
  onPressEnroll?(course: CourseOrBatch, topic?: TopicGroup): void;
  /** Shown instead of the course's own topic. */
  readonly extraTopicData?: TopicGroup;
  /**
   * Counts as true when absent, so only an explicit false hides the educator.
   */
  readonly showEducatorName?: boolean;
  readonly playIconColor?: string;
  /** Removes the horizontal text padding that feed cards have. */
  readonly isSearchCard?: boolean;
  /** Hides the batch tag. */
  readonly isPostSpecialClassExp?: boolean;
  /** `width` sets the card's width. */
  readonly style?: ViewStyle & { readonly width?: number };
  readonly testId?: string;
}

class ZelraProgrammeCardV2View extends ContentCard<Props & ThemedProps> {
  private readonly open = () => this.props.onPress?.(this.props.course, this.props.index);

  /**
   * Takes the topic from getTopic, as renderTags does, so the topic opened is the one displayed.
   */
  private readonly openTopic = () => {
    const { onPressTopicName } = this.props;
    const topic = this.getTopic();
    // A topic without a link opens the course, like the rest of the card.
    if (topic?.uid && onPressTopicName) onPressTopicName(topic);
    else this.open();
  };

  private readonly openEducator = () => {
    const { course, onPressEducatorName } = this.props;
    if (course.user.username && onPressEducatorName) onPressEducatorName(course.user.username);
    else this.open();
  };

  /**
   * The press is ignored unless isSubscribed is set. A topic without a uid is left out of the
   * call, so the parent gets either a topic it can identify or undefined.
   */
  private readonly enrol = () => {
    const { course, isSubscribed, onPressEnroll } = this.props;
    const topic = this.getTopic();
    if (isSubscribed) onPressEnroll?.(course, topic?.uid ? topic : undefined);
  };

  /**
   * Reports only a change of enrolment on the same course. A different uid means that the card was
   * given another course, whose enrolment says nothing about a tap. The comparison needs a new
   * course object for the change, since one altered in place would be compared with itself.
   */
  override componentDidUpdate({ course: before }: Readonly<Props>) {
    const { uid, isEnrolled } = this.props.course;
    if (before.uid !== uid || before.isEnrolled === isEnrolled) return;
    const meta = { courseId: uid };
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ENROLL_UNENROLL_MARKER_RESOLVED, { meta });
  }

  override render() {
    const { theme, course, isFeedCard, isSearchCard, onPressEnroll, style } = this.props;
    const styles = sheets(theme);
    // Must be a number, because ProgrammePicture multiplies it to get the picture's height.
    const width = style?.width ?? FULL_WIDTH;
    // The second argument tells pictureMarks whether the parent can handle enrolment at all.
    const marks = pictureMarks(this.props, onPressEnroll !== undefined);
    return (
      <KvView style={[styles.card, isFeedCard && styles.framed, { width }, style]}>
        <KvTouchable
          accessibilityRole="link"
          accessibilityLabel={course.title}
          {...this.touchable('card')}
          onPress={this.open}
        >
          <ProgrammePicture
            uri={course.thumbnail}
            width={width}
            borderRadius={this.getCorners()}
            marks={marks}
            playIconColor={this.props.playIconColor}
          />
        </KvTouchable>
        {marks.enrolIcon && this.renderEnrolButton(marks.enrolIcon)}
        <KvView style={[styles.texts, isFeedCard && styles.feedTexts, isSearchCard && styles.searchTexts]}>
          {this.renderTags()}
          {this.renderTitle()}
          {this.renderStatus()}
          {this.renderEducator()}
        </KvView>
      </KvView>
    );
  }

  /** In a feed, the frame rounds the corners instead. */
  private getCorners(): number {
    const { isFeedCard, isNewCourseCardDesign, isEducatorLiveClass } = this.props;
    if (isFeedCard) return 0;
    return isNewCourseCardDesign || isEducatorLiveClass ? T.BORDER_RADIUS_BIG : T.BORDER_RADIUS;
  }

  /**
   * Gives each part its own events and test id: with the testId "home", the part 'topic' gets
   * "home_topic". Without a testId the id starts with the underscore.
   */
  private touchable(part: string) {
    return { ...partEvents(this.props, part), testId: `${this.props.testId ?? ''}_${part}` };
  }

  /** The topic passed by the parent, else the course's first one. */
  private getTopic(): TopicGroup | undefined {
    // Extra topic data without a uid is ignored. For a course with no topic groups the result is
    // undefined, which the callers allow for.
    const { course, extraTopicData } = this.props;
    return extraTopicData?.uid ? extraTopicData : course.topicGroups[0];
  }

  /** Overlays the image as a sibling of its touchable, so that touchables aren't nested. */
  private renderEnrolButton(icon: keyof typeof ENROL_LABELS) {
    // The padding of enrolArea belongs to the touchable, so the area that reacts is larger than
    // the visible square.
    const styles = sheets(this.props.theme);
    return (
      <KvTouchable
        accessibilityLabel={ENROL_LABELS[icon]}
        {...this.touchable('enroll')}
        onPress={this.enrol}
        style={styles.enrolArea}
      >
        <KvView style={styles.enrol}>
          <Icon kvIcon name={icon} size="mid" color="white_pure" />
        </KvView>
      </KvTouchable>
    );
  }

  private renderTags() {
    const { theme, course, isPostSpecialClassExp } = this.props;
    const styles = sheets(theme);
    // The topic is left out for a star educator's course, whose title is set larger in
    // renderTitle. Languages serve as keys below, so languagesOf must not return the same one
    // twice.
    const topic = isByStarEducator(course) ? undefined : this.getTopic();
    return (
      <KvView style={styles.tags}>
        {course.isBatch && !isPostSpecialClassExp && (
          <GradientCourseTag text="BATCH" size="small" gradientColors={GREEN_TO_BLUE} angle={90} />
        )}
        {languagesOf(course).map((language) => (
          <CourseTag key={language} text={language} size="small" />
        ))}
        {topic?.title ? (
          <TopicLink {...this.touchable('topic')} text={topic.title} onPress={this.openTopic} />
        ) : null}
      </KvView>
    );
  }

  /**
   * Reports the same 'card' events as the picture, since both open the course. The testId stands
   * after the spread so that it replaces the one from touchable and the two can be told apart.
   */
  private renderTitle() {
    const { theme, course } = this.props;
    const styles = sheets(theme);
    return (
      <KvTouchable
        accessibilityRole="link"
        {...this.touchable('card')}
        testId={`${this.props.testId ?? ''}_card_2`}
        onPress={this.open}
      >
        <WebAnchor href={course.relativeLink}>
          <H3
            text={course.title}
            numberOfLines={2}
            ellipsizeMode="tail"
            style={isByStarEducator(course) ? styles.bigTitle : styles.title}
          />
        </WebAnchor>
      </KvTouchable>
    );
  }

  private renderStatus() {
    const { course, isNewCourseCardDesign } = this.props;
    // A batch shows its status text in either design; the lesson count is for single courses in
    // the new design.
    if (course.isBatch || !isNewCourseCardDesign) {
      return <Span text={course.courseStatusText()} numberOfLines={1} ellipsizeMode="tail" />;
    }
    return <IconText glyph="list1" color="heading" text={course.getLessonCount()} textColor="heading" />;
  }

  private renderEducator() {
    const { theme, course, isNewCourseCardDesign, showEducatorName = true } = this.props;
    if (!showEducatorName) return null;
    const name = <Span color="primary" text={educatorsText(course)} numberOfLines={1} style={SHRINKING} />;
    // For a batch the names are plain text, so openEducator is reached only from single courses.
    if (course.isBatch) return name;
    return (
      <KvTouchable
        {...this.touchable('educator')}
        hitSlop={T.SPACING_MINIMUM}
        onPress={this.openEducator}
        style={sheets(theme).fact}
      >
        {isNewCourseCardDesign && <Icon kvIcon name="users" size="tiny" color="heading" />}
        {name}
      </KvTouchable>
    );
  }
}

/**
 * The screen width less one SPACING_SMALL on either side, used when style gives no width.
 */
const FULL_WIDTH = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL;
/**
 * Keyed by icon name. The parameter of renderEnrolButton is typed by these keys, so an icon
 * without a label here fails to compile.
 */
const ENROL_LABELS = { check: 'Enrolled', add: 'Enroll', lock: 'Locked' };
/**
 * Lets long educator names be cut off within the row instead of pushing past its end.
 */
const SHRINKING = { flexShrink: 1 };

/**
 * In React Native paddingHorizontal outranks padding, so searchTexts removes the side padding even
 * when feedTexts applies as well.
 */
const sheets = themedSheets((colors) => ({
  card: { backgroundColor: colors.bg },
  framed: {
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.halfGrey,
    overflow: 'hidden',
  },
  enrolArea: { position: 'absolute', top: 0, right: 0, padding: T.SPACING_TINY },
  enrol: {
    width: scaledSize(28),
    height: scaledSize(28),
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.whitePure,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  texts: { paddingTop: T.SPACING_XSMALL, gap: T.SPACING_MINIMUM },
  feedTexts: { padding: T.SPACING_SMALL, paddingTop: T.SPACING_XSMALL },
  searchTexts: { paddingHorizontal: 0 },
  tags: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  title: { marginTop: T.SPACING_MINIMUM, lineHeight: 1.5 * T.H3_SIZE },
  bigTitle: { fontSize: T.H2_SIZE, lineHeight: T.H2_LINE_HEIGHT },
  fact: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
}));

const Themed = withMarked(
  'course',
  withTimed(
    'course',
    (course) => {
      // Called with the course alone, as only isLive and startTime are used and the rest of the
      // marks are dropped.
      const { isLive, startTime } = pictureMarks({ course }, false);
      // Joined into one string because equal strings compare as equal, while a new array would
      // differ each time. The values are those that the course works out when asked, such as its
      // status text.
      return [course.courseStatusText(), course.getTimeDisplayText(), isLive, startTime].join();
    },
    withKvTheme(ZelraProgrammeCardV2View),
  ),
);

/**
 * The literal true separates this from the full props, so a skeleton can be rendered without a
 * course.
 */
interface PlaceholderProps extends Pick<Props, 'style'> {
  readonly dummy: true;
}

/** Wide card for a subscription course or batch; `dummy` renders a loading skeleton. */
export function ZelraProgrammeCardV2(props: (Props & { readonly dummy?: false }) | PlaceholderProps) {
  // This check narrows the union, so below it the course and the other card props are known to be
  // present.
  if (props.dummy) return <CardSkeleton picture={LOADING_PICTURE} style={props.style} />;
  return <Themed {...props} />;
}

/**
 * Three quarters of the screen's width, with a height of 0.56 times that: a screen 400 wide gives
 * 300 by 168.
 */
const LOADING_PICTURE = { width: 0.75 * T.SCREEN_WIDTH, height: 0.56 * 0.75 * T.SCREEN_WIDTH };
