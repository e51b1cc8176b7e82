import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type { Navigation } from '@kovani/app/navigation/types';
import { useRootDispatch } from '@kovani/app/store/hooks';
import {
  type Board,
  fetchLeaderboardGraphDetails,
  fetchLeaderboardSelfDetails,
  selectOwnXp,
  selectXpGraph,
} from '@kovani/app/store/slices/practiceSet';
import { practiceLeaderboard } from '@kovani/app/store/slices/practiceSet/lists';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { SplitAreaChart } from '@kovani/app/ui-components/charts/SplitAreaChart';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';

export const WEEKLY = 7;
export const ALL_TIME = -1;

type Leader = ReturnType<typeof practiceLeaderboard.select>['results'][number];

function LeaderRow({ name, avatar, level, percentile, score }: Omit<Leader, 'username'>) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.row}>
      <KvView style={styles.portrait}>
        <Avatar uri={avatar} size="medium" />
        <KvView style={[styles.level, { backgroundColor: level.color_code }]}>
          <Span bold color="white_pure" text={`LV ${level.index || 1}`} style={styles.levelText} />
        </KvView>
      </KvView>
      <KvView style={styles.texts}>
        <H3 text={name} numberOfLines={1} />
        {percentile !== undefined && <Span text={`${Math.round(percentile)}th percentile`} />}
      </KvView>
      {score !== undefined && <H3 text={`${formatUtils.commas(score)} XP`} />}
    </KvView>
  );
}

const renderLeader = (leader: Leader) => <LeaderRow {...leader} />;

interface Props extends Board {
  readonly navigation: Navigation;
  readonly isSubscribed: boolean;
}

function Header({ navigation, isSubscribed, ...board }: Props) {
  const styles = sheets(useKvTheme());
  const graph = useSelector((state: RootState) => selectXpGraph(state, board));
  const xp = useSelector((state: RootState) => selectOwnXp(state, board)?.score);
  const [wasShown, setWasShown] = useState(false);
  useEffect(() => navigation.addListener('focus', () => setWasShown(true)).remove, [navigation]);
  if (!graph) return null;
  const period = board.duration === WEEKLY ? 'in the last 7 days' : 'till date';
  const earned = xp === undefined ? '' : `You have earned ${formatUtils.commas(xp)} XP ${period}. `;
  return (
    <KvView style={styles.header}>
      <KvView style={styles.chart}>
        {wasShown && <SplitAreaChart heights={graph.heights} split={graph.ownIndex} />}
      </KvView>
      {isSubscribed ? (
        <KvText>
          <P text={earned} />
          {graph.percentile !== undefined && (
            <>
              <P text="You’re doing better than " />
              <P bold color="primary" text={`${Math.round(graph.percentile)}% learners`} />
              <P text="." />
            </>
          )}
        </KvText>
      ) : (
        <P text="To earn XPs, please upgrade your subscription." />
      )}
      <H2 text="Top learners" style={styles.heading} />
      <Span text="Updates every 30 minutes" />
    </KvView>
  );
}

export function PracticeXpLeaderboardTab(props: Props) {
  const { goalUid, duration } = props;
  const board = { goalUid, duration };
  const styles = sheets(useKvTheme());
  const dispatch = useRootDispatch();
  const user = useSelector(selectUser);
  const list = useSelector((state: RootState) => practiceLeaderboard.select(state, goalUid, duration));
  const own = useSelector((state: RootState) => selectOwnXp(state, board));
  const [refreshing, setRefreshing] = useState(false);

  function load() {
    dispatch(fetchLeaderboardSelfDetails(board));
    dispatch(fetchLeaderboardGraphDetails(board));
    return dispatch(practiceLeaderboard.refresh(goalUid, duration));
  }

  const start = useEffectEvent(() => {
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.PRACTICE_LEADERBOARD_SCREEN_LOAD);
    if (goalUid) load();
  });
  useEffect(() => start(), []);

  return (
    <>
      <PaginatedList
        id={`leaderboard_${duration}`}
        paginate={list}
        keyProperty="username"
        header
        renderHeader={() => <Header {...props} />}
        renderItem={renderLeader}
        loadMore={() =>
          list.pageCount === 0 ? load() : dispatch(practiceLeaderboard.loadMore(goalUid, duration))
        }
        refreshing={refreshing}
        onRefresh={() => {
          setRefreshing(true);
          load().then(() => setRefreshing(false));
        }}
        renderEmpty={list.loaded}
        emptyMsg="Nobody has earned XP yet"
      />
      {own && user && (
        <KvView style={styles.own}>
          <LeaderRow {...own} name={user.name} avatar={user.avatar} />
        </KvView>
      )}
    </>
  );
}

const sheets = themedSheets((colors) => ({
  header: { gap: T.SPACING_MINIMUM, padding: T.SPACING_SMALL },
  chart: { height: 150, marginBottom: T.SPACING_XSMALL },
  heading: { marginTop: T.SPACING_SMALL },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_TINY,
  },
  portrait: { alignItems: 'center' },
  level: { marginTop: -T.SPACING_TINY, paddingHorizontal: 6, borderRadius: T.BORDER_RADIUS_BIG },
  levelText: { fontSize: T.fontSize10 },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  own: { elevation: 20, borderTopWidth: 1, borderTopColor: colors.divider, backgroundColor: colors.cardBg },
}));
