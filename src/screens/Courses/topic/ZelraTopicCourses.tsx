/*
 * Shows a paginated list of a topic's courses and serves two routes with one component. The route
 * name and its parameters decide which list in the store is meant; `mapState` selects it, and the
 * actions load, extend or refresh the same one. Loading starts on mount, further pages follow when
 * the list asks for them, and the results come back through the `courses` prop.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { topicCourses } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readRecord, readText } from '@kovani/platform/read';
import { CourseChoiceCard } from '../CourseChoiceCard';
import { NO_TOPIC_COURSES, readSection } from './topicSections';

/**
 * The topic is required. A missing or unknown `type` becomes `ongoing` through `readSection`, so
 * the route for one state has a list to show in any case.
 */
const readParams = paramsReader(['ZelraTopicCourses', 'ZelraTopicCourseList'], {
  topicId: required(readText),
  type: readSection,
  extraEventsData: readRecord,
});

type Kind = keyof typeof topicCourses;

/**
 * All three take the kind and then the topic, the order in which `#list` holds them, so that it
 * can be spread into each call.
 */
const actions = {
  load: (kind: Kind, topicUid: string) => topicCourses[kind].load(topicUid),
  loadMore: (kind: Kind, topicUid: string) => topicCourses[kind].loadMore(topicUid),
  refreshCourses: (kind: Kind, topicUid: string) => topicCourses[kind].refresh(topicUid),
};

/** The route `ZelraTopicCourseList` shows the courses of one state, `ZelraTopicCourses` all of them. */
const kindOf = ({ navigation }: ScreenProps): Kind =>
  navigation.state.routeName === 'ZelraTopicCourses' ? 'all' : readParams(navigation).type;

/**
 * Must pick the same kind and topic as `#list`; otherwise the screen would load one list and show
 * another.
 */
const mapState = (state: RootState, props: ScreenProps) => ({
  currentGoal: selectPageGoal(state, props.navigation),
  courses: topicCourses[kindOf(props)].select(state, readParams(props.navigation).topicId),
});

/** One list of a topic's courses. */
class ZelraTopicCourses extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * Read once, when the screen is created, so loading, paging and refreshing stay with one list
   * for the screen's lifetime.
   */
  readonly #list = [kindOf(this.props), readParams(this.props.navigation).topicId] as const;

  protected override onScreenMount() {
    // Passes a function instead of the goal itself, so a caller gets the goal as it is at the time
    // of the call.
    this.props.navigation.setParams({ getCurrentGoal: () => this.props.currentGoal });
    this.loadAndKeepCurrent(() => this.props.load(...this.#list));
  }

  /**
   * Like the two fields below, an arrow function made once per screen, so the list receives the
   * same callback on each render.
   */
  readonly #loadMore = () => this.props.loadMore(...this.#list);
  readonly #refresh = () => this.refresh(() => this.props.refreshCourses(...this.#list));

  readonly #renderCourse = (course: Programme) => {
    const { navigation } = this.props;
    return (
      <CourseChoiceCard
        navigation={navigation}
        course={course}
        extraEventsData={readParams(navigation).extraEventsData}
      />
    );
  };

  protected override renderScreen() {
    // `loaded` controls the empty message, so the learner isn't told that there are no courses
    // before the first answer is in.
    const { courses } = this.props;
    return (
      <ScreenWrapper>
        <PaginatedList
          paginate={courses}
          renderItem={this.#renderCourse}
          loadMore={this.#loadMore}
          initialNumToRender={3}
          renderEmpty={courses.loaded}
          emptyMsg={NO_TOPIC_COURSES}
          refreshing={this.status === 'refreshing'}
          onRefresh={this.#refresh}
          contentContainerStyle={LIST}
        />
      </ScreenWrapper>
    );
  }
}

const LIST = { paddingTop: T.SPACING_SMALL };

export default connectScreen('ZelraTopicCourses', mapState, actions, ZelraTopicCourses);
