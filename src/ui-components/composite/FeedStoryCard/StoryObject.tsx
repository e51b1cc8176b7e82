/*
 * Picks the view for a story's attachment by switching on `content.kind`. Lessons, live classes
 * and quizzes share `StoryObjectCard` and differ in picture, facts and tap action, while lists and
 * polls have views of their own and courses go through `StoryCourse`, which chooses among three
 * cards. Nothing here keeps state: taps leave through `actions`, and a change shows when new props
 * arrive.
 */
import { scaledSize } from '@kovani/platform/scaledSize';
import type FeedStory from '../../../models/FeedStory';
import { VIDEO_TYPE_PLAYER } from '../../../models/Lesson';
import type ProgrammeItem from '../../../models/ProgrammeItem';
import { DateTimeUtils } from '../../../utils/DateTimeUtils';
import { getHoursFromSeconds } from '../../../utils/durations';
import { readRecords, readText } from '../../../utils/read';
import { circle } from '../../circle';
import { Icon } from '../../icons/Icon';
import { type EventProps, KvView, THEME_CONSTANTS as T, useKvTheme } from '../../KvPrimitives';
import { Picture } from '../../pictures/Picture';
import { CourseCard } from '../CourseCard/CourseCard';
import { videoAddress } from '../CourseCard/lessonVideo';
import { CoursePicture } from '../cardParts/CoursePicture';
import { IconText } from '../cardParts/IconText';
import { Centred, CountPill, DurationTag, LiveTag } from '../cardParts/PictureTags';
import { EducatorName } from '../EducatorName';
import { FeedItemViewsAndTime } from '../FeedItemViewsAndTime';
import { FeedListCard } from '../FeedListCard';
import { GoalCourseCard } from '../GoalCourseCard';
import { ZelraProgrammeCardV2 } from '../ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { StoryObjectCard } from './StoryObjectCard';
import { StoryPoll } from './StoryPoll';
import type { StoryActions } from './storyActions';

interface Props {
  readonly story: FeedStory;
  readonly actions: StoryActions;
  readonly events: EventProps;
  readonly showSaveButton: boolean;
}

/** What the author attached; nothing to a plain text. */
export function StoryObject(props: Props) {
  const { story, actions, events, showSaveButton } = props;
  const { content, objectType } = story;
  // Undefined when saving is switched off, so the cards below receive no handler at all. The `in`
  // check narrows the union for the compiler, since polls and texts carry no `object` that could
  // be saved.
  const onSavePress = showSaveButton
    ? () => 'object' in content && actions.onSavePress(content.object, objectType)
    : undefined;
  // Narrows `content` in each branch, so `content.object` has the type that the matching action
  // takes.
  switch (content.kind) {
    case 'Course':
      return <StoryCourse {...props} course={content.object} />;
    case 'List':
      return (
        <FeedListCard
          isFeedCommentScreenListCard
          hideBookmark={!showSaveButton}
          list={content.object}
          onPress={actions.gotoList}
          onBookmarkPress={actions.onSavePress}
          {...events}
        />
      );
    case 'Lesson': {
      // The label above the title prefers the collection's own name, then the name stored on the
      // lesson. `||` is used so that an empty name also falls through to "LESSON".
      const lesson = content.object;
      return (
        <StoryObjectCard
          events={events}
          onPress={() => actions.gotoLesson(lesson)}
          picture={<PlayedPicture uri={lesson.thumbnail} seconds={lesson.duration} />}
          language={readText(lesson.language)}
          place={lesson.collection?.name || lesson.collectionName || 'LESSON'}
          title={lesson.title}
          facts={<FeedItemViewsAndTime lesson={lesson} />}
          isSaved={lesson.isSaved}
          onSavePress={onSavePress}
        >
          <EducatorName educator={lesson.user} bold={false} />
        </StoryObjectCard>
      );
    }
    case 'Live': {
      // The live address is preferred for the tap, with the permalink as the fallback when it is
      // empty or absent.
      const { title, thumbnail, classDuration, isLive, isSaved, liveClassUrl, permalink } = content.object;
      return (
        <StoryObjectCard
          events={events}
          onPress={() => actions.gotoPlayerActivity(liveClassUrl || permalink)}
          picture={<PlayedPicture uri={thumbnail} seconds={classDuration} isLive={isLive} />}
          place="CLASS"
          title={title}
          facts={<IconText glyph="time" text={timeText(content.object)} />}
          isSaved={isSaved}
        />
      );
    }
    case 'Quiz': {
      const quiz = content.object;
      // Unlike a live class, which shows its length on the picture, a quiz has no tag there, so
      // the duration leads the facts line: the length, a dot, then the time.
      const duration = getHoursFromSeconds(quiz.classDuration);
      return (
        <StoryObjectCard
          events={events}
          onPress={() => actions.gotoQuiz(quiz)}
          picture={<QuizPicture />}
          place="QUIZ"
          title={quiz.title}
          facts={<IconText glyph="time" text={`${duration} · ${timeText(quiz)}`} />}
          isSaved={quiz.isSaved}
          onSavePress={onSavePress}
        />
      );
    }
    case 'Poll':
      // A story can hold several questions. Each gets its own poll, keyed by `uid` so that it
      // stays matched to its question when the list changes.
      return content.questions.map((question) => (
        <StoryPoll key={question.uid} question={question} onAnswer={actions.onPollAnswer} />
      ));
    case 'Text':
      return null;
  }
}

