/*
 * Renders a pressable card for one class: its picture with a live overlay, and beside it the time,
 * title, description and educator. The texts come from `liveClassTexts`, chosen by the props and
 * the state of the class. Besides drawing, the view watches its updates and tracks the moment when
 * the class becomes watched. The export wraps it in the theme first and in `withTimed` outside
 * that.
 */
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import {
  KvStyleSheet,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { Span } from '../../primitives/texts';
import { CardTitle } from '../cardParts/CardTitle';
import { CoursePicture } from '../cardParts/CoursePicture';
import { LiveTag } from '../cardParts/PictureTags';
import { ContentCard } from '../cards/ContentCard';
import { withTimed } from '../cards/withTimed';
import { EducatorName } from '../EducatorName';
import { kindText, placeText, timeText } from './liveClassTexts';

interface Props extends ThemedProps {
  readonly liveClass: ProgrammeItem;
  readonly onPress?: (liveClass: ProgrammeItem) => void;
  readonly showClassScheduleTime?: boolean;
  readonly hideEducator?: boolean;
  /** For lists that mix the classes of several courses. */
  readonly showCourse?: boolean;
}

class LiveClassCardView extends ContentCard<Props> {
  /**
   * Tracks just the change from unwatched to watched: false to true sends an event, while true to
   * true, true to false and a first render as watched send none. The comparison needs a new
   * `liveClass` object, since one changed in place would show the same value on both sides.
   */
  override componentDidUpdate({ liveClass: previous }: Readonly<Props>) {
    const { hasWatched } = this.props.liveClass;
    if (!hasWatched || previous.hasWatched) return;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.LESSON_WATCH_STATUS_CHANGE, {
      meta: { hasWatched },
    });
  }

  /**
   * Reads the props at press time, so the caller receives the class now shown.
   */
  private readonly open = () => this.props.onPress?.(this.props.liveClass);

  override render() {
    const { theme, liveClass, showClassScheduleTime = true, hideEducator, showCourse } = this.props;
    // The two flags are not treated as exclusive: the overlay needs `isLive` without `isUpcoming`,
    // whereas either one colours the time.
    const { isLive, isUpcoming } = liveClass;
    const styles = sheets(theme);
    return (
      <KvTouchable accessibilityRole="link" onPress={this.open} style={styles.row}>
        <KvView style={styles.picture}>
          <CoursePicture uri={liveClass.thumbnail} />
          {isLive && !isUpcoming && (
            <KvView style={[KvStyleSheet.absoluteFill, styles.live]}>
              <LiveTag look="smallPill" />
            </KvView>
          )}
        </KvView>
        <KvView style={styles.texts}>
          {showClassScheduleTime && (
            <Span bold text={timeText(liveClass)} style={(isLive || isUpcoming) && styles.soon} />
          )}
          <CardTitle text={liveClass.title} style={styles.title} />
          <Span text={showCourse ? placeText(liveClass) : kindText(liveClass)} numberOfLines={1} />
          {!hideEducator && <EducatorName educator={authorOf(liveClass)} showAvatar={false} bold={false} />}
        </KvView>
      </KvTouchable>
    );
  }
}

/**
 * Passes on the name alone, so `EducatorName` receives no other author data.
 */
const authorOf = ({ author }: ProgrammeItem) => ({ name: author.name });

const sheets = themedSheets((colors) => ({
  row: { flexDirection: 'row', gap: T.SPACING_SMALL, padding: T.SPACING_SMALL, backgroundColor: colors.bg },
  picture: {
    width: T.THUMBNAIL_WIDTH,
    height: T.THUMBNAIL_HEIGHT,
    borderRadius: T.BORDER_RADIUS,
    overflow: 'hidden',
  },
  live: {
    alignItems: 'flex-start',
    justifyContent: 'flex-end',
    padding: T.SPACING_MINIMUM,
    backgroundColor: T.COLOR_BLACK_OPAQUE_QUARTER,
  },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  soon: { color: colors.blue },
  title: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
}));

/**
 * The function condenses both flags into a string that compares by value, such as "true false" for
 * a class that is live and no longer upcoming.
 */
export const LiveClassCard = withTimed(
  'liveClass',
  ({ isLive, isUpcoming }) => `${isLive} ${isUpcoming}`,
  withKvTheme(LiveClassCardView),
);
