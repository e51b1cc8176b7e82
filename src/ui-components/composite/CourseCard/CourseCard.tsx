/*
 * Renders a course as a tappable card, or hands it to a programme card when `programmeToRender`
 * finds a programme. `CourseCard` makes that choice first; all other courses go to the wrapped
 * class, which draws the optional large thumbnail, the breadcrumb, the text column beside a side
 * column, and an optional bottom row. The class declares no state: its render methods read the
 * props anew, and the rules in `courseCardParts` pick the metadata line and the progress bar. Taps
 * go back to the parent through the handlers in the props.
 */
import type Course from '@kovani/app/models/course/Course';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import type { StyleProp, ViewStyle } from 'react-native';
import { Button } from '../../controls/Button';
import type { MenuChoice } from '../../controls/OverflowMenu';
import {
  type EventProps,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { WebAnchor } from '../../primitives/WebAnchor';
import { ProgressBar } from '../../status/ProgressBar';
import { CardLink } from '../cardParts/CardLink';
import { CardTitle } from '../cardParts/CardTitle';
import { DownloadButton, SaveButton } from '../cardParts/CourseButtons';
import { CourseFacts } from '../cardParts/CourseFacts';
import { type CardMenuHandlers, handleMenuChoice, offeredChoices } from '../cardParts/cardMenu';
import { downloadButton, downloadStatus } from '../cardParts/downloads';
import { IconText } from '../cardParts/IconText';
import { MenuBreadcrumb } from '../cardParts/MenuBreadcrumb';
import { ContentCard } from '../cards/ContentCard';
import { withItemActions } from '../cards/withItemActions';
import { ZelraCourseRowCard } from '../cards/ZelraCourseRowCard';
import { EducatorName } from '../EducatorName';
import { Ratings } from '../Ratings';
import { BigThumbnail } from './BigThumbnail';
import { type CourseCardLayout, hasProgressBar, metadataOf, programmeToRender } from './courseCardParts';
import { SmallThumbnail } from './SmallThumbnail';

type CourseHandler = (course: Course) => void;
type SaveHandler = (course: Course, storyType: typeof T.STORY_TYPE_COURSE) => void;

interface Props extends CourseCardLayout, CardMenuHandlers<Course>, EventProps {
  /**
   * Not called while `distKey` is set; `gotoCourse` takes its place.
   */
  readonly onPress?: CourseHandler;
  /** Shows the large thumbnail above the text. */
  readonly showThumbnail?: boolean;
  readonly thumbnailStyle?: StyleProp<ViewStyle>;
  /** The lesson that plays inline; taps outside the player then call `gotoCourse`. */
  readonly distKey?: string | null;
  readonly distUid?: string | false;
  readonly play?: boolean;
  readonly gotoCourse?: CourseHandler;
  /** Replaces the small thumbnail with a save button. */
  readonly onSavePress?: SaveHandler;
  /**
   * Affects only the educator line under the title. The bottom row that `showTopologySaveButton`
   * adds shows the educator regardless.
   */
  readonly hideEducator?: boolean;
  /** Adds a bottom row with the educator and, in the new layout, download and save. */
  readonly showTopologySaveButton?: boolean;
  /**
   * Called by the save button in the bottom row, and also by the one in the side column when
   * `onSavePress` is undefined.
   */
  readonly onBookmarkPress?: SaveHandler;
  /**
   * Allows the download button in the bottom row and drops the save count there. The button also
   * needs `isNewCourseCard`, `onDownloadPress` and a platform other than web.
   */
  readonly isDownloadCourseCard?: boolean;
  readonly onDownloadPress?: CourseHandler;
  readonly showMenu?: boolean;
  /** Menu item labels, from `THEME_CONSTANTS`. */
  readonly options?: readonly string[];
  /**
   * On a standard card this styles the padded text container, not the whole card. On a programme
   * card it is passed to the card itself.
   */
  readonly style?: StyleProp<ViewStyle>;
}

class CourseCardView extends ContentCard<Props & ThemedProps> {
  /**
   * The handlers are arrow fields, so they keep `this` when passed on as bare functions. If
   * `distKey` is set but `gotoCourse` isn't, a tap does nothing; it doesn't fall back to
   * `onPress`.
   */
  private readonly press = () => {
    const { course, distKey, gotoCourse, onPress } = this.props;
    (distKey ? gotoCourse : onPress)?.(course);
  };

  private readonly save = () => {
    const { course, onBookmarkPress, onSavePress = onBookmarkPress } = this.props;
    onSavePress?.(course, T.STORY_TYPE_COURSE);
  };

  /**
   * Unlike `save`, this ignores `onSavePress`, so the bottom row can report to a different handler
   * from the side column when the parent passes both.
   */
  private readonly bookmark = () => this.props.onBookmarkPress?.(this.props.course, T.STORY_TYPE_COURSE);
  private readonly download = () => this.props.onDownloadPress?.(this.props.course);

  private readonly choose = (choice: MenuChoice) => handleMenuChoice(this.props, choice, this.props.course);

  override render() {
    // With a `distKey`, `CardLink` gets no card data and the tap is left to `press`, which then
    // calls `gotoCourse`. The educator appears in one place only: under the title, or in the
    // bottom row when that is shown.
    const { theme, course, showThumbnail, showTopologySaveButton, distKey } = this.props;
    const styles = sheets(theme);
    return (
      <CardLink card={distKey ? undefined : this.props} onPress={this.press} style={styles.card}>
        {showThumbnail && (
          <BigThumbnail
            course={course}
            distKey={distKey}
            distUid={this.props.distUid}
            play={this.props.play}
            style={this.props.thumbnailStyle}
          />
        )}
        <KvView style={[styles.container, showTopologySaveButton && styles.aboveButtons, this.props.style]}>
          {this.renderBreadcrumb()}
          <KvView style={styles.columns}>
            <KvView style={styles.texts}>
              {this.renderTitle()}
              {this.renderMetadata()}
              {!showTopologySaveButton && this.renderEducator()}
            </KvView>
            {this.renderSide()}
          </KvView>
        </KvView>
        {showTopologySaveButton && this.renderButtons()}
      </CardLink>
    );
  }

  /**
   * The place falls back to 'COURSE' for an empty topology name as well as a missing one, because
   * `||` rather than `??` tests it.
   */
  private renderBreadcrumb() {
    const { course, isNewCourseCard, showMenu, options } = this.props;
    return (
      <MenuBreadcrumb
        language={course.language}
        place={course.conceptTopology?.name || 'COURSE'}
        isLarge={!isNewCourseCard}
        showMenu={showMenu}
        options={offeredChoices(this.props, options)}
        onChoose={this.choose}
        style={BREADCRUMB}
      />
    );
  }

  private renderTitle() {
    const { theme, course, isNewCourseCard } = this.props;
    return (
      <WebAnchor href={course.relativeLink}>
        <CardTitle text={course.name} style={isNewCourseCard && sheets(theme).strong} />
      </WebAnchor>
    );
  }

  /**
   * The cases cover each value `metadataOf` can return, so there is no default. A value added
   * there needs a case here, or the method returns undefined for it.
   */
  private renderMetadata() {
    const { course } = this.props;
    switch (metadataOf(this.props)) {
      case 'lessons':
        return this.renderLessons();
      case 'facts':
        return <CourseFacts course={course} />;
      case 'ratings':
        return this.renderRatings();
      case 'none':
        return null;
    }
  }

  private renderRatings() {
    const { avgRating, totalRatings } = this.props.course;
    // Only a missing average hides the line; an average of 0 is still drawn. The count has its own
    // check, since without `totalRatings` the label would read "(undefined ratings)".
    if (avgRating === undefined) return null;
    return (
      <Ratings
        rating={avgRating}
        numberOfRating={`(${totalRatings} ratings)`}
        showRatingsCount={totalRatings !== undefined}
      />
    );
  }

  /**
   * A count of 0 still shows as "0 lessons", because the test is for undefined rather than for a
   * falsy value. The row wraps, so a download status that doesn't fit moves below the count.
   */
  private renderLessons() {
    const { course } = this.props;
    const status = downloadStatus(course);
    return (
      <KvView style={LESSONS}>
        {course.itemCount !== undefined && (
          <IconText glyph="play-circle" text={`${course.itemCount} lessons`} />
        )}
        {status && <IconText {...status} />}
      </KvView>
    );
  }

  private renderEducator() {
    const { course, hideEducator } = this.props;
    return !hideEducator && <EducatorName educator={course.user} bold={false} style={LOWER} />;
  }

  /**
   * Builds the column to the right of the texts: a save button or the small thumbnail, never both,
   * with the progress bar below. For example, a new card at 40 percent without a save button gets
   * the thumbnail and a thin bar.
   */
  private renderSide() {
    const { theme, course, isNewCourseCard = false, hideSmallThumbnail } = this.props;
    const { onBookmarkPress, onSavePress = onBookmarkPress } = this.props;
    // The flag alone isn't enough: without a handler the button is left out, and the thumbnail
    // takes its place unless it is hidden.
    const showSaveButton = this.props.showSaveButton && onSavePress;
    const hasBar = hasProgressBar(this.props);
    // Returning null matters for the layout. An empty view would still count as a flex child, and
    // the gap in `columns` would take width from the title.
    if (!showSaveButton && hideSmallThumbnail && !hasBar) return null;
    return (
      <KvView style={sheets(theme).side}>
        {showSaveButton ? (
          <Button
            bookmark
            type="hollow"
            size="wrapText"
            label={course.isSaved ? 'Saved' : 'Save'}
            active={!course.isSaved}
            onPress={this.save}
          />
        ) : (
          !hideSmallThumbnail && <SmallThumbnail course={course} showStatus={isNewCourseCard} />
        )}
        {hasBar && (
          <ProgressBar
            fillPercentage={course.progress.percentage}
            strokeWidth={isNewCourseCard ? T.SPACING_MINIMUM : T.SPACING_DWARF}
          />
        )}
      </KvView>
    );
  }

  /**
   * Adds the row under the padded container. The educator fills the free width and so pushes the
   * buttons to the right edge. An old-layout card gets the educator alone, since both buttons
   * require `isNewCourseCard`.
   */
  private renderButtons() {
    const { theme, course, isNewCourseCard, isDownloadCourseCard, onBookmarkPress, onDownloadPress } =
      this.props;
    const styles = sheets(theme);
    // On iOS and on download cards the save button gets no count, though it still shows whether
    // the course is saved.
    const saveCount = isDownloadCourseCard || deviceUtils.isIOS() ? undefined : course.saveCount;
    return (
      <KvView style={styles.buttons}>
        <EducatorName educator={course.user} bold={false} style={FILL_PARENT} />
        {isNewCourseCard && isDownloadCourseCard && onDownloadPress && !deviceUtils.isWeb() && (
          <DownloadButton {...downloadButton(course)} onPress={this.download} />
        )}
        {isNewCourseCard && onBookmarkPress && (
          <SaveButton isSaved={course.isSaved} saveCount={saveCount} onPress={this.bookmark} />
        )}
      </KvView>
    );
  }
}

const FILL_PARENT = { flex: 1 };
const BREADCRUMB = { paddingTop: T.SPACING_SMALL, paddingBottom: T.SPACING_TINY };
const LOWER = { marginTop: T.SPACING_MINIMUM };
const LESSONS = { flexDirection: 'row', flexWrap: 'wrap', columnGap: T.SPACING_TINY } as const;

/**
 * `container` has no top padding because the breadcrumb brings its own. `aboveButtons` removes the
 * bottom padding too, since the button row has vertical padding; it must come after `container` in
 * the style array to override it.
 */
const sheets = themedSheets((colors) => ({
  card: { backgroundColor: colors.bg },
  container: { padding: T.SPACING_SMALL, paddingTop: 0 },
  aboveButtons: { paddingBottom: 0 },
  columns: { flexDirection: 'row', gap: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  strong: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  side: { gap: T.SPACING_MINIMUM },
  buttons: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
}));

/**
 * Built once, when the module loads, so it has to stand below the class. Creating it inside
 * `CourseCard` would give React a new component type on each render and remount the card.
 */
const ThemedCourseCard = withItemActions('course', withKvTheme(CourseCardView));

/** A free course as a list row or, with the large thumbnail, as a post. */
export function CourseCard(props: Props) {
  const { course, onPress, style } = props;
  const programme = programmeToRender(props);
  // Falls through to the standard card for a free course, for a subscription course with
  // `isNewZelraCard`, and for one whose `programme` is missing.
  if (!programme) return <ThemedCourseCard {...props} />;
  // The parent still receives the original course on tap, not the programme that is drawn. The
  // menu, save, download and thumbnail props aren't passed on, so they have no effect here.
  return (
    <ZelraCourseRowCard
      showZelraTag
      course={programme}
      onPress={() => onPress?.(course)}
      style={[IN_LINE_WITH_COURSES, style]}
    />
  );
}

/**
 * Matches the side padding of the standard card's container, so both kinds line up in one list.
 * The caller's `style` follows it in the array and can override it.
 */
const IN_LINE_WITH_COURSES = { paddingHorizontal: T.SPACING_SMALL };
