/*
 * Renders the summary as a single scrolling list: the card as its header, a pinned row of tabs,
 * then leaderboard places or questions. The active tab decides which rows are built. Without data
 * for it, the placeholder appears as the footer and the tabs stay in reach. Leaderboard rows have
 * a fixed height, so their positions are calculated from the measured heights of the card and the
 * tabs, while the questions are left for the list to measure.
 */
import { type LeaderboardRow, modifyLeaderboardList } from '@kovani/app/components/liveQuiz/leaderboardRows';
import {
  QuizLeaderboardHeader,
  renderLeaderboardRow,
} from '@kovani/app/components/liveQuiz/QuizLeaderboardList';
import { contentIn, type QuizSolution } from '@kovani/app/models/liveQuiz';
import type User from '@kovani/app/models/User';
import type { QuizResults } from '@kovani/app/store/slices/liveQuiz';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import {
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { pickLanguage } from '@kovani/app/utils/pickLanguage';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { type ReactElement, useMemo, useRef } from 'react';
import { FlatList, type LayoutChangeEvent } from 'react-native';
import { ExpandableQuestionItem } from './ExpandableQuestionItem';
import type { SummaryValues } from './summaryValues';

interface Props {
  readonly card: ReactElement;
  readonly tabs: readonly string[];
  readonly activeTab: number;
  readonly onTabChange: (index: number) => void;
  readonly values: SummaryValues;
  /** Absent for a host. */
  readonly player?: User | null;
  readonly results: Pick<QuizResults, 'quizSolutions' | 'userAnswers'>;
  readonly language?: number;
  /** Shown while the active tab has no data. */
  readonly placeholder: ReactElement;
}

/**
 * The kinds are told apart by their properties: `isTabs`, `solution`, or neither for a place on
 * the leaderboard. A further kind needs a property of its own and a branch in `renderRow`.
 */
type Row =
  | { readonly key: 'tabs'; readonly isTabs: true }
  | LeaderboardRow
  | { readonly key: string; readonly id: number; readonly solution: QuizSolution };

const TABS: Row = { key: 'tabs', isTabs: true };
/** The card is the list's first child. */
const PINNED = [1];

/**
 * Used both for the style of a row and for its calculated offset. The two must stay equal, or the
 * list would place rows where they are not.
 */
const LEADER_HEIGHT = scaledSize(39);

/** The card, the pinned tabs and the active tab's rows as one virtualised list. */
export function SummaryList(props: Props) {
  const { card, tabs, activeTab, onTabChange, values, player, results, language, placeholder } = props;
  const { leaderboard, rank, score, avatar } = values;
  const { quizSolutions, userAnswers } = results;
  const { bg } = useKvTheme().colors;

  // Undefined means that the data has not arrived and brings up the placeholder. An empty array
  // counts as loaded and shows no rows.
  const rows = useMemo((): readonly Row[] | undefined => {
    if (activeTab === 1)
      return quizSolutions?.map((solution, index) => ({ key: solution.uid, id: index + 1, solution }));
    // The learner's own entry, put together from the profile and the quiz's values. An empty
    // avatar among the values also falls back to the profile's, hence `||`. For a host there is no
    // such entry.
    const own = player
      ? {
          userUid: player.uid || '',
          name: player.fullName,
          avatar: avatar || (player.avatar ?? ''),
          rank,
          score,
        }
      : undefined;
    return leaderboard && modifyLeaderboardList(leaderboard, 0, own);
  }, [activeTab, quizSolutions, leaderboard, player, avatar, rank, score]);
  // The tabs come first whether or not there are rows, which `PINNED` and `leaderLayout` rely on.
  const data = useMemo(() => [TABS, ...(rows ?? [])], [rows]);

  // A ref, not state: a new measurement causes no rendering, and `leaderLayout` reads the current
  // numbers when the list asks. Both are 0 until the first layout.
  const heights = useRef({ card: 0, tabs: 0 }).current;
  const measure =
    (part: keyof typeof heights) =>
    ({ nativeEvent }: LayoutChangeEvent) => {
      // With a point to spare: if the rows seem to end above the screen's edge, the last ones come late.
      heights[part] = nativeEvent.layout.height + 1;
    };

  /** Spares the list from measuring each of a thousand equal rows. */
  function leaderLayout(_rows: unknown, index: number) {
    // Index 0 is the row of tabs, right below the card. With stored heights of 201 and 81 and
    // places 40 high, index 3 starts at 201 + 81 + 2 * 40 = 362.
    if (index === 0) return { index, length: heights.tabs, offset: heights.card };
    return {
      index,
      length: LEADER_HEIGHT,
      offset: heights.card + heights.tabs + (index - 1) * LEADER_HEIGHT,
    };
  }

  function answerTypeOf(uid: string) {
    // No result is claimed for a host, or before the answers have arrived.
    if (!player || !userAnswers) return undefined;
    // The answers are there but hold none for this question, so the learner missed it.
    if (!userAnswers[uid]) return 'missing';
    return userAnswers[uid].isCorrect ? 'correct' : 'wrong';
  }

  function renderRow({ item }: { readonly item: Row }) {
    if ('isTabs' in item) {
      return (
        <KvView style={{ backgroundColor: bg }} onLayout={measure('tabs')}>
          <Tabs tabs={tabs} active={activeTab} onPress={onTabChange} showTabsContent={false} />
          {activeTab === 0 && rows && <QuizLeaderboardHeader />}
        </KvView>
      );
    }
    // The style gives the row the height that `leaderLayout` counts on.
    if (!('solution' in item)) return renderLeaderboardRow(item, STYLES.leader);
    const { uid, content, solution } = item.solution;
    // Picked from the question's content and used for the solution too, so both are asked for in
    // the same language.
    const shown = pickLanguage(content, language);
    return (
      <ExpandableQuestionItem
        id={item.id}
        question={contentIn(content, shown)}
        solution={contentIn(solution, shown)}
        answerType={answerTypeOf(uid)}
      />
    );
  }

  // `getItemLayout` is given for the leaderboard alone, since questions differ in height and grow
  // when opened.
  return (
    <FlatList
      data={data}
      renderItem={renderRow}
      ListHeaderComponent={<KvView onLayout={measure('card')}>{card}</KvView>}
      ListFooterComponent={rows ? undefined : placeholder}
      ListFooterComponentStyle={STYLES.footer}
      getItemLayout={activeTab === 0 ? leaderLayout : undefined}
      stickyHeaderIndices={PINNED}
      initialNumToRender={14}
      windowSize={5}
      showsVerticalScrollIndicator={false}
    />
  );
}

const STYLES = KvStyleSheet.create({
  leader: { height: LEADER_HEIGHT },
  footer: { paddingTop: T.SPACING_XLARGE },
});
