/*
 * Picks the component for a story's attachment by switching on `content.kind`, which also narrows
 * the type of the content for each branch. Courses, programmes and lists go to cards of their own,
 * while lessons, live classes and quizzes share `StoryObjectCard` and differ in picture, facts and
 * tap action. Each branch binds the matching callback from `actions`. The start times of classes
 * and quizzes are worded by one helper at the end.
 */
import { VIDEO_TYPE_PLAYER } from '@kovani/app/models/course/Lesson';
import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import type FeedStory from '@kovani/app/models/feed/FeedStory';
import { KvPlayer } from '@kovani/app/ui-components/composite/CourseCard/KvPlayer';
import { lessonVideoUrl } from '@kovani/app/ui-components/composite/CourseCard/lessonVideo';
import { IconText } from '@kovani/app/ui-components/composite/cardParts/IconText';
import { partEvents } from '@kovani/app/ui-components/composite/cardParts/partEvents';
import { FeedListCard } from '@kovani/app/ui-components/composite/cards/FeedListCard';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { FeedItemViewsAndTime } from '@kovani/app/ui-components/composite/FeedItemViewsAndTime';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import type { EventProps } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { getHoursFromSeconds } from '@kovani/app/utils/durations';
import { readText } from '@kovani/platform/read';
import { StoryCourse } from './StoryCourse';
import { StoryDocument } from './StoryDocument';
import { StoryObjectCard } from './StoryObjectCard';
import { ClassPicture, LessonPicture, QuizPicture } from './StoryPictures';
import { StoryPoll } from './StoryPoll';
import type { SavedObject, StoryActions } from './storyActionTypes';

interface Props {
  readonly story: FeedStory;
  readonly actions: StoryActions;
  readonly events: EventProps;
  readonly showSaveButton: boolean;
}

/** The story's attachment; renders nothing for a text-only story. */
export function StoryObject(props: Props) {
  const { story, actions, events, showSaveButton } = props;
  const { content, objectType } = story;
  // The shared card's save button hands over just the object, so this wrapper adds the story's
  // `objectType`, the second argument of `onSavePress`. Undefined means that no save button is
  // drawn.
  const save = showSaveButton ? (object: SavedObject) => actions.onSavePress(object, objectType) : undefined;
  switch (content.kind) {
    case 'Course':
      return <StoryCourse {...props} events={partEvents(events, 'course_card')} course={content.object} />;
    case 'Programme':
      // The event props are passed one by one because `events` may be the feed card's whole props
      // object; spreading it would also hand over `story`, `actions` and the rest.
      return (
        <ZelraProgrammeCardV2
          isFeedCard
          course={content.object}
          onPress={() => actions.gotoCourse(content.object, story)}
          uiKey={events.uiKey}
          eventData={events.eventData}
          eventRedirection={events.eventRedirection}
        />
      );
    case 'List':
      return (
        <FeedListCard
          isFeedCommentScreenListCard
          hideBookmark={!showSaveButton}
          list={content.object}
          onPress={actions.gotoList}
          onBookmarkPress={actions.onSavePress}
          {...partEvents(events, 'list_card')}
        />
      );
    case 'Lesson': {
      const lesson = content.object;
      // The key falls back to the lesson's uid when it is null or undefined. The same value goes
      // to the URL check, the player and `playLesson`, so all three refer to the same video.
      const distKey = lesson.key ?? lesson.uid ?? '';
      // Taps have two stages. While the lesson isn't playing and has a usable video, a tap calls
      // `playLesson`; once the story's `distUid` matches the lesson, the player is laid over the
      // thumbnail and a tap on the card opens the lesson instead. A lesson that can't play opens
      // at the first tap.
      const isPlaying = story.distUid === lesson.uid;
      const canPlay = lesson.type === VIDEO_TYPE_PLAYER && lessonVideoUrl({ lesson, distKey }) !== undefined;
      return (
        <StoryObjectCard
          events={partEvents(events, 'lesson_card')}
          onPress={() =>
            canPlay && !isPlaying
              ? actions.playLesson(lesson, story, distKey, lesson.uid ?? '')
              : actions.gotoLesson(lesson)
          }
          picture={
            <>
              <LessonPicture uri={lesson.thumbnail} seconds={lesson.duration} />
              {isPlaying && <KvPlayer lesson={lesson} distKey={distKey} play={story.play} />}
            </>
          }
          language={readText(lesson.language)}
          place={lesson.collection?.name || lesson.collectionName || 'LESSON'}
          title={lesson.title}
          facts={<FeedItemViewsAndTime lesson={lesson} />}
          object={lesson}
          onSavePress={save}
        >
          <EducatorName educator={lesson.user} bold={false} />
        </StoryObjectCard>
      );
    }
    case 'Live': {
      // `||` also skips an empty live URL, so the permalink is used whenever there is no class
      // URL. No `onSavePress` is passed below, which leaves live classes without a save button.
      const { title, liveClassUrl, permalink } = content.object;
      return (
        <StoryObjectCard
          events={partEvents(events, 'live_card')}
          onPress={() => actions.gotoPlayerActivity(liveClassUrl || permalink)}
          picture={<ClassPicture item={content.object} />}
          place="CLASS"
          title={title}
          facts={<IconText glyph="time" text={timeText(content.object)} />}
          object={content.object}
        />
      );
    }
    case 'Quiz': {
      const quiz = content.object;
      // Placed before the start time in the facts line, with a dot between the two.
      const duration = getHoursFromSeconds(quiz.classDuration);
      return (
        <StoryObjectCard
          events={partEvents(events, 'quiz_card')}
          onPress={() => actions.gotoQuiz(quiz)}
          picture={<QuizPicture />}
          place="QUIZ"
          title={quiz.title}
          facts={<IconText glyph="time" text={`${duration} · ${timeText(quiz)}`} />}
          object={quiz}
          onSavePress={save}
        />
      );
    }
    case 'Poll':
      // One block per question, so a poll story can show several and a poll without questions
      // shows none. Leaving out `onAnswer` for a scheduled story keeps the answers visible but
      // disabled.
      return content.questions.map((question) => (
        <StoryPoll
          key={question.uid}
          question={question}
          onAnswer={story.isScheduled ? undefined : actions.onPollAnswer}
        />
      ));
    case 'Document':
      return (
        <StoryDocument
          name={content.name}
          events={partEvents(events, 'document_container')}
          onPress={() => actions.openDocument(content.url, content.name)}
        />
      );
    case 'Text':
      return null;
  }
}

function timeText({ isLive, isUpcoming, startsAt }: ProgrammeItem): string {
  const time = DateTimeUtils.formatDateTimeString(startsAt);
  // Live wins over upcoming: an item with both flags set reads "Live now". With neither flag, the
  // bare start time is shown, without "Starts on".
  if (isLive) return 'Live now';
  return isUpcoming ? `Starts on ${time}` : time;
}
