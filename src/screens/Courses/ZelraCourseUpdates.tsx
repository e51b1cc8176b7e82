import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { readText } from '@kovani/platform/read';
import { CourseScreen, courseScreenActions, selectCourseScreen } from './CourseScreen';
import { COURSE_FAILURE } from './LoadingCourse';
import { UpdateList } from './UpdateList';
import { createUpdateActions } from './updateActions';

const SCREEN = 'ZelraCourseUpdates';

const readParams = paramsReader('ZelraCourseUpdates', { filter_type: readText, filter_value: readText });

const actions = { ...courseScreenActions, createUpdateActions };

type Props = ConnectedProps<typeof selectCourseScreen, typeof actions>;

/** The educators' announcements to enrolled learners. */
class ZelraCourseUpdates extends CourseScreen<Props> {
  override state = {};
  protected override readonly source = 'Course Updates Page';
  readonly handleEvent = eventReporter(this, SCREEN);

  readonly #updateActions = this.props.createUpdateActions({
    navigation: this.props.navigation,
    source: this.source,
    checkSignedIn: () => this.checkSignedIn(),
    getContent: () => this.props.data,
  });

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.COURSE_UPDATES_SCREEN_LOAD);
    // What the phone has stored of a course doesn't say where its updates are.
    if (this.props.data?.channel === undefined) this.loadCourse();
  }

  protected override renderScreen() {
    const { data, navigation } = this.props;
    if (data?.channel === undefined)
      return this.status === 'loaded'
        ? this.getFailureView(this.loadCourse, COURSE_FAILURE)
        : this.renderNoCourse();
    const { filter_type, filter_value } = readParams(navigation);
    return (
      <UpdateList
        channelUid={data.channel?.uid}
        filterType={filter_type}
        filterValue={filter_value}
        actions={this.#updateActions}
        emptyMsg="Nothing new in this course yet"
      />
    );
  }
}

export default connectScreen(SCREEN, selectCourseScreen, actions, ZelraCourseUpdates);
