/*
 * Draws a large course card in two variants, chosen by isCourseForYou. An enrolled course gets its
 * progress and a line on the next lesson; a recommendation gets its start date and lesson count
 * instead. The card is memoised and takes its texts from the helpers in courseTexts, while
 * NextLesson and StartAndLessons draw the line that differs. The remaining props are gathered in
 * card and go to CardLink, which also receives the press handler.
 */
import type { SyllabusCourse } from '@kovani/app/store/slices/syllabus';
import { CardLink } from '@kovani/app/ui-components/composite/cardParts/CardLink';
import { CoursePicture } from '@kovani/app/ui-components/composite/cardParts/CoursePicture';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CourseTag } from '@kovani/app/ui-components/labels/CourseTag';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import {
  type EventProps,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressBar } from '@kovani/app/ui-components/status/ProgressBar';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { memo } from 'react';
import { courseProgress, educatorName, lessonCount, nextLessonLine, startLine } from './courseTexts';

interface Props extends EventProps {
  readonly data: SyllabusCourse;
  /**
   * Decides on the lock over the picture and, for a recommendation, on the order of start date and
   * lesson count. The card can be pressed either way.
   */
  readonly isSubscribed: boolean;
  /** A recommendation rather than an enrolled course. */
  readonly isCourseForYou?: boolean;
  readonly onPress: (uid: string) => void;
}

/** A full-width course card with a large thumbnail. */
export const CourseProgressCard = memo(function CourseProgressCard({
  data,
  isSubscribed,
  isCourseForYou,
  onPress,
  ...card
}: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Undefined hides both the progress text and the bar. That is so for a recommendation, and for a
  // course where courseProgress gives no result.
  const progress = isCourseForYou ? undefined : courseProgress(data);
  return (
    <CardLink card={card} onPress={() => onPress(data.uid)} style={styles.card}>
      <KvView style={styles.picture}>
        <CoursePicture uri={data.cover_photo} sizeType="fill" borderRadius={T.BORDER_RADIUS_HUGE} />
        {data.language_display !== '' && (
          <CourseTag disableDarkMode text={data.language_display.toUpperCase()} style={styles.language} />
        )}
        {!isSubscribed && (
          <KvView style={styles.lock}>
            <Icon kvIcon name="lock" size="mid" color={T.COLOR_HEADING} accessibilityLabel="Locked" />
          </KvView>
        )}
      </KvView>
      {progress && (
        <>
          <P bold color="primary" text={progress.text} />
          <ProgressBar
            strokeWidth={5}
            fillPercentage={progress.percent}
            backgroundColor={theme.colors.halfGrey}
          />
        </>
      )}
      <H2 text={data.name} numberOfLines={1} ellipsizeMode="tail" />
      {isCourseForYou ? (
        <StartAndLessons course={data} isSubscribed={isSubscribed} />
      ) : (
        <NextLesson course={data} />
      )}
      <Span color="primary" text={educatorName(data)} numberOfLines={1} ellipsizeMode="tail" />
    </CardLink>
  );
});

/**
 * A component of its own because it calls a hook: inside the card's condition, useTimed would
 * break React's rule that hooks run in the same order on each render.
 */
const NextLesson = ({ course }: { readonly course: SyllabusCourse }) => (
  <Span text={useTimed(() => nextLessonLine(course))} />
);

/** For non-subscribers, a future start date comes first. */
function StartAndLessons({ course, isSubscribed }: { course: SyllabusCourse; isSubscribed: boolean }) {
  const styles = sheets(useKvTheme());
  // Either text can be empty, and the separator needs both, so a lone text has no dangling dot.
  const start = startLine(course.starts_at);
  const lessons = lessonCount(course);
  // For a non-subscriber and a course that starts tomorrow the line reads start date, dot,
  // lessons, with the date bold and orange. A subscriber sees lessons, dot, start date in plain
  // style for the same course.
  const isUrgent = !isSubscribed && !DateTimeUtils.checkPastTime(course.starts_at);
  return (
    <KvView style={styles.facts}>
      {isUrgent ? <Span bold text={start} style={styles.urgent} /> : <Span text={lessons} />}
      {start !== '' && lessons !== '' && <Span text="  •  " />}
      <Span text={isUrgent ? lessons : start} />
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  card: { gap: T.SPACING_MINIMUM },
  picture: { width: '100%', aspectRatio: 16 / 9, marginBottom: T.SPACING_MINIMUM },
  language: {
    position: 'absolute',
    bottom: T.SPACING_TINY,
    left: T.SPACING_TINY,
    backgroundColor: T.COLOR_WHITE,
  },
  lock: {
    position: 'absolute',
    top: T.SPACING_TINY,
    right: T.SPACING_TINY,
    padding: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: T.COLOR_WHITE,
  },
  facts: { flexDirection: 'row', alignItems: 'center' },
  urgent: { color: colors.orangeVariant },
}));
