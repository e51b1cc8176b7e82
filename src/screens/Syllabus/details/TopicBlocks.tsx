/*
 * Lays out a topic from top to bottom: learning material first, then the learner's enrolled
 * courses, recommendations and completed courses. The screen's props carry both the loaded data
 * and the handlers, so this component keeps no state and requests nothing. An undefined enrolled
 * list means it hasn't arrived and holds its section back, while an empty one is an answer that
 * can bring in recommendations. The local render functions turn the same course item into a
 * different card for each section.
 */
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type { GoalAccess } from '@kovani/app/models/goalAccess';
import { purchaseState } from '@kovani/app/models/learnerGoals';
import type { SyllabusCourseItem } from '@kovani/app/store/slices/syllabus';
import {
  type EventRedirection,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { CourseForYou } from './CourseForYou';
import { CourseProgressCard } from './CourseProgressCard';
import { CourseSection } from './CourseSection';
import { CoursesForYou } from './CoursesForYou';
import { LearningMaterial } from './LearningMaterial';
import { SyllabusCourseCard } from './SyllabusCourseCard';
import { SCREEN, type TopicProps } from './topicDetails';

/**
 * Picking from the screen's own props keeps these types in step with it, and shows which parts of
 * a topic the sections depend on.
 */
type TopicData = Pick<
  TopicProps,
  'user' | 'currentGoal' | 'practiceData' | 'notes' | 'enrolledCourses' | 'coursesForYou' | 'completedCourses'
>;

interface Props {
  readonly topic: TopicData;
  readonly access: GoalAccess;
  readonly hasPractice: boolean;
  readonly isPracticeLoading: boolean;
  readonly isResuming: boolean;
  readonly onPracticePress: () => void;
  readonly onNotesPress: () => void;
  readonly onEnrol: (courseUid: string) => void;
  readonly onPlansPress: () => void;
  readonly onCoursePress: (courseUid: string) => void;
  readonly eventRedirection: EventRedirection;
}

/** A topic's sections. Each renders as soon as its response arrives. */
export function TopicBlocks(props: Props) {
  const { topic, access, onCoursePress, eventRedirection } = props;
  // Recommendations default to an empty list because missing and empty both hide them. The
  // enrolled courses get no default, since the next line has to tell the two apart.
  const { practiceData, notes, enrolledCourses, coursesForYou = [], completedCourses } = topic;
  // With a full plan, recommendations wait for an enrolled list of length 0; while it is undefined
  // the comparison is false, so they don't flash up and vanish. Without a full plan they needn't
  // wait for it.
  const showsRecommendations = !access.hasFullPlan || enrolledCourses?.length === 0;

  // The key belongs on the outer view, as that is the element the list receives. The press handler
  // is passed on as it is, whereas the completed card needs a wrapper that supplies the uid.
  const renderEnrolled = ({ uid, programme, dataKey }: SyllabusCourseItem) => (
    <KvView key={uid} style={ENROLLED}>
      <CourseProgressCard
        isSubscribed
        data={programme}
        onPress={onCoursePress}
        uiKey="syllabus_enrolled_course_card"
        eventData={dataKey}
        eventRedirection={eventRedirection}
      />
    </KvView>
  );

  const renderForYou = (item: SyllabusCourseItem) => (
    <CourseForYou
      item={item}
      access={access}
      purchaseType={purchaseState(topic.user, topic.currentGoal?.uid ?? '')}
      onPress={onCoursePress}
      onEnrol={props.onEnrol}
      onPlansPress={props.onPlansPress}
      eventRedirection={eventRedirection}
    />
  );

  const renderCompleted = ({ uid, programme }: SyllabusCourseItem) => (
    <SyllabusCourseCard
      key={uid}
      data={programme}
      listType="COMPLETED_COURSES"
      onPress={() => onCoursePress(uid)}
    />
  );

  return (
    <>
      <LearningMaterial
        access={access}
        practice={props.hasPractice ? practiceData : undefined}
        isPracticeLoading={props.isPracticeLoading}
        notes={notes}
        isResuming={props.isResuming}
        onPracticePress={props.onPracticePress}
        onNotesPress={props.onNotesPress}
        eventRedirection={eventRedirection}
      />
      {access.hasFullPlan && enrolledCourses && (
        <CourseSection
          title="Enrolled courses"
          courses={enrolledCourses}
          shown={2}
          renderCourse={renderEnrolled}
          onViewMore={trackViewMore}
          onAllShown={trackAllShown}
        />
      )}
      {showsRecommendations && coursesForYou.length > 0 && (
        <CoursesForYou courses={coursesForYou} renderCourse={renderForYou} />
      )}
      <CourseSection
        title="Completed courses"
        courses={completedCourses.results}
        shown={3}
        renderCourse={renderCompleted}
      />
    </>
  );
}

/**
 * Both trackers use the same load name, which ties the press to the moment all courses are shown,
 * so change it in both or in neither.
 */
const trackViewMore = () =>
  interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_VIEW_MORE_ENROLLED_COURSES_CLICK, {
    screenName: SCREEN,
    interactionType: SCREEN_LOAD_NAMES.VIEW_MORE_ENROLLED_COURSES_ACTION_RESOLVED,
  });
const trackAllShown = () =>
  interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.VIEW_MORE_ENROLLED_COURSES_ACTION_RESOLVED);

/**
 * Created once, so each card gets the same style object on every render. It is read only during
 * rendering, when the module has already been evaluated, so it can stand below the component.
 */
const ENROLLED = { paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_MEDIUM };
