import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenProps, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { listAllTopics, type RecordedSection, selectRecordedTopics } from '@kovani/app/store/slices/syllabus';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvAnimated,
  KvAnimatedView,
  KvScrollView,
  KvView,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import type { NativeScrollEvent } from 'react-native';
import { TopicTitle } from '../TopicTitle';
import { NoLessons } from './NoLessons';
import { OfferCard } from './OfferCard';
import { BAR_HEIGHT, OfferBar, offerLabel } from './offer';
import { RecordedTopicRow } from './RecordedTopicRow';

const SCREEN = 'RecordedContentTopic';

/** From here on the offer card is out of sight, and the bar takes its place. */
const BAR_FROM = 250;

const actions = { listAllTopics };

interface Props extends BaseScreenProps, BoundActionCreators<typeof actions> {
  readonly currentGoal: CurrentGoal | null;
  readonly sections?: readonly RecordedSection[];
}

interface State extends BaseScreenState {
  readonly hasFailed: boolean;
}

/** The topics of a subject that have recorded lessons, and how far the learner is with each. */
class RecordedContentTopic extends BaseScreen<Props, State> {
  override state: State = { hasFailed: false };

  readonly #topicGroupName = readText(this.props.navigation.getParam('topicGroupName'));
  readonly #barOffset = new KvAnimated.Value(BAR_HEIGHT);
  #isBarShown = false;

  protected override onScreenMount() {
    this.#load();
  }

  readonly #load = () => {
    const { navigation } = this.props;
    this.setState({ hasFailed: false });
    this.whenResolved(this.props.listAllTopics(readText(navigation.getParam('topicGroupUid'))), (answer) =>
      this.setState({ hasFailed: !answer }),
    );
  };

  readonly #followScroll = ({ nativeEvent }: { readonly nativeEvent: NativeScrollEvent }) => {
    const isBarDue = nativeEvent.contentOffset.y > BAR_FROM;
    if (isBarDue === this.#isBarShown) return;
    this.#isBarShown = isBarDue;
    KvAnimated.timing(this.#barOffset, {
      toValue: isBarDue ? 0 : BAR_HEIGHT,
      duration: isBarDue ? 250 : 300,
      useNativeDriver: hasNativeDriver,
    }).start();
  };

  readonly #openTopic = (name: string, batchUid: string) =>
    navigationHelper.gotoRecordedContentConceptScreen(
      this.props.navigation,
      this.#topicGroupName,
      name,
      batchUid,
    );

  readonly #openPlans = () =>
    navigationHelper.gotoZelraSubscriptionPricing(this.props.navigation, this.props.currentGoal?.uid ?? '');

  override render() {
    const { user, currentGoal, sections } = this.props;
    if (!sections) return this.state.hasFailed ? this.getFailureView(this.#load) : this.getLoader();

    const goalUid = currentGoal?.uid ?? '';
    const offer = !user?.isSorvexAvailableInAllSubscriptionsForGoal(goalUid) && {
      topicGroupName: this.#topicGroupName,
      label: offerLabel(user, goalUid),
      onPress: this.#openPlans,
    };
    return (
      <ScreenWrapper style={styles.screen}>
        <KvScrollView
          contentContainerStyle={styles.page}
          scrollEventThrottle={16}
          onScroll={offer ? this.#followScroll : undefined}
        >
          {offer && <OfferCard {...offer} />}
          {sections.length === 0 && <NoLessons />}
          {sections.map(({ name, color_code, children }) => (
            <KvView key={name}>
              <TopicTitle text={name} color={color_code} />
              {children.map((topic, index) => (
                <RecordedTopicRow
                  key={topic.batch_uid}
                  topic={topic}
                  isFirst={index === 0}
                  isLast={index === children.length - 1}
                  onPress={this.#openTopic}
                />
              ))}
            </KvView>
          ))}
        </KvScrollView>
        {offer && (
          <KvAnimatedView style={[styles.bar, { transform: [{ translateY: this.#barOffset }] }]}>
            <OfferBar {...offer} />
          </KvAnimatedView>
        )}
      </ScreenWrapper>
    );
  }
}

const styles = {
  /** The bar waits below the edge. */
  screen: { overflow: 'hidden' },
  page: { flexGrow: 1, paddingBottom: 88 },
  bar: { position: 'absolute', right: 0, bottom: 0, left: 0 },
} as const;

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  currentGoal: selectCurrentGoal(state),
  sections: selectRecordedTopics(state, readText(navigation.getParam('topicGroupUid'))),
});

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(actions, dispatch, SCREEN),
  SCREEN,
)(withKvTheme(RecordedContentTopic));
