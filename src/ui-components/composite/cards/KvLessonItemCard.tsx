/*
 * Draws a lesson as a card that opens it on a tap, in one of two layouts chosen by
 * `isNewLessonCard`. The older layout puts the educator under the title; the new one adds a
 * duration tag to the picture and moves the educator into a row with the buttons. Around the
 * class, `withKvTheme` supplies the theme, and `withItemActions` fills in missing save and
 * download callbacks and passes the lesson through `useDownloaded`. The class keeps no state:
 * rendering and taps both work from the current props.
 */
import type Lesson from '@kovani/app/models/course/Lesson';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { readText } from '@kovani/platform/read';
import type { StyleProp, ViewStyle } from 'react-native';
import type { MenuChoice } from '../../controls/OverflowMenu';
import { Icon } from '../../icons/Icon';
import {
  type EventProps,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { H3 } from '../../primitives/texts';
import { WebAnchor } from '../../primitives/WebAnchor';
import { CardLink } from '../cardParts/CardLink';
import { CardTitle } from '../cardParts/CardTitle';
import { DownloadButton, SaveButton } from '../cardParts/CourseButtons';
import { CoursePicture } from '../cardParts/CoursePicture';
import { type CardMenuHandlers, handleMenuChoice, offeredChoices } from '../cardParts/cardMenu';
import { lessonDownloadButton, lessonDownloadStatus } from '../cardParts/downloads';
import { IconText } from '../cardParts/IconText';
import { MenuBreadcrumb } from '../cardParts/MenuBreadcrumb';
import { DurationTag } from '../cardParts/PictureTags';
import { EducatorName } from '../EducatorName';
import { FeedItemViewsAndTime } from '../FeedItemViewsAndTime';
import { ContentCard } from './ContentCard';
import { withItemActions } from './withItemActions';

interface Props extends CardMenuHandlers<Lesson>, EventProps {
  readonly lesson: Lesson;
  /** Shows the duration on the thumbnail and adds a row for the educator and the buttons. */
  readonly isNewLessonCard?: boolean;
  /** Shows the download status instead of the view count. */
  readonly isMyLibraryLessonCard?: boolean;
  /** The download and save buttons exist only in the new layout. */
  readonly showDownload?: boolean;
  /**
   * Counts as true when left out, but the button also needs an `onBookmarkPress`.
   */
  readonly showBookmark?: boolean;
  readonly showMenu?: boolean;
  /** Menu item labels, from `THEME_CONSTANTS`. */
  readonly options?: readonly string[];
  /** Shows the date the lesson was watched above the card. */
  readonly shouldRenderDate?: boolean;
  readonly onPress?: (lesson: Lesson) => void;
  /** Called only when a download can begin. */
  readonly onDownloadPress?: (lesson: Lesson) => void;
  /**
   * The second argument is the same for each lesson, so one callback can serve cards of several
   * kinds.
   */
  readonly onBookmarkPress?: (lesson: Lesson, storyType: typeof T.STORY_TYPE_LESSON) => void;
  readonly style?: StyleProp<ViewStyle>;
}

class KvLessonItemCardView extends ContentCard<Props & ThemedProps> {
  /**
   * `override` ties this name to a method of `ContentCard`, so the two can only be renamed
   * together.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = {
      key: 'kv_lesson_item_card',
      'Component Name': 'KvLessonItemCard',
      'Action Name': 'Lesson Click',
    };
  }

  /**
   * The handlers are fields, so they keep their identity and `this` across renders. They read the
   * props at the moment of the tap and so pass on the latest lesson; without a callback a tap does
   * nothing.
   */
  private readonly open = () => this.props.onPress?.(this.props.lesson);
  private readonly download = () => this.props.onDownloadPress?.(this.props.lesson);
  private readonly bookmark = () => this.props.onBookmarkPress?.(this.props.lesson, T.STORY_TYPE_LESSON);
  /**
   * Hands over all the props because the callbacks of the menu (`CardMenuHandlers`) are among
   * them.
   */
  private readonly choose = (choice: MenuChoice) => handleMenuChoice(this.props, choice, this.props.lesson);

  /**
   * The date row lies inside the link but outside the padded card: a tap on it opens the lesson
   * too, while `style` from the caller affects only the card below it.
   */
  override render() {
    const { theme, lesson, isNewLessonCard, shouldRenderDate, style } = this.props;
    const styles = sheets(theme);
    return (
      <CardLink card={this.props} onPress={this.open}>
        {shouldRenderDate && lesson.watchedAtEpoch && (
          <KvView style={styles.date}>
            <Icon kvIcon name="calendar" size="mid_save" color="heading" />
            <H3 text={DateTimeUtils.getDatefromEpoch(lesson.watchedAtEpoch)} />
          </KvView>
        )}
        <KvView style={[styles.card, style]}>
          {this.renderBreadcrumb()}
          <KvView style={styles.columns}>
            <KvView style={styles.texts}>
              <WebAnchor href={lesson.relativeLink}>
                <CardTitle text={lesson.title} style={isNewLessonCard && styles.strong} />
              </WebAnchor>
              {this.renderFacts()}
              {!isNewLessonCard && <EducatorName educator={lesson.user} bold={false} style={LOWER} />}
            </KvView>
            {this.renderPicture()}
          </KvView>
          {isNewLessonCard && this.renderButtons()}
        </KvView>
      </CardLink>
    );
  }

  /**
   * A lesson without a collection gets an empty place instead of failing on `toUpperCase`. The
   * choices pass through `offeredChoices` together with the props, so the menu depends on the
   * callbacks as well as on `options`.
   */
  private renderBreadcrumb() {
    const { lesson, isNewLessonCard, showMenu, options } = this.props;
    return (
      <MenuBreadcrumb
        language={readText(lesson.language)}
        place={(lesson.collection?.name ?? '').toUpperCase()}
        isLarge={!isNewLessonCard}
        showMenu={showMenu}
        options={offeredChoices(this.props, options)}
        onChoose={this.choose}
      />
    );
  }

  /**
   * The order of the cases matters: the library flag wins over the layout flag. With both set and
   * 12 plays, the card shows the download status and not "12 views". If there is no status, the
   * line stays empty and doesn't fall back to the views.
   */
  private renderFacts() {
    const { lesson, isNewLessonCard, isMyLibraryLessonCard } = this.props;
    if (isMyLibraryLessonCard) {
      const status = lessonDownloadStatus(lesson.downloadState);
      return status && <IconText {...status} />;
    }
    if (!isNewLessonCard) return <FeedItemViewsAndTime lesson={lesson} />;
    // Compared with `undefined` and not tested for truth, so 0 plays still gets a line and only a
    // missing count leaves it out.
    const { plays } = lesson;
    return (
      plays !== undefined && <IconText glyph="play-circle" text={formatUtils.pluralize(plays, 'view')} />
    );
  }

  private renderPicture() {
    const { lesson, isNewLessonCard } = this.props;
    if (!isNewLessonCard) return <CoursePicture uri={lesson.thumbnail} />;
    return (
      <KvView style={PICTURE}>
        <CoursePicture listExp uri={lesson.thumbnail} borderRadius={T.BORDER_RADIUS_THUMBNAIL} />
        <DurationTag seconds={lesson.duration} radius={T.BORDER_RADIUS_THUMBNAIL} />
      </KvView>
    );
  }

  /**
   * Each button needs both its flag and its callback. The callbacks usually come from
   * `ItemActionsContext` through `withItemActions`, so a card without a provider or callbacks of
   * its own has no buttons. `onPress` follows the spread of `lessonDownloadButton` and would win
   * over one in it.
   */
  private renderButtons() {
    // The defaults replace only `undefined`: an explicit `showDownload` of `false` hides the
    // button on Android, and `true` shows it elsewhere.
    const { theme, lesson, showDownload = deviceUtils.isAndroid(), showBookmark = true } = this.props;
    const { onDownloadPress, onBookmarkPress } = this.props;
    return (
      <KvView style={sheets(theme).buttons}>
        <EducatorName educator={lesson.user} bold={false} style={FILLING} />
        {showDownload && onDownloadPress && (
          <DownloadButton {...lessonDownloadButton(lesson.downloadState)} onPress={this.download} />
        )}
        {showBookmark && onBookmarkPress && <SaveButton isSaved={lesson.isSaved} onPress={this.bookmark} />}
      </KvView>
    );
  }
}

/**
 * Takes the free width of the row, which pushes the buttons to its end.
 */
const FILLING = { flex: 1 };
const LOWER = { marginTop: T.SPACING_MINIMUM };
/**
 * Stops the row from stretching the wrapper to the height of the texts, so it stays as tall as the
 * picture that the duration tag belongs to.
 */
const PICTURE = { alignSelf: 'flex-start' } as const;

/**
 * Holds the styles that go through the theme; the constants above need no colours and keep one
 * identity.
 */
const sheets = themedSheets((colors) => ({
  date: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingTop: T.SPACING_SMALL,
    backgroundColor: colors.bg,
  },
  card: { padding: T.SPACING_SMALL, backgroundColor: colors.bg, gap: T.SPACING_TINY },
  columns: { flexDirection: 'row', gap: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  strong: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  buttons: { flexDirection: 'row', alignItems: 'center', paddingTop: T.SPACING_MINIMUM },
}));

/** List row for a lesson of a free course. */
export const KvLessonItemCard = withItemActions('lesson', withKvTheme(KvLessonItemCardView));
