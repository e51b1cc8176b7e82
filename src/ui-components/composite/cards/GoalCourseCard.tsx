/*
 * Draws a course as a tall card, with a picture whose height follows the card's width and the
 * texts below it. Two flags select the feed layouts: both change the text spacing and the buttons,
 * but only `isFeedCourseCard` changes the frame and the picture. The save button moves between the
 * row of facts and the educator row, depending on whether the educator is shown. The download
 * button takes its flags from the course's lesson counts. Presses are reported to the caller with
 * the course, and the card holds no state.
 */
import type Course from '@kovani/app/models/course/Course';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ViewStyle } from 'react-native';
import { Icon } from '../../icons/Icon';
import { circle } from '../../primitives/circle';
import {
  type EventProps,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { Breadcrumb } from '../cardParts/Breadcrumb';
import { CardLink } from '../cardParts/CardLink';
import { CardTitle } from '../cardParts/CardTitle';
import { DownloadButton, SaveButton } from '../cardParts/CourseButtons';
import { CourseFacts } from '../cardParts/CourseFacts';
import { CoursePicture } from '../cardParts/CoursePicture';
import { countText } from '../cardParts/courseTexts';
import { downloadButton } from '../cardParts/downloads';
import { Centred, CountPill, DurationTag } from '../cardParts/PictureTags';
import { EducatorName } from '../EducatorName';
import { ContentCard } from './ContentCard';
import { withItemActions } from './withItemActions';

interface Props extends ThemedProps, EventProps {
  readonly course: Course;
  /** `width` also sets the image width. */
  readonly style: ViewStyle & { readonly width: number };
  /** Feed layout: bordered, with the lesson count on the image. */
  readonly isFeedCourseCard?: boolean;
  /** Layout used above a post's comments. */
  readonly isFeedCommentScreenCourseCard?: boolean;
  /**
   * Defaults to true. When false, a feed card moves the save button up beside the course facts;
   * outside feeds the save and download buttons go away with the educator row.
   */
  readonly showEducatorName?: boolean;
  /** Outside feeds only. */
  readonly showDownloadButton?: boolean;
  readonly onPress?: (course: Course) => void;
  readonly onBookmarkPress?: (course: Course, storyType: typeof T.STORY_TYPE_COURSE) => void;
  /**
   * The download button needs this callback as well as `showDownloadButton`.
   */
  readonly onDownloadPress?: (course: Course) => void;
}

class GoalCourseCardView extends ContentCard<Props> {
  private readonly open = () => this.props.onPress?.(this.props.course);
  /**
   * The story type is sent along so that a shared bookmark handler can tell a course from a list.
   */
  private readonly bookmark = () => this.props.onBookmarkPress?.(this.props.course, T.STORY_TYPE_COURSE);
  private readonly download = () => this.props.onDownloadPress?.(this.props.course);

  override render() {
    // `style` is last in the card's style array, so the caller can override the frame and
    // background. Its width is used again for the picture.
    const { theme, course, style, isFeedCourseCard, showEducatorName = true } = this.props;
    const styles = sheets(theme);
    const isInFeed = this.isInFeed();
    return (
      <CardLink
        card={this.props}
        onPress={this.open}
        style={[styles.card, isFeedCourseCard && styles.framed, style]}
      >
        {this.renderPicture()}
        <KvView style={[styles.texts, isInFeed && styles.feedTexts]}>
          <Breadcrumb language={course.language} place={course.conceptTopology?.name || 'COURSE'} />
          <CardTitle text={course.name} style={styles.title} />
          <KvView style={styles.row}>
            <CourseFacts course={course} style={FILLING} />
            {isInFeed && !showEducatorName && this.renderSaveButton()}
          </KvView>
          {showEducatorName && this.renderEducator()}
        </KvView>
      </CardLink>
    );
  }

  /**
   * Use this for what both feed layouts share, and `isFeedCourseCard` alone for what belongs to
   * the bordered one. The result may be undefined, so it is fit for truth tests only.
   */
  private isInFeed() {
    return this.props.isFeedCourseCard || this.props.isFeedCommentScreenCourseCard;
  }

  /**
   * Tests `isFeedCourseCard` alone, so the layout above comments keeps the inset picture with a
   * plain play disc, like a card outside feeds.
   */
  private renderPicture() {
    const { theme, course, style, isFeedCourseCard } = this.props;
    const styles = sheets(theme);
    // A width of 300 gives a height of 168. The inset is padding inside this box, so without the
    // bordered layout the picture gets narrower while its height stays the same.
    const size = { width: style.width, height: 0.56 * style.width };
    return (
      <KvView style={[size, !isFeedCourseCard && styles.inset]}>
        <KvView style={FILLING}>
          <CoursePicture
            listExp
            uri={course.thumbnail}
            sizeType="fill"
            cornerRadius={isFeedCourseCard ? TOP_CORNERS : undefined}
          />
          <Centred>
            {isFeedCourseCard ? (
              <CountPill icon={PLAY} text={countText(course.itemCount, 'Lesson')} color={T.COLOR_SUCCESS} />
            ) : (
              <KvView style={styles.disc}>
                <Icon {...PLAY} size="mid_save" color={T.COLOR_SUCCESS} />
              </KvView>
            )}
          </Centred>
          <DurationTag seconds={course.totalTime} radius={T.BORDER_RADIUS} />
        </KvView>
      </KvView>
    );
  }

  /**
   * The name is truncated outside feeds, where a download button may have to fit in the same row.
   * The name takes the free width, which keeps the buttons at the right edge.
   */
  private renderEducator() {
    const { theme, course, showDownloadButton, onDownloadPress } = this.props;
    const isInFeed = this.isInFeed();
    return (
      <KvView style={sheets(theme).row}>
        <EducatorName
          educator={course.user}
          bold={false}
          truncate={!isInFeed}
          truncateLength={18}
          style={FILLING}
        />
        {!isInFeed && showDownloadButton && onDownloadPress && (
          <DownloadButton {...downloadButton(course)} onPress={this.download} />
        )}
        {this.renderSaveButton()}
      </KvView>
    );
  }

  /**
   * Called from two places whose conditions exclude each other, so a card never shows two save
   * buttons. Without a callback it returns undefined, which React renders as nothing.
   */
  private renderSaveButton() {
    const { course, onBookmarkPress } = this.props;
    return onBookmarkPress && <SaveButton isSaved={course.isSaved} onPress={this.bookmark} />;
  }
}

/**
 * Passed whole to the count pill and spread into `Icon`, so its keys must remain valid props of
 * `Icon`.
 */
const PLAY = { name: 'play-big', kvIcon: true } as const;
/**
 * Turns off the bottom corners, where the picture meets the texts instead of the edge of the card.
 */
const TOP_CORNERS = { bottomLeft: false, bottomRight: false };
const FILLING = { flex: 1 };

/**
 * `feedTexts` is applied after `texts` and replaces its gap and padding; it also adds the bottom
 * padding that the frame makes necessary. The disc needs both centring rules, as its icon is
 * smaller than the circle.
 */
const sheets = themedSheets((colors) => ({
  card: { backgroundColor: colors.bg },
  framed: {
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.halfGrey,
    overflow: 'hidden',
  },
  inset: { paddingHorizontal: T.SPACING_TINY },
  disc: {
    ...circle(scaledSize(40)),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.whitePure,
  },
  texts: {
    flex: 1,
    justifyContent: 'space-between',
    gap: T.SPACING_MINIMUM,
    paddingTop: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_TINY,
  },
  feedTexts: {
    gap: T.SPACING_TINY,
    paddingTop: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_MID,
    paddingBottom: T.SPACING_XSMALL,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  title: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
}));

/** A free course as a tall card with a large image. */
export const GoalCourseCard = withItemActions('course', withKvTheme(GoalCourseCardView));
