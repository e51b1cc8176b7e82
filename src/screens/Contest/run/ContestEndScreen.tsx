/*
 * Plays the pages made by `storyPages` one after another and then opens the contest results.
 * `#show` drives it all: mounting calls it for page 0, and both the timer and a tap call it for
 * the page after. It either shows the page and starts its timer or, past the last page, navigates
 * on. The screen only reads the store and sends no requests.
 */
import { AnimatedFillBar } from '@kovani/app/components/liveQuiz/AnimatedFillBar';
import { ON_BLUE, textSize } from '@kovani/app/components/liveQuiz/quizStyles';
import type { ContestBadge } from '@kovani/app/models/contest/contest';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectBadgesAndRating } from '@kovani/app/store/slices/contest';
import { selectScreenPoll } from '@kovani/app/store/slices/liveQuiz';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2 } from '@kovani/app/ui-components/primitives/texts';
import { readOptionalText, readText } from '@kovani/platform/read';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { ContestBadgeView } from '../ContestBadgeView';
import { storyPages } from './storyPages';

/** Here `contestUid` names the live quiz, and `contestUidEvent` the contest. */
const readParams = paramsReader('ContestEndScreen', {
  contestUid: required(readText),
  title: readText,
  contestUidEvent: readOptionalText,
  // Not interpreted here, only handed on to the results screen.
  contestStartDate: (value) => value,
  contestDuration: (value) => value,
});

/**
 * The badges and the rating are stored under the quiz's id, which is what `contestUid` holds. 5000
 * stands in when the poll is unknown or has no duration of its own.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const quizUid = readParams(navigation).contestUid;
  return {
    earned: selectBadgesAndRating(state, quizUid),
    storyDuration: selectScreenPoll(state, quizUid)?.storyTransitionDuration ?? 5000,
  };
}

/**
 * The page on show, counted from 0. It isn't moved past the last page, so that page stays visible
 * until the results take over.
 */
interface State extends BaseScreenState {
  readonly index: number;
}

const RatingStoryPage = ({ score }: { readonly score: number }) => (
  <>
    <H2 text="Your rating" style={ON_BLUE} />
    <H1 text={score} style={styles.rating} />
    <H2 text="points" style={ON_BLUE} />
  </>
);

const BadgeStoryPage = ({ badge }: { readonly badge: ContestBadge }) => (
  <>
    <H2 text="You unlocked a badge!" style={styles.badgeTitle} />
    <ContestBadgeView badgeData={badge} titleFontSize={T.fontSize20} />
  </>
);

/** A short story of the new rating and badges, between a contest and its results. A tap skips a page. */
class ContestEndScreen extends BaseScreen<ConnectedProps<typeof mapState>, State> {
  override state: State = { index: 0 };
  /**
   * The pages are made from data already in the store, so the story can play without a connection.
   */
  protected override readonly offlineView = false;
  /**
   * Fixed when the screen is built. Badges that reach the store later don't alter the pages, so
   * the index keeps pointing at the same one.
   */
  readonly #storyLine = storyPages(this.props.earned);
  /**
   * Cancels the timer of the page on show; undefined before the first page.
   */
  #cancelTimer?: () => void;

  /**
   * With nothing earned and so no pages, this call goes straight to the results.
   */
  protected override onScreenMount() {
    this.#show(0);
  }

  protected override goBack() {
    // The story ends only in the results.
  }

  #show(index: number) {
    // A tap leaves the old page's timer running. Uncancelled, it would call `#show` for a page
    // already reached and start that page's time again, or even step back to it from a later one.
    this.#cancelTimer?.();
    if (index < this.#storyLine.length) {
      this.setState({ index });
      // With two pages, the calls run `#show(0)`, `#show(1)` and `#show(2)`; the last finds no
      // page and falls through to the navigation.
      this.#cancelTimer = this.after(this.props.storyDuration, () => this.#show(index + 1));
      return;
    }
    const { navigation } = this.props;
    const { contestUid, title, contestUidEvent, contestStartDate, contestDuration } = readParams(navigation);
    const contest = { contestUidEvent, contestStartDate, contestDuration };
    // `replace` asks for the results to take the story's place, so that going back from them
    // doesn't land here again.
    navigationHelper.gotToContestResultsScreen(navigation, contestUid, title, { ...contest, replace: true });
  }

  protected override renderScreen() {
    const { theme, storyDuration } = this.props;
    const { index } = this.state;
    // Undefined for an empty story, in which case only the background is drawn until the results
    // open.
    const page = this.#storyLine[index];
    // Bars before the current page are forced full, the current one fills over the same duration
    // as the page's timer, and later ones wait. `'rating' in page` tells the two kinds of page
    // apart.
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.contestPurple }}>
        <KvView style={styles.bars}>
          {this.#storyLine.map(({ key }, place) => (
            <AnimatedFillBar
              key={key}
              animationDuration={place === index ? storyDuration : 0}
              forceCompleteAnimation={place < index}
            />
          ))}
        </KvView>
        {page && (
          <KvTouchable activeOpacity={1} style={styles.page} onPress={() => this.#show(index + 1)}>
            {'rating' in page ? (
              <RatingStoryPage score={page.rating} />
            ) : (
              <BadgeStoryPage badge={page.badge} />
            )}
          </KvTouchable>
        )}
      </ScreenWrapper>
    );
  }
}

/**
 * Plain constants, as nothing here depends on the theme; the one themed colour, the background, is
 * set while rendering.
 */
const styles = {
  bars: {
    flexDirection: 'row',
    gap: T.SPACING_MINIMUM,
    marginHorizontal: T.SPACING_SMALL,
    marginTop: T.SPACING_MEDIUM,
  },
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  rating: { ...ON_BLUE, ...textSize(scaledSize(64)) },
  badgeTitle: { ...ON_BLUE, marginBottom: T.SPACING_MEDIUM },
} as const;

/**
 * `null` stands where the actions would go, since the screen dispatches none.
 */
export default connectScreen('ContestEndScreen', mapState, null, ContestEndScreen);
