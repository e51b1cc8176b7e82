import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { CourseDescHeader } from '@kovani/app/ui-components/composite/CourseDescHeader/CourseDescHeader';
import { EducatorCard } from '@kovani/app/ui-components/composite/cards/EducatorCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { CourseScreen, courseScreenActions, selectCourseScreen } from './CourseScreen';

const SCREEN = 'ZelraCourseDetailsScreen';

/** The full description of a course and its educators. */
class ZelraCourseDetailsScreen extends CourseScreen {
  override state = {};
  protected override readonly source = 'Course Details Page';
  readonly handleEvent = eventReporter(this, SCREEN);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.COURSE_DETAILS_SCREEN_LOAD);
    if (!this.props.data) this.loadCourse();
  }

  #renderEducators() {
    const educators = this.props.data?.authors ?? [];
    return educators.map((educator) => (
      <EducatorCard
        key={String(educator.uid)}
        user={educator}
        showFollow={false}
        onProfilePress={(username) => username && this.onPressEducatorName(username)}
      />
    ));
  }

  protected override renderScreen() {
    const { theme, data } = this.props;
    if (!data) return this.renderNoCourse();
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <KvScrollView showsVerticalScrollIndicator={false}>
          <CourseDescHeader
            showFullDescription
            forEnrolled={false}
            data={data}
            weeks={this.weeks}
            isTestSeries={this.isTestSeries}
            onPressTopicName={this.onPressTopicName}
            onPressAuthorName={this.onPressEducatorName}
          />
          {data.authors.length > 0 && (
            <H2 text={data.authors.length > 1 ? 'Educators' : 'Educator'} style={STYLES.heading} />
          )}
          {this.#renderEducators()}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

const STYLES = {
  heading: { paddingHorizontal: T.SPACING_SMALL, paddingTop: T.SPACING_TINY },
} as const;

export default connectScreen(SCREEN, selectCourseScreen, courseScreenActions, ZelraCourseDetailsScreen);
