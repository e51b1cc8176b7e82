/*
 * Draws the class ranking from the store's poll slice over the whole area, for as long as the
 * slice's visibility flag is set. The exported component checks only that flag, so the selectors
 * and the back key handler of the panel exist only while it is open. The panel hands the entries
 * to the podium, lists the places after it as rows, and ends with a footer about the learner's own
 * standing. The close button and the back key dispatch the same action, and the panel goes once
 * the flag turns false.
 */
import { Illustration } from '@kovani/class-player/kit/Illustration';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerAvatar } from '@kovani/class-player/kit/PlayerAvatar';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { closeGlobalLeaderBoard, type LeaderBoardEntry } from '@kovani/class-player/store/slices/poll';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { capitalize } from '@kovani/class-player/utils/texts';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { ScrollView, StyleSheet, View } from 'react-native';
import { LeaderBoardToppers, StatCapsule } from './LeaderBoardToppers';
import { POLL_COLORS, POLL_DRAWINGS } from './pollLook';

/**
 * LeaderBoardToppers draws these places, so the rows below it start at index 3 of the entries.
 */
const PODIUM = 3;
/**
 * The last place that gets a row. Entries after it are still searched for the learner's own place.
 */
const LISTED = 10;

/** The class's ranking over all its polls, while the educator shares it. */
export function GlobalLeaderBoard() {
  return useClassSelector(({ poll }) => poll.isGlobalLeaderBoardVisible) ? <Panel /> : null;
}

function Panel() {
  const dispatch = useClassDispatch();
  const { BASE_1, BLACK, TEXT_SECONDARY } = usePlayerTheme();
  const entries = useClassSelector(({ poll }) => poll.globalLeaderBoardData);
  const userStats = useClassSelector(({ poll }) => poll.globalLeaderBoardUserStats);
  const userId = useClassSelector(({ classData }) => classData.userId);
  // `findIndex` gives -1 for a learner who isn't among the entries, so adding 1 makes that 0 and
  // otherwise a place counted from 1: index 4 is place 5.
  const place = entries.findIndex(({ uid }) => uid === userId) + 1;
  const isListed = place > 0 && place <= LISTED;
  // The position in the list wins over the rank in the stats. Place 0 has to fall through here,
  // which is why this is `||` and not `??`. Without either, the result is 0 and the footer row is
  // left out.
  const ownPlace = place || (userStats?.rank ?? 0);
  // For place 0 this reads index -1, which is undefined in an array, so the learner's own stats
  // are used instead.
  const ownEntry = entries[place - 1] ?? userStats;
  const close = () => dispatch(closeGlobalLeaderBoard());
  useBackKey(close);
  return (
    <View style={[STYLES.backdrop, { backgroundColor: `${BLACK}B3` }]}>
      <View testID="leaderboard" style={[STYLES.card, { backgroundColor: BASE_1 }]}>
        <View style={STYLES.header}>
          <Beginning label="Leaderboard" of="leaderboard">
            <ThemedText size={16} weight="semibold">
              Leaderboard
            </ThemedText>
          </Beginning>
          <Pressable accessibilityRole="button" accessibilityLabel="Close" hitSlop={14} onPress={close}>
            <KvIcon name="close" size={18} color={TEXT_SECONDARY} />
          </Pressable>
        </View>
        <ScrollView contentContainerStyle={STYLES.body}>
          {entries.length === 0 ? (
            <ThemedText centered color="TEXT_SECONDARY">
              Nobody has answered a poll yet.
            </ThemedText>
          ) : (
            <LeaderBoardToppers stats={entries} />
          )}
          {entries.slice(PODIUM, LISTED).map((entry, at) => (
            <Row key={entry.uid} entry={entry} place={PODIUM + at + 1} isOwn={entry.uid === userId} />
          ))}
        </ScrollView>
        {isListed && (
          <View style={[STYLES.row, STYLES.footer, STYLES.centred]}>
            <Illustration drawing={POLL_DRAWINGS.yay} height={28} />
            <ThemedText size={14} weight="semibold" color="WHITE">
              {place <= PODIUM ? 'Yay! You made it to top 3!' : 'Yay! You made it to the leaderboard!'}
            </ThemedText>
          </View>
        )}
        {!isListed && ownEntry && ownPlace > 0 && <Row entry={ownEntry} place={ownPlace} isOwn isFooter />}
      </View>
    </View>
  );
}

interface RowProps {
  /**
   * Counted from 1. The first row under the podium gets 3 + 0 + 1 = 4.
   */
  readonly entry: LeaderBoardEntry;
  readonly place: number;
  readonly isOwn: boolean;
  /**
   * Set for the row below the scrolling list, which shows a learner whose place is past the tenth
   * or who is missing from the entries.
   */
  readonly isFooter?: boolean;
}

/**
 * The order of the styles matters: the footer's background comes after the highlight of the own
 * row and replaces it, so the footer keeps its dark ground although `isOwn` is set there too.
 */
function Row({ entry, place, isOwn, isFooter = false }: RowProps) {
  const { IMPORTANT_FADED } = usePlayerTheme();
  const color = isFooter ? 'WHITE' : 'TEXT_PRIMARY';
  return (
    <View style={[STYLES.row, isOwn && { backgroundColor: IMPORTANT_FADED }, isFooter && STYLES.footer]}>
      <ThemedText weight="semibold" centered color={color} style={STYLES.place}>
        {place}
      </ThemedText>
      <PlayerAvatar size={isFooter ? 32 : 24} name={entry.name} avatar={entry.imageUrl} />
      <ThemedText
        size={13}
        numberOfLines={1}
        weight={isFooter ? 'bold' : 'normal'}
        color={color}
        style={STYLES.name}
      >
        {isOwn ? 'You ' : `${capitalize(entry.name)} `}
      </ThemedText>
      <StatCapsule entry={entry} useInFooter={isFooter} />
    </View>
  );
}

/**
 * `footer` serves both the congratulation and the learner's own row. Both stand outside the
 * ScrollView, so they stay in view while the list scrolls.
 */
const STYLES = StyleSheet.create({
  backdrop: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 12,
  },
  card: { width: 468, maxWidth: '100%', maxHeight: '100%', borderRadius: 12, overflow: 'hidden' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 20,
    paddingTop: 12,
    paddingBottom: 4,
  },
  body: { paddingTop: 16, paddingBottom: 12, gap: 2 },
  row: { minHeight: 36, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 20 },
  footer: { minHeight: 56, backgroundColor: POLL_COLORS.SUMMARY },
  centred: { justifyContent: 'center' },
  place: { minWidth: 22 },
  name: { flex: 1 },
});
