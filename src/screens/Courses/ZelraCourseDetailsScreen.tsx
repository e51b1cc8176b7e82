import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { CourseDescHeader } from '@kovani/app/ui-components/composite/CourseDescHeader/CourseDescHeader';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Title } from '@kovani/app/ui-components/primitives/texts';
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
    return educators.map(({ uid, username, name, bio, avatar }) => (
      <KvTouchable
        key={String(uid)}
        accessibilityRole="link"
        onPress={() => username && this.onPressEducatorName(username)}
        style={STYLES.educator}
      >
        <Avatar uri={avatar} size="medium" />
        <KvView style={STYLES.texts}>
          <Title text={name} />
          {bio ? <P text={bio} /> : null}
        </KvView>
      </KvTouchable>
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
          <H2 text={data.authors.length > 1 ? 'Educators' : 'Educator'} style={STYLES.heading} />
          {this.#renderEducators()}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

const STYLES = {
  heading: { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_TINY },
  educator: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
} as const;

export default connectScreen(SCREEN, selectCourseScreen, courseScreenActions, ZelraCourseDetailsScreen);
