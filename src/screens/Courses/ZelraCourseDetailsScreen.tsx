import { eventReporter } from '@kovani/app/analytics/handleEvent';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { custombindActionCreators, customConnect } from '@kovani/app/store/storeHelpers';
import { CourseDescHeader } from '@kovani/app/ui-components/composite/CourseDescHeader/CourseDescHeader';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Title } from '@kovani/app/ui-components/primitives/texts';
import { CourseScreen, courseScreenActions, selectCourseScreen } from './CourseScreen';

const SCREEN = 'ZelraCourseDetailsScreen';

/** All that there is to read about a course, and about those who teach it. */
class ZelraCourseDetailsScreen extends CourseScreen {
  override state = {};
  protected override readonly source = 'Course Details Page';
  readonly handleEvent = eventReporter(this, SCREEN);

  protected override onScreenMount() {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.COURSE_DETAILS_SCREEN_LOAD);
    if (!this.props.data) this.load();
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

  override render() {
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

export default customConnect(
  selectCourseScreen,
  (dispatch) => custombindActionCreators(courseScreenActions, dispatch, SCREEN),
  SCREEN,
)(withKvTheme(ZelraCourseDetailsScreen));
