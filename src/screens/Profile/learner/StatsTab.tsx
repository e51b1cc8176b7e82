import { CLICK_EVENT_NAMES as CLICKS } from '@kovani/app/analytics/clickNames';
import { SCREEN_LOAD_NAMES as LOADS } from '@kovani/app/analytics/loadNames';
import { learnerProperties } from '@kovani/app/analytics/profileEvents';
import { PROFILE_UI_KEYS as UI } from '@kovani/app/analytics/profileUiKeys';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { LeaderboardCard } from '@kovani/app/components/contest/LeaderboardCard';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { storage } from '@kovani/app/services/storage';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectMyRating, selectRatingLevels } from '@kovani/app/store/slices/contest';
import { minutesLeaderboard, selectOwnLeaderRow } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import { memo, useEffect, useState } from 'react';
import { LEADERBOARD_EXCERPT, LearnerStreakBlockType } from '../constants';
import { useReactionMark } from '../ProfileLayout';
import { type ProfilePage, timePress } from '../profilePage';
import { LearnerStatsGrid, ProgressCarousel } from './activityBlocks';
import { Dedications } from './Dedications';
import { LatestStreakBlock, StreakPlaceholder } from './LatestStreakBlock';
import { LearnerStreakBlock } from './LearnerStreakBlock';
import { VantorRatingCard } from './VantorRatingCard';
import { selectVantorGoal } from './vantorGoal';

interface Props {
  readonly page: ProfilePage;
  readonly data: UserProfile;
  readonly hasFailed: boolean;
}

export const StatsTab = memo(function StatsTab(props: Props) {
  const { page } = props;
  const isLocked = useRootSelector((state) => !selectUser(state)?.zelraSubscriptionUids.length);
  const goToCreditsScreen = () => navigationHelper.gotoCreditsHistory(page.navigation);
  return (
    <>
      <OfflineStatsCard />
      <Streak {...props} onCreditsPress={goToCreditsScreen} />
      <LearnerStatsGrid isLocked={isLocked} onCreditsPress={goToCreditsScreen} />
      <ProgressCarousel isLocked={isLocked} />
      <Dedications page={page} />
      <Leaderboard page={page} />
      <VantorGraph page={page} />
    </>
  );
});

const OFFLINE_CARD_DISMISSED = 'offlineStatsCardShown';

function OfflineStatsCard() {
  const styles = sheets(useKvTheme());
  const [showOfflineStatsCard, setShowOfflineStatsCard] = useState(false);
  useEffect(() => {
    storage.get(OFFLINE_CARD_DISMISSED).then((stored) => setShowOfflineStatsCard(stored !== 'true'));
  }, []);
  // The analytics side expects this spelling.
  useReactionMark(LOADS.OFFLINE_STATS_CARD_TOGGLE_RESOLVED, showOfflineStatsCard, {
    isVisble: showOfflineStatsCard,
  });
  if (!showOfflineStatsCard) return null;

  function toggleOfflineStatsCardFlag() {
    timePress(CLICKS.OFFLINE_STATS_CARD_TOGGLE, LOADS.OFFLINE_STATS_CARD_TOGGLE_RESOLVED);
    setShowOfflineStatsCard(false);
    storage.set(OFFLINE_CARD_DISMISSED, 'true');
  }
  return (
    <KvTouchable onPress={toggleOfflineStatsCardFlag} style={styles.offline}>
      <KvView style={styles.texts}>
        <P bold color="primary" text="Offline stats not included" />
        <Span text="Offline watch minutes are not computed in stats." />
        <P bold text="Got it" style={styles.link} />
      </KvView>
      <KvView style={styles.frame}>
        <Icon kvIcon name="connection-bad" color="secondary" />
      </KvView>
    </KvTouchable>
  );
}

