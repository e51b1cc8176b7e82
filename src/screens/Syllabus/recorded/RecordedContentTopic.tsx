/*
 * Lists a subject's recorded topics by section and, for learners without premium access, promotes
 * the plans. Mounting requests the topic group named in the route, and the sections then arrive
 * through the store. The promotion has two forms fed by one offer object: a card at the top of the
 * page, and a bar that slides in from below once the card has scrolled away. Scrolling drives the
 * bar through an animated value and a plain field, so it needs no re-render.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { listAllTopics, selectRecordedTopics } from '@kovani/app/store/slices/syllabus';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvAnimated,
  KvAnimatedView,
  KvScrollView,
  KvView,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import type { NativeScrollEvent } from 'react-native';
import { TopicTitle } from '../TopicTitle';
import { NoLessons } from './NoLessons';
import { OfferCard } from './OfferCard';
import { RecordedTopicRow } from './RecordedTopicRow';
import { BAR_HEIGHT, OfferBar, offerLabel } from './workbookOffer';

/**
 * The topicGroupUid both requests the sections and selects them from the store; topicGroupName is
 * for display and is passed on to the next screen.
 */
const readParams = paramsReader('RecordedContentTopic', {
  topicGroupName: readText,
  topicGroupUid: required(readText),
});

const SCREEN = 'RecordedContentTopic';

/** The scroll offset at which the offer card is off screen and the bar replaces it. */
const BAR_FROM = 250;

const actions = { listAllTopics };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** A subject's topics that have recorded lessons, with the learner's progress. */
class RecordedContentTopic extends BaseScreen<Props> {
  protected override readonly offlineView = false;

  /**
   * Read once, at construction: field initialisers run after the base constructor, so props must
   * already be set there.
   */
  readonly #topicGroupName = readParams(this.props.navigation).topicGroupName;
  /**
   * The bar's downward shift. It starts at the full BAR_HEIGHT, which puts the bar just below the
   * screen, and 0 brings it into place.
   */
  readonly #barOffset = new KvAnimated.Value(BAR_HEIGHT);
  /**
   * The state the bar was last sent towards, set when an animation starts and not when it ends. It
   * is a plain field because nothing rendered depends on it.
   */
  #isBarShown = false;

  protected override onScreenMount() {
    this.loadAndKeepCurrent(this.#load);
  }

  readonly #load = () =>
    this.load(() => this.props.listAllTopics(readParams(this.props.navigation).topicGroupUid));

  /**
   * Acts when the threshold is crossed, in either direction. Offset 250 is not yet past it; at 251
   * the bar is due and slides from 80 to 0, further scrolling changes nothing, and returning to
   * 250 sends it back to 80.
   */
  readonly #followScroll = ({ nativeEvent }: { readonly nativeEvent: NativeScrollEvent }) => {
    const isBarDue = nativeEvent.contentOffset.y > BAR_FROM;
    // Scroll events come in rapid succession; without this exit each one would start the animation
    // afresh.
    if (isBarDue === this.#isBarShown) return;
    this.#isBarShown = isBarDue;
    // Starting a new animation on the same value stops the one in progress, so a quick change of
    // direction continues from the bar's present position.
    KvAnimated.timing(this.#barOffset, {
      toValue: isBarDue ? 0 : BAR_HEIGHT,
      duration: isBarDue ? 250 : 300,
      useNativeDriver: hasNativeDriver,
    }).start();
  };

  /**
   * Passes the subject's name along with the topic's, because the next screen shows it in its own
   * offer bar.
   */
  readonly #openTopic = (name: string, batchUid: string) => {
    this.updateOnReturn();
    navigationHelper.gotoRecordedContentConceptScreen(
      this.props.navigation,
      this.#topicGroupName,
      name,
      batchUid,
    );
  };

  readonly #openPlans = () =>
    navigationHelper.gotoZelraSubscriptionPricing(this.props.navigation, this.props.currentGoal?.uid ?? '');

  protected override renderScreen() {
    const { user, currentGoal, sections } = this.props;
    // An empty array is a finished load and falls through to NoLessons; a missing one means
    // loading or failure.
    if (!sections) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();

    const goalUid = currentGoal?.uid ?? '';
    // Either false or the props shared by the card and the bar. A missing user negates undefined
    // to true, so the offer is shown in that case as well.
    const offer = !user?.isSorvexAvailableInAllSubscriptionsForGoal(goalUid) && {
      topicGroupName: this.#topicGroupName,
      label: offerLabel(user, goalUid),
      onPress: this.#openPlans,
    };
    // The scroll handler is attached along with the offer, since without one there is no bar to
    // move. Section names serve as keys, so they must be distinct within the subject.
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

/**
 * The page's bottom padding of 88 exceeds the bar's maximum height by 8, so the last topic can
 * scroll clear of it. The flexGrow stretches short content to the full height, which NoLessons
 * needs in order to centre itself.
 */
const styles = {
  /** Clips the bar while it is off screen. */
  screen: { overflow: 'hidden' },
  page: { flexGrow: 1, paddingBottom: 88 },
  bar: { position: 'absolute', right: 0, bottom: 0, left: 0 },
} as const;

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  currentGoal: selectPageGoal(state, navigation),
  sections: selectRecordedTopics(state, readParams(navigation).topicGroupUid),
});

export default connectScreen(SCREEN, mapState, actions, RecordedContentTopic);
