/*
 * Draws a list of courses as a card with pictures on top and the language, goal and name below.
 * `picturesOf` decides between a collage of four courses and the list's own thumbnail, and
 * `renderPictures` sizes the tiles by how many it gets back. A pill with the course count lies
 * centred over the pictures. Presses on the card and on the save button go through handlers that
 * hand the list to the caller's callbacks.
 */
import type CourseList from '@kovani/app/models/course/CourseList';
import type { ViewStyle } from 'react-native';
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
import { SaveButton } from '../cardParts/CourseButtons';
import { CoursePicture } from '../cardParts/CoursePicture';
import { countText } from '../cardParts/courseTexts';
import { Centred, CountPill } from '../cardParts/PictureTags';
import { ContentCard } from './ContentCard';
import { withItemActions } from './withItemActions';

interface Props extends ThemedProps, EventProps {
  readonly list: CourseList;
  readonly onPress?: (list: CourseList) => void;
  /**
   * The save button appears only when this is given and `hideBookmark` is not set. The second
   * argument tells a caller with one handler for several kinds of story that this is a list.
   */
  readonly onBookmarkPress?: (list: CourseList, storyType: typeof T.STORY_TYPE_LIST) => void;
  /** Uses the feed layout. */
  readonly isFeedCommentScreenListCard?: boolean;
  /**
   * The frame is drawn unless this is set.
   */
  readonly noBorder?: boolean;
  readonly hideBookmark?: boolean;
  /** `width` sets the card's width. */
  readonly style?: ViewStyle & { readonly width?: number };
}

class FeedListCardView extends ContentCard<Props> {
  private readonly open = () => this.props.onPress?.(this.props.list);
  private readonly bookmark = () => this.props.onBookmarkPress?.(this.props.list, T.STORY_TYPE_LIST);

  override render() {
    const { theme, list, noBorder, hideBookmark, onBookmarkPress, style } = this.props;
    const styles = sheets(theme);
    return (
      <CardLink
        card={this.props}
        onPress={this.open}
        style={[styles.card, !noBorder && styles.framed, style]}
      >
        {this.renderPictures()}
        <KvView style={styles.texts}>
          <Breadcrumb language={list.language} place={list.listGoalName ?? ''} />
          <KvView style={styles.line}>
            <CardTitle text={list.name} style={styles.name} />
            {!hideBookmark && onBookmarkPress && (
              <SaveButton isSaved={list.isSaved} onPress={this.bookmark} />
            )}
          </KvView>
        </KvView>
      </CardLink>
    );
  }

  private renderPictures() {
    const { theme, list, isFeedCommentScreenListCard: isInFeed, style } = this.props;
    const styles = sheets(theme);
    // Holds either one picture or four, never a number in between, so a length above 1 is enough
    // to choose the quarter tiles.
    const pictures = picturesOf(list);
    // The height follows the width at a ratio close to 16:9: a width of 320 gives 179.2. A missing
    // or zero width uses the fixed feed height. A width given as a percentage would not work here,
    // hence the numeric type in the props.
    const height = style?.width ? 0.56 * style.width : T.FEED_THUMBNAIL_HEIGHT;
    return (
      <KvView style={[styles.pictures, { height }]}>
        {pictures.map(({ uid, thumbnail }) => (
          <CoursePicture
            key={uid}
            listExp
            uri={thumbnail}
            borderRadius={0}
            style={pictures.length > 1 ? styles.quarter : styles.whole}
          />
        ))}
        <Centred>
          <CountPill
            icon={LIST_ICON}
            text={countText(list.courseCount, 'Course')}
            color={isInFeed ? T.COLOR_SUCCESS : undefined}
            style={isInFeed && styles.wider}
          />
        </Centred>
      </KvView>
    );
  }
}

/** Thumbnails of the first four courses; with fewer courses, the list's own thumbnail. */
function picturesOf({ uid, thumbnailUrl, courseCount, peekCourses }: CourseList) {
  // Both counts are checked because the peeked courses can be fewer than the total: 12 courses
  // with 3 peeked show the single thumbnail, and 6 peeked are cut to the first four. A missing
  // `courseCount` counts as 0. The single picture borrows the list's uid, as the caller uses it
  // for the React key.
  const isCollage = (courseCount ?? 0) >= 4 && peekCourses.length >= 4;
  return isCollage ? peekCourses.slice(0, 4) : [{ uid, thumbnail: thumbnailUrl }];
}

const LIST_ICON = { name: 'list', kvIcon: true } as const;

/**
 * The quarter tiles are half as wide and half as high as `pictures`, so wrapping gives two rows of
 * two. Their percentage heights need the explicit height set in `renderPictures`. The pictures
 * have square corners themselves; `overflow` on the card clips them to its rounding.
 */
const sheets = themedSheets((colors) => ({
  card: { backgroundColor: colors.bg, borderRadius: T.BORDER_RADIUS, overflow: 'hidden' },
  framed: { borderWidth: T.BORDER_WIDTH, borderColor: colors.halfGrey },
  pictures: { flexDirection: 'row', flexWrap: 'wrap' },
  whole: { width: '100%', height: '100%' },
  quarter: { width: '50%', height: '50%' },
  wider: { paddingHorizontal: T.SPACING_MEDIUM },
  texts: { padding: T.SPACING_XSMALL, gap: T.SPACING_TINY },
  line: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  name: { flex: 1, fontFamily: T.AVERTA_FONT_SEMI_BOLD },
}));

/** Card for a list of courses. */
export const FeedListCard = withItemActions('list', withKvTheme(FeedListCardView));
