/*
 * Renders one course or batch as a pressable row, with the picture on the left and tags, title,
 * status and educator stacked on the right. The exported function splits the two uses: a
 * placeholder goes straight to a skeleton, and real props go through the wrappers for marking,
 * timing and theme before they reach the class. Inside the class, each render method returns its
 * own section or null, so the optional flags can drop a section without affecting the rest.
 * Presses on the row and on the topic meet in the same `onPress` when no topic handler is given.
 */
import type BatchModel from '@kovani/app/models/course/BatchModel';
import type Programme from '@kovani/app/models/course/Programme';
import type { TopicGroup } from '@kovani/app/models/course/Programme';
import { CardLink } from '@kovani/app/ui-components/composite/cardParts/CardLink';
import { CardSkeleton } from '@kovani/app/ui-components/composite/cardParts/CardSkeleton';
import { CardTitle } from '@kovani/app/ui-components/composite/cardParts/CardTitle';
import { CoursePicture } from '@kovani/app/ui-components/composite/cardParts/CoursePicture';
import { educatorsText, isByStarEducator } from '@kovani/app/ui-components/composite/cardParts/courseTexts';
import { IconText } from '@kovani/app/ui-components/composite/cardParts/IconText';
import { LiveTag } from '@kovani/app/ui-components/composite/cardParts/PictureTags';
import { TopicLink } from '@kovani/app/ui-components/composite/cardParts/TopicLink';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { withMarked } from '@kovani/app/ui-components/composite/cards/withMarked';
import { withTimed } from '@kovani/app/ui-components/composite/cards/withTimed';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { CourseTag } from '@kovani/app/ui-components/labels/CourseTag';
import {
  type EventProps,
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import type { StyleProp, ViewStyle } from 'react-native';

type CourseOrBatch = Programme | BatchModel;

interface Props extends EventProps {
  readonly course: CourseOrBatch;
  /**
   * Written as a method, which TypeScript checks bivariantly, so a caller may pass a handler that
   * accepts only a batch or only a programme. As a function-typed property, strict function types
   * would reject that.
   */
  onPress?(course: CourseOrBatch): void;
  readonly onPressTopicName?: (topic: TopicGroup) => void;
  readonly onPressEducatorName?: (username: string) => void;
  /** Shows language and topic. */
  readonly renderBreadcrumbs?: boolean;
  /**
   * Takes precedence over `showMultipleEducators`: with both set, no educator line appears.
   */
  readonly hideEducator?: boolean;
  /** Says how many educators there are. */
  readonly showMultipleEducators?: boolean;
  /** A single class: while it is live, the status shows its start time. */
  readonly isSpecialCourse?: boolean;
  /**
   * Has the same effect on the status text as `isSpecialCourse`; either one is enough.
   */
  readonly isEducatorFreeClass?: boolean;
  /** Variant with a clock icon and the live viewer count. */
  readonly exp?: boolean;
  /**
   * Used only in the `exp` variant, and counts as 0 when left out.
   */
  readonly liveLearner?: number;
  readonly style?: StyleProp<ViewStyle>;
  readonly rightColStyle?: StyleProp<ViewStyle>;
}

class ZelraCondensedCourseCardView extends ContentCard<Props & ThemedProps> {
  private readonly open = () => this.props.onPress?.(this.props.course);

  /**
   * Only the first topic group is shown, so only that one can be opened. Without a topic or a
   * topic handler, the press acts like a press on the row, so the link still responds.
   */
  private readonly openTopic = () => {
    const [topic] = this.props.course.topicGroups;
    if (topic && this.props.onPressTopicName) this.props.onPressTopicName(topic);
    else this.open();
  };

  override render() {
    const { theme, course, renderBreadcrumbs, style, rightColStyle } = this.props;
    const styles = sheets(theme);
    return (
      <CardLink card={this.props} onPress={this.open} style={[styles.row, style]}>
        {this.renderPicture()}
        <KvView style={[styles.texts, rightColStyle]}>
          {renderBreadcrumbs && !isByStarEducator(course) && this.renderTags()}
          <CardTitle text={course.title} style={styles.title} />
          {this.renderStatus()}
          {this.renderEducator()}
        </KvView>
      </CardLink>
    );
  }

  /**
   * The live overlay fills the whole picture and places its tag at the bottom left; `exp` changes
   * only the look of that tag.
   */
  private renderPicture() {
    const { theme, course, exp } = this.props;
    const styles = sheets(theme);
    return (
      <KvView style={styles.picture}>
        <CoursePicture uri={course.thumbnail} />
        {isLive(course) && (
          <KvView style={[KvStyleSheet.absoluteFill, styles.live]}>
            <LiveTag look={exp ? 'smallBox' : 'smallPill'} />
          </KvView>
        )}
      </KvView>
    );
  }

  /**
   * A batch gets the BATCH tag and never a language tag. Another course gets its language in
   * capitals, "Hindi" becoming "HINDI", or no tag if it has none.
   */
  private renderTags() {
    const { theme, course, uiKey, eventData, eventRedirection } = this.props;
    const styles = sheets(theme);
    const [topic] = course.topicGroups;
    return (
      <KvView style={styles.line}>
        {course.isBatch && <CourseTag text="BATCH" size="small" gradientEnabled />}
        {!course.isBatch && course.languageDisplay ? (
          <CourseTag text={course.languageDisplay.toUpperCase()} size="small" />
        ) : null}
        {topic && (
          <TopicLink
            uiKey={uiKey && `${uiKey}_topic`}
            eventData={eventData}
            eventRedirection={eventRedirection}
            text={topic.name}
            onPress={this.openTopic}
          />
        )}
      </KvView>
    );
  }

  private renderStatus() {
    const { theme, course, exp, liveLearner = 0, isSpecialCourse, isEducatorFreeClass } = this.props;
    const styles = sheets(theme);
    const text = course.courseStatusText(isSpecialCourse || isEducatorFreeClass);
    // An empty status drops the whole line, including the viewer count of the `exp` variant.
    if (!text) return null;
    if (!exp) return <Span text={text} numberOfLines={1} ellipsizeMode="tail" />;
    return (
      <KvView style={styles.line}>
        <IconText {...STRONG} glyph="time" text={text} />
        {isLive(course) && liveLearner >= 20 && (
          <IconText {...STRONG} glyph="go-live" text={`${liveLearner} watching`} />
        )}
      </KvView>
    );
  }

  private renderEducator() {
    const { course, hideEducator, showMultipleEducators, onPressEducatorName } = this.props;
    if (hideEducator) return null;
    if (showMultipleEducators) {
      return <Span color="primary" text={educatorsText(course)} numberOfLines={1} ellipsizeMode="tail" />;
    }
    return (
      <EducatorName educator={course.author} showAvatar={false} bold={false} onPress={onPressEducatorName} />
    );
  }
}

/**
 * Checking `isBatch` first means that a batch is never treated as live, and it narrows the union
 * before `isLiveNow` is read.
 */
const isLive = (course: CourseOrBatch) => !course.isBatch && course.isLiveNow;

const STRONG = { color: 'heading', textColor: 'heading' } as const;
/**
 * Shared by the real picture and the skeleton, so a row keeps its picture size when the content
 * replaces the placeholder.
 */
const PICTURE = { width: T.THUMBNAIL_WIDTH, height: T.THUMBNAIL_HEIGHT };

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    gap: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    backgroundColor: colors.bg,
  },
  picture: { ...PICTURE, borderRadius: T.BORDER_RADIUS, overflow: 'hidden' },
  live: {
    alignItems: 'flex-start',
    justifyContent: 'flex-end',
    padding: T.SPACING_MINIMUM,
    backgroundColor: T.COLOR_BLACK_OPAQUE_QUARTER,
  },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  line: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  title: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
}));

/**
 * The callback folds status text and live state into one string, so a change in either gives a
 * different value, for instance when "… false" turns into "… true". The theme wrapper sits
 * innermost and supplies the `theme` that the class passes to `sheets`.
 */
const Themed = withMarked(
  'course',
  withTimed(
    'course',
    (course) => `${course.courseStatusText()} ${isLive(course)}`,
    withKvTheme(ZelraCondensedCourseCardView),
  ),
);

/**
 * The literal `true` makes `dummy` the discriminant of the union, so a placeholder needs no course
 * while a real row must have one.
 */
interface PlaceholderProps extends Pick<Props, 'style'> {
  readonly dummy: true;
}

/** List row for a subscription course or batch; `dummy` renders a loading skeleton. */
export function ZelraCondensedCourseCard(props: (Props & { readonly dummy?: false }) | PlaceholderProps) {
  // This early return also narrows the type: below it, `props` is known to carry a course.
  if (props.dummy) return <CardSkeleton isRow picture={PICTURE} style={props.style} />;
  return <Themed {...props} />;
}