/** A free course plays inside the feed if its first lesson can; then a tap beside the player opens it. */
function StoryCourse({
  story,
  course,
  actions,
  events,
  showSaveButton,
}: Props & { readonly course: Parameters<StoryActions['gotoCourse']>[0] }) {
  const open = () => actions.gotoCourse(course, story);
  // Comes before the `distKey` check, so a Zelra course with a programme keeps its own card even
  // if the story carries a video key. Without a programme it is treated like any other course.
  if (course.forZelra && course.programme) {
    return <ZelraProgrammeCardV2 isFeedCard course={course.programme} onPress={open} {...events} />;
  }
  const { distKey, distUid, play, author } = story;
  // A key on the story itself means the card with the player is shown. Its `gotoCourse` is still
  // `open`, so the course remains reachable from that card.
  if (distKey) {
    return (
      <CourseCard
        showThumbnail
        hideSmallThumbnail
        course={course}
        distKey={distKey}
        distUid={distUid}
        play={play}
        gotoCourse={open}
        showSaveButton={showSaveButton}
        onSavePress={actions.onSavePress}
      />
    );
  }
  // Only the first post counts; a playable video further down the list is not looked for. An empty
  // list leaves `first` undefined, which the optional chaining below lets through.
  const [first] = readRecords(course.posts);
  const video = { distKey: readText(first?.distribution_key), distUid: readText(first?.uid) };
  // Both conditions must hold: the post uses the player's video type, and an address can be formed
  // from the course and the two keys. If either fails, a tap opens the course instead of starting
  // a video that has no source.
  const canPlay = first?.video_type === VIDEO_TYPE_PLAYER && videoAddress({ course, ...video }) !== undefined;
  return (
    <GoalCourseCard
      isFeedCourseCard
      course={course}
      showEducatorName={author.uid !== course.user.uid}
      style={CARD}
      onPress={() => (canPlay ? actions.playCourse(course, story, video.distKey, video.distUid) : open())}
      onBookmarkPress={actions.onSavePress}
      {...events}
    />
  );
}

interface PlayedPictureProps {
  readonly uri: string;
  readonly seconds: number;
  readonly isLive?: boolean;
}

/**
 * Layers a play mark and a corner tag over the thumbnail. A live item shows a "Join now" pill and
 * the live tag, and `seconds` is then ignored; otherwise a white disc and the duration tag appear.
 * It returns a fragment, so the layers are placed by the card that receives it as `picture`.
 */
function PlayedPicture({ uri, seconds, isLive = false }: PlayedPictureProps) {
  return (
    <>
      <CoursePicture listExp uri={uri} sizeType="fill" borderRadius={0} />
      <Centred>
        {isLive ? (
          <CountPill icon={PLAY} text="Join now" color={T.COLOR_SUCCESS} />
        ) : (
          <KvView style={DISC}>
            <Icon {...PLAY} size="mid_save" color={T.COLOR_SUCCESS} />
          </KvView>
        )}
      </Centred>
      {isLive ? <LiveTag style={CORNER} /> : <DurationTag seconds={seconds} radius={T.BORDER_RADIUS} />}
    </>
  );
}

/**
 * Stands in for a thumbnail: a drawing half as wide as a feed item, centred on a theme colour. The
 * colour is read through a hook and so has to be added at render time, apart from the constant
 * `QUIZ` style.
 */
function QuizPicture() {
  const { lightGreen } = useKvTheme().colors;
  return (
    <KvView style={[QUIZ, { backgroundColor: lightGreen }]}>
      <Picture name="test" size={0.5 * T.FEED_ITEM_WIDTH} />
    </KvView>
  );
}

/**
 * `isLive` is tested first and so wins over `isUpcoming`. An upcoming item reads "Starts on" plus
 * the time, and one that is neither shows the bare time.
 */
function timeText({ isLive, isUpcoming, startsAt }: ProgrammeItem): string {
  const time = DateTimeUtils.formatDateTimeString(startsAt);
  if (isLive) return 'Live now';
  return isUpcoming ? `Starts on ${time}` : time;
}

/**
 * Shared by the pill and the disc, so both states show the same glyph.
 */
const PLAY = { name: 'play-big', kvIcon: true };
const DISC = {
  ...circle(scaledSize(40)),
  alignItems: 'center',
  justifyContent: 'center',
  backgroundColor: T.COLOR_WHITE,
} as const;
const CARD = { width: T.FEED_ITEM_WIDTH };
/**
 * Absolute, so the live tag sits over the picture without taking space from it.
 */
const CORNER = { position: 'absolute', top: T.SPACING_XSMALL, right: T.SPACING_XSMALL } as const;
const QUIZ = { flex: 1, alignItems: 'center', justifyContent: 'center' } as const;