function Streak({ page, data, hasFailed, onCreditsPress }: Props & { readonly onCreditsPress: () => void }) {
  const user = useRootSelector(selectUser);
  const history = useRootSelector((state) => state.profile.dailyTaskHistory);
  const streakStatus = useRootSelector((state) => state.creditStreak.streakStatus);
  const latestStreak = useRootSelector((state) => state.creditStreak.latestStreak);
  const report = (uiKey: string, blockType: string) =>
    page.report(uiKey, { ...learnerProperties(data), [KEYS.PROFILE_BLOCK_TYPE]: blockType });

  function onStreakPress(blockType: string) {
    report(UI.LEARNER_STREAKS_BLOCK_CLICKED, blockType);
    timePress(CLICKS.ON_STREAK_HISTORY_PRESS, LOADS.DAILY_STREAK_SCREEN_LOAD);
    navigationHelper.gotoStreakHistoryScreen(page.navigation, false, blockType);
  }
  function onInfoPress() {
    report(UI.LEARNER_STREAKS_ABOUT_CLICKED, LearnerStreakBlockType.LEARNING_STREAK);
    navigationHelper.gotoInfoScreen(page.navigation);
  }

  if (streakStatus && history) {
    return (
      <LearnerStreakBlock
        {...{ streakStatus, onStreakPress, onInfoPress }}
        dailyTaskHistory={history}
        userDateJoined={readText(user?.dateJoined)}
      />
    );
  }
  if (!hasFailed) return <StreakPlaceholder />;
  return (
    streakStatus &&
    latestStreak && (
      <LatestStreakBlock
        {...{ streakStatus, latestStreak, onStreakPress, onCreditsPress }}
        credits={user?.credits ?? 0}
      />
    )
  );
}

function Leaderboard({ page }: Pick<Props, 'page'>) {
  const goal = usePageGoal();
  const goalUid = goal?.uid ?? '';
  const leaders = useRootSelector(
    (state) => minutesLeaderboard.select(state, goalUid, ...LEADERBOARD_EXCERPT).results,
  );
  const own = useRootSelector((state) => selectOwnLeaderRow(state, goalUid, '30DAYS'));
  if (!own) return null;
  const [duration, count] = LEADERBOARD_EXCERPT;
  return (
    <>
      <Divider />
      <LeaderboardCard
        showGoalName
        showSubtitle
        goalName={goal?.name}
        duration={duration}
        leaderboardList={leaders.slice(0, count)}
        currentUser={own}
        seeLeaderboardPress={() => navigationHelper.gotoLeaderBoard(page.navigation, goalUid)}
      />
    </>
  );
}

function VantorGraph({ page }: Pick<Props, 'page'>) {
  const pageGoalUid = usePageGoal()?.uid;
  const goal = useRootSelector((state) => selectVantorGoal(state, pageGoalUid));
  const rating = useRootSelector((state) => goal && selectMyRating(state, goal.uid));
  const levels = useRootSelector((state) => goal && selectRatingLevels(state, goal.uid)?.levels);
  if (!goal || !rating?.graph.length || !levels) return null;
  return (
    <>
      <Divider />
      <VantorRatingCard
        goalName={goal.name}
        graphData={rating.graph}
        levels={levels}
        ratingPointsDifference={rating.ratingChange}
        duration={rating.days}
        onBlockPress={() => navigationHelper.gotoMyContestRatingScreen(page.navigation, goal.uid, true)}
      />
    </>
  );
}

const sheets = themedSheets((colors) => {
  const frame = {
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
  };
  return {
    offline: {
      ...frame,
      flexDirection: 'row',
      alignItems: 'center',
      gap: T.SPACING_SMALL,
      margin: T.SPACING_SMALL,
      marginBottom: T.SPACING_TINY,
      padding: T.SPACING_SMALL,
    },
    texts: { flex: 1, gap: T.SPACING_MINIMUM },
    link: { color: colors.success },
    frame: { ...frame, padding: T.SPACING_XSMALL },
  };
});
