/*
 * After a free class, offers courses on its topic and by its educator, with a button to the goal's
 * plans. The route says which class and goal it was; getPostSpecialClassData requests the matching
 * courses, and #blocks turns them into titled groups for the page. The courses sit in a single
 * place in the store that isn't keyed by class, so pages of this kind share it. That is why the
 * page clears it on closing and why componentDidUpdate loads again if it is emptied underneath.
 */
import { batchAnalytics } from '@kovani/app/analytics/catalogues/batchAnalytics';
import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  getPostSpecialClassData,
  resetPostSpecialClassData,
  selectPostSpecialClassData,
} from '@kovani/app/store/slices/priceHike';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { readRecord, readText } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';
import { CourseBlock, type CourseOrBatch } from '../CourseBlock';
import { PlansButton } from './PlansButton';

const SOURCE = 'Special Class Subscription Feedback';

/**
 * The nested object is read field by field, and goalUid and goalName are regrouped as the `goal`
 * that PlansButton takes.
 */
const readParams = paramsReader('SpecialClassZelraSubscriptionScreen', {
  educatorUid: readText,
  /** The class that the learner has just left. */
  experimentHelperObject(value) {
    const { lessonUid, goalUid, goalName } = readRecord(value);
    return { lessonUid: readText(lessonUid), goal: { uid: readText(goalUid), name: readText(goalName) } };
  },
});

const actions = { getPostSpecialClassData, resetPostSpecialClassData };

const mapState = (state: RootState) => ({ courses: selectPostSpecialClassData(state) });

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** After a free class, offers what a plan has on its topic and by its educator. */
class SpecialClassZelraSubscriptionScreen extends BaseScreen<Props> {
  readonly #educatorUid = readParams(this.props.navigation).educatorUid;
  readonly #class = readParams(this.props.navigation).experimentHelperObject;

  protected override onScreenMount() {
    this.#load();
  }

  /**
   * Reacts only to courses that were there and are now gone. On the first load they go from
   * missing to present, which doesn't match, so the load from onScreenMount isn't repeated.
   */
  override componentDidUpdate({ courses: previous }: Props) {
    // A later class's page, opened above this one, has dropped the courses on closing.
    if (previous && !this.props.courses) this.#load();
  }

  protected override onScreenUnmount() {
    // Without this, the next page of this kind would start with the courses of this class.
    this.props.resetPostSpecialClassData();
  }

  readonly #load = () => {
    const { lessonUid, goal } = this.#class;
    this.load(() => this.props.getPostSpecialClassData({ goalUid: goal.uid, postUid: lessonUid }));
  };

  /**
   * `isBatch` tells the two kinds of card apart, and each has its own analytics event and detail
   * page. The event is sent before the page changes.
   */
  readonly #open = (card: CourseOrBatch) => {
    const { navigation } = this.props;
    const { uid, name } = this.#class.goal;
    if (card.isBatch) {
      batchAnalytics.sendBatchViewed(uid, name, card, SOURCE);
      navigationHelper.gotoBatchGroupDetailPage(navigation, card);
    } else {
      courseAnalytics.sendCourseViewed(uid, name, card, SOURCE);
      navigationHelper.gotoZelraSalesCourseV1(navigation, card, SOURCE);
    }
  };

  /** The groups that have courses. */
  get #blocks() {
    // Computed anew on each access, which is why renderScreen keeps the result in a variable.
    const { courses } = this.props;
    if (!courses) return [];
    const { topicName, topicCourses, educatorCourses, areByTopEducators } = courses;
    // The route gives only the educator's uid, so the name is looked up among the authors of the
    // courses. A course without authors counts as having none.
    const educator = educatorCourses
      .flatMap(({ authors }) => authors ?? [])
      .find(({ uid }) => uid === this.#educatorUid);
    // 'top educators' wins even if the educator was found. Otherwise the name is used, or 'your
    // educator' if no author has the uid from the route.
    const by = areByTopEducators ? 'top educators' : (educator?.name ?? 'your educator');
    // Empty groups are dropped: three topic courses and no educator courses leave one block. The
    // titles also serve as React keys, so they have to differ.
    return [
      { title: topicName ? `More on ${topicName}` : 'More on this topic', cards: topicCourses },
      { title: `Courses by ${inserted(by)}`, cards: educatorCourses },
    ].filter(({ cards }) => cards.length > 0);
  }

  protected override renderScreen() {
    const { theme, navigation, courses } = this.props;
    // Must come before the loader, since a failed load leaves no courses and the next line would
    // then hide the retry.
    if (this.status === 'failed') return this.getFailureView(this.#load);
    if (this.status === 'loading' || !courses) return this.getLoader();
    const blocks = this.#blocks;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <KvScrollView contentContainerStyle={STYLES.page}>
          {blocks.length > 0 ? (
            <P
              text="These courses go on where the free class ended. A plan opens them all."
              style={STYLES.intro}
            />
          ) : (
            <EmptyMessage text="There are no courses on the topic of this class yet" />
          )}
          {blocks.map((block) => (
            <CourseBlock key={block.title} {...block} navigation={navigation} onPress={this.#open} />
          ))}
        </KvScrollView>
        <PlansButton type="fill" navigation={navigation} goal={this.#class.goal} source={SOURCE} />
      </ScreenWrapper>
    );
  }
}

/**
 * `flexGrow` lets short content, such as the empty message, fill the height of the scroll view.
 */
const STYLES = {
  page: { flexGrow: 1 },
  intro: { padding: T.SPACING_SMALL, paddingBottom: 0 },
} as const;

export default connectScreen(
  'SpecialClassZelraSubscriptionScreen',
  mapState,
  actions,
  SpecialClassZelraSubscriptionScreen,
);
