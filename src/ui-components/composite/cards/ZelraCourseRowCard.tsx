/*
 * Draws a programme as a list row: a picture with an optional offer strip, and beside it the goal,
 * title, status and educator. Enrolment decides much of the content, since it removes the offer,
 * the goal's name and the notification button and selects other status texts. `rowStatus` stands
 * outside the class because it has two users: the row displays its result, and `withTimed` watches
 * its text to re-render the row when time changes it. `withMarked` is the outermost wrapper, so
 * both work on the same updated record.
 */
import { isRunning } from '@kovani/app/models/course/classStates';
import type Programme from '@kovani/app/models/course/Programme';
import { sessionStartTime } from '@kovani/app/models/course/ProgrammeSession';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { Button } from '../../controls/Button';
import { Icon } from '../../icons/Icon';
import { StatusTag } from '../../labels/StatusTag';
import {
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { Span } from '../../primitives/texts';
import { CardLink } from '../cardParts/CardLink';
import { CardTitle } from '../cardParts/CardTitle';
import { CoursePicture } from '../cardParts/CoursePicture';
import { EducatorName } from '../EducatorName';
import { ContentCard } from './ContentCard';
import { withMarked } from './withMarked';
import { withTimed } from './withTimed';

interface Props extends ThemedProps {
  readonly course: Programme;
  readonly onPress?: (course: Programme) => void;
  /**
   * Has no effect together with `showGist`, which drops the whole line that holds the tag.
   */
  readonly showZelraTag?: boolean;
  /** Hides the goal and educator. */
  readonly showGist?: boolean;
  /** Offers a notification for when the course opens. */
  readonly showNotifyMe?: boolean;
  readonly notifyMeText?: string;
  /**
   * Receives only the course's `uid`, unlike `onPress`, which gets the whole record.
   */
  readonly onNotifyPress?: (uid: string) => void;
  readonly style?: StyleProp<ViewStyle>;
}

class ZelraCourseRowCardView extends ContentCard<Props> {
  private readonly open = () => this.props.onPress?.(this.props.course);
  private readonly notify = () => this.props.onNotifyPress?.(this.props.course.uid);

  /**
   * The caller's `style` comes after the row's own, so its values win.
   */
  override render() {
    const { theme, course, showGist, style } = this.props;
    const styles = sheets(theme);
    return (
      <CardLink onPress={this.open} style={[styles.row, style]}>
        <KvView style={TOP}>
          <CoursePicture uri={course.thumbnail} style={PICTURE} />
          {this.renderOffer()}
        </KvView>
        <KvView style={styles.texts}>
          {!showGist && this.renderGoal()}
          <CardTitle text={course.title} style={TITLE} />
          <KvView style={styles.statusRow}>
            {this.renderStatus()}
            {this.renderNotifyMe()}
          </KvView>
          {!showGist && <EducatorName educator={course.user} showAvatar={false} bold={false} />}
        </KvView>
      </CardLink>
    );
  }

  /**
   * An offer has two texts: `label` appears here on the picture, `message` in the status line
   * through `rowStatus`. The clock depends on the label's wording: "2 days left" gets one, "20%
   * off" doesn't. The test is case-sensitive, so rewording or translating labels affects it.
   */
  private renderOffer() {
    const { theme, course } = this.props;
    if (!course.tag || course.isEnrolled) return null;
    const { text, color } = course.tag.label;
    const styles = sheets(theme);
    return (
      <KvView style={[styles.offer, { backgroundColor: color }]}>
        {text.includes('left') && <Icon kvIcon name="time" size="tiny" color="white_pure" />}
        <KvText numberOfLines={1} style={styles.offerText}>
          {text}
        </KvText>
      </KvView>
    );
  }

  /**
   * The tag and the goal's name are independent of each other: an enrolled learner sees the tag
   * alone.
   */
  private renderGoal() {
    const { theme, course, showZelraTag } = this.props;
    return (
      <KvView style={sheets(theme).goal}>
        {showZelraTag && <StatusTag text="Zelra" type="hollow" size="small" />}
        {!course.isEnrolled && (
          <Span text={course.goal.name} numberOfLines={1} ellipsizeMode="tail" style={SHRINKING} />
        )}
      </KvView>
    );
  }

  /**
   * Only an offer's message can bring a colour; the other texts keep the default one of `Span`.
   */
  private renderStatus() {
    const { course } = this.props;
    const { text, color } = rowStatus(course);
    return <Span text={text} style={[SHRINKING, color ? { color } : undefined]} />;
  }

  /**
   * Offered only before the opening time and only to learners who haven't enrolled; at exactly
   * zero time left the button is already gone.
   */
  private renderNotifyMe() {
    const { course, showNotifyMe, notifyMeText } = this.props;
    if (!showNotifyMe || course.isEnrolled || DateTimeUtils.getTimeLeft(course.opensAt) <= 0) return null;
    return <Button type="hollow" size="small" active={false} label={notifyMeText} onPress={this.notify} />;
  }
}

/** An offer's message, or what the learner can do next. */
function rowStatus(course: Programme): { readonly text: string; readonly color?: string } {
  // The first matching case wins, so the order is the priority. For an enrolled learner, a class
  // on 14 Mar at 9:25 am gives "Next class on 14 Mar, 9:25 am", and "Live now" once `isLiveNow` is
  // set or `isRunning` accepts that start. `withTimed` compares only the text, so a change in
  // colour alone causes no re-render.
  const { isEnrolled, applicationClosesAt, tag } = course;
  const nextStart = sessionStartTime(course.nextClassObject);
  const nextClassAt = DateTimeUtils.formatDateTimeString(nextStart);
  // A tag with an empty message falls through to the cases below.
  if (!isEnrolled && tag?.message.text) return tag.message;
  if (isEnrolled && (course.isLiveNow || isRunning(nextStart))) return { text: 'Live now' };
  if (isEnrolled && nextClassAt) {
    return { text: `Next ${course.isTestSeries ? 'test' : 'class'} on ${nextClassAt}` };
  }
  // Comes after the next class, so a course that still has one to show isn't called completed.
  if (isEnrolled && course.hasCourseEnded) return { text: 'Completed' };
  // An empty `applicationClosesAt` is returned as it is, which leaves the line blank instead of
  // ending in a bare "Apply by".
  if (course.isOpen) return { text: applicationClosesAt && `Apply by ${applicationClosesAt}` };
  return { text: 'Registrations closed' };
}

/**
 * Lets a long text give way to the tag or button beside it.
 */
const SHRINKING = { flexShrink: 1 };
const TITLE = { fontFamily: T.AVERTA_FONT_SEMI_BOLD };
/**
 * Keeps the wrapper as tall as the picture. The offer strip is positioned against the wrapper's
 * bottom edge and would otherwise slip below the picture beside taller texts.
 */
const TOP = { alignSelf: 'flex-start' } as const;
/**
 * 0.5625 is 9/16, so the picture is 16:9: a width of 85 gives a height of about 47.8.
 */
const PICTURE = { width: scaledSize(85), height: 0.5625 * scaledSize(85) };

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    paddingVertical: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_TINY,
    borderBottomWidth: 1,
    borderBottomColor: colors.dividerLight,
    backgroundColor: colors.bg,
  },
  offer: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_MINIMUM,
    paddingHorizontal: T.SPACING_MINIMUM,
    paddingVertical: T.SPACING_DWARF,
    borderBottomLeftRadius: T.BORDER_RADIUS,
    borderBottomRightRadius: T.BORDER_RADIUS,
  },
  offerText: {
    flexShrink: 1,
    color: colors.whitePure,
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    fontSize: T.fontSize10,
  },
  texts: { flex: 1, paddingLeft: T.SPACING_SMALL, gap: T.SPACING_MINIMUM },
  goal: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  statusRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: T.SPACING_TINY,
  },
}));

/** List row for a subscription course. */
export const ZelraCourseRowCard = withMarked(
  'course',
  withTimed('course', (course) => rowStatus(course).text, withKvTheme(ZelraCourseRowCardView)),
);
