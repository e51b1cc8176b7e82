/*
 * Lays out the practice tab: the subscription offer, reminder, progress, quick practice, problem
 * sets, suggestions and topics, in that order. `homeBlocks` decides which blocks the learner
 * should see, and this component then checks whether their data has arrived. A block that is due
 * but has no data is covered by a single placeholder, which waits during loading and offers a
 * retry afterwards. State and handlers come from the parent.
 */
import { PracticeSuggestionSection } from '@kovani/app/components/practice/PracticeSuggestionSection';
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { LevelDetails } from '@kovani/app/models/practice/level';
import type { PracticeSuggestion } from '@kovani/app/models/practice/suggestions';
import type { DppCard } from '@kovani/app/models/practice/topics';
import { GetSubscriptionCard } from '@kovani/app/ui-components/composite/cards/GetSubscriptionCard';
import { MissingBlocks } from '@kovani/app/ui-components/lists/ListEnds';
import {
  type EventRedirection,
  KvScrollView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { homeBlocks } from './homeBlocks';
import { PracticeReminderCard, TopicGroupGrid } from './homeCards';
import { PracticeDppCarousel } from './PracticeDppCarousel';
import { ProgressSection } from './ProgressSection';
import { QuickPractice } from './QuickPractice';
import type { mapState } from './tabState';

/** They must be stable, because the blocks are memoised. */
interface Handlers {
  readonly handleEvent: EventRedirection;
  readonly gotoZelraSubscriptionPricing: () => void;
  readonly setReminder: () => void;
  readonly dismissReminder: () => void;
  readonly handleXPRankClick: () => void;
  readonly handleStreakOnPress: () => void;
  readonly handleSetDailyGoal: () => void;
  readonly fetchQuickPracticeQuestions: () => void;
  readonly onDppCardButtonPress: (card: DppCard) => void;
  readonly onSuggestionCardStartPress: (set: PracticeSuggestion) => void;
  /**
   * Unlike the handler for starting, this one returns a promise.
   */
  readonly onSuggestionCardResumePress: (set: PracticeSuggestion) => Promise<void>;
  readonly gotoPracticeTopicScreen: (uid: string, name: string) => void;
}

interface Props {
  /**
   * Derived from `mapState`, so a field that is added or removed there changes this type too.
   */
  readonly tab: ReturnType<typeof mapState>;
  /** Undefined if they could not be loaded. */
  readonly levelDetails: LevelDetails | undefined;
  readonly isD7Flow: boolean;
  /**
   * The parent's own flag. It hides the reminder even while the tab's state still asks for it.
   */
  readonly isReminderDismissed: boolean;
  readonly on: Handlers;
  /** Given once loading has ended; offered if a block is still missing. */
  readonly onRetry?: () => void;
}

export function PracticeTabContent({ tab, levelDetails, isD7Flow, isReminderDismissed, on, onRetry }: Props) {
  const { user, goalUid, goalName, goalDetails, goalInfo, pendingPayment } = tab;
  // Suggestions default to an empty list because their count is needed below. The other two stay
  // undefined when missing, which is how a failed load is told from an empty result.
  const { suggestions = [], dppCards, topologies } = tab;
  const { isExpired, isLight, isPaymentDue } = goalAccess(user, goalUid, pendingPayment);
  // Details that haven't loaded count as "not a GTP goal", because the comparison with `true`
  // turns undefined into false.
  const shows = homeBlocks({
    isGtpGoal: goalDetails?.isGtpGoal === true,
    isSubscribed: tab.isSubscribed,
    isExpired,
    isLight,
    isD7Flow,
    showReminderCard: tab.showReminderCard && !isReminderDismissed,
    suggestionCount: suggestions.length,
  });
  // Missing details matter only if the progress block is due; otherwise nothing would be drawn
  // from them anyway.
  const isProgressMissing = shows.progress && !levelDetails;
  // Topics are needed for every learner, problem sets just where their block is due. An empty list
  // counts as loaded. Missing suggestions aren't reported, since they have become an empty list by
  // now.
  const isIncomplete = isProgressMissing || !topologies || (shows.problemSets && !dppCards);
  // Without `onRetry` loading is still going on, so the placeholder shows as fetching. It is
  // `false` when all is there, which renders nothing.
  const retry = isIncomplete && <MissingBlocks isFetching={!onRetry} onRetry={onRetry} />;
  // The placeholder takes the place of the progress block if that is missing and otherwise goes to
  // the end. The two conditions exclude each other, so it appears once even if several blocks are
  // missing. In the offer, a count of 120 gives "120+ Tests", while 0 or no count gives "More
  // Tests".
  return (
    <KvScrollView contentContainerStyle={styles.content}>
      {shows.offer && (
        <GetSubscriptionCard
          label="Access more than"
          title={`${goalInfo?.tests_count ? `${goalInfo.tests_count}+` : 'More'} Tests`}
          subtitle={goalName && `for ${goalName}`}
          isSubscriptionExpired={isExpired}
          isPendingPayment={isPaymentDue}
          goalUid={goalUid}
          onActionPress={on.gotoZelraSubscriptionPricing}
          handleEvent={on.handleEvent}
          style={styles.offer}
        />
      )}
      {shows.reminder && (
        <PracticeReminderCard onSetReminderPress={on.setReminder} dismissPress={on.dismissReminder} />
      )}
      {isProgressMissing && retry}
      {shows.progress && levelDetails && (
        <ProgressSection
          details={levelDetails}
          onLeaderboardPress={on.handleXPRankClick}
          onStreakPress={on.handleStreakOnPress}
          onDailyGoalPress={on.handleSetDailyGoal}
          eventRedirection={on.handleEvent}
        />
      )}
      {shows.quickPractice && <QuickPractice goalName={goalName} onPress={on.fetchQuickPracticeQuestions} />}
      {shows.problemSets && dppCards && (
        <PracticeDppCarousel
          data={dppCards}
          sectionTitle="From your educators"
          onDppCardButtonPress={on.onDppCardButtonPress}
        />
      )}
      {shows.suggestions && (
        <PracticeSuggestionSection
          hideExplore
          sectionTitle="Practice next"
          data={suggestions}
          onStartPress={on.onSuggestionCardStartPress}
          onResumePress={on.onSuggestionCardResumePress}
        />
      )}
      {topologies && (
        <TopicGroupGrid
          groups={topologies}
          onPress={on.gotoPracticeTopicScreen}
          eventRedirection={on.handleEvent}
        />
      )}
      {!isProgressMissing && retry}
    </KvScrollView>
  );
}

const styles = {
  content: { paddingBottom: T.SPACING_MEDIUM },
  offer: { margin: T.SPACING_SMALL },
} as const;
