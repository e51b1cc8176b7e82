/*
 * Shows how a closed poll went: the podium with the three toppers, and under it a line about the
 * learner's own result. The sheet slides up inside a clipping view and is unmounted once it is
 * hidden. The same facts about the poll also make the sentence for screen readers, so the spoken
 * and the visible result follow one rule for who counts as a topper.
 */
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { Illustration } from '@kovani/class-player/kit/Illustration';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { KvText } from '@kovani/class-player/kit/KvText';
import { PlayerAvatar } from '@kovani/class-player/kit/PlayerAvatar';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { isSameId } from '@kovani/class-player/utils/isSameId';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { Animated, StyleSheet, View } from 'react-native';
import { LeaderBoardToppers } from './LeaderBoardToppers';
import { formatTimeTaken, POLL_COLORS, POLL_DRAWINGS } from './pollLook';
import { correctChoiceOf, type Poll } from './pollMachine';

interface Props {
  readonly poll: Poll;
  readonly show: boolean;
  readonly closePoll: () => void;
}

/**
 * Needs a full podium, so with two toppers nobody counts as one, not even the learner in first
 * place. Without stats of the learner, no entry with a uid matches.
 */
const isTopper = ({ toppers, userStats }: Poll) =>
  toppers.length === 3 && toppers.some(({ uid }) => uid === userStats?.uid);

/** What screen readers say when a poll that the learner has answered is over. They have said the verdict already. */
export function spokenResult(poll: Poll): string {
  // A missing rank becomes 0 and adds nothing, which leaves just "Poll closed". Rank 7 gives "Poll
  // closed. Your rank: 7".
  const rank = poll.userStats?.rank ?? 0;
  const result = isTopper(poll) ? 'You made it to top 3' : rank > 0 && `Your rank: ${rank}`;
  return ['Poll closed', result].filter(Boolean).join('. ');
}

/** The toppers of a closed poll and the learner's own result. */
export function PollSummary({ poll, show, closePoll }: Props) {
  // PollController copies these from the poll into the store each time it publishes one.
  const toppers = useClassSelector((state) => state.poll.leaderBoardStats);
  const { progress, isMounted } = useSlide(show, 250);
  // `isMounted` outlasts `show`, so the sheet can slide down before it goes.
  if (!isMounted) return null;
  // With fewer than three toppers the podium is left out together with its close button, and only
  // the own result remains.
  const hasPodium = toppers.length === 3;
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [200, 0] });
  return (
    <View style={STYLES.clip}>
      <Animated.View style={[STYLES.sheet, { transform: [{ translateY }] }]}>
        {hasPodium && <LeaderBoardStats toppers={toppers} closePoll={closePoll} />}
        <OwnResult poll={poll} />
      </Animated.View>
    </View>
  );
}

function LeaderBoardStats({ toppers, closePoll }: Pick<Poll, 'toppers'> & Pick<Props, 'closePoll'>) {
  const { WHITE } = usePlayerTheme();
  return (
    <View style={STYLES.podium}>
      <ThemedText size={14} weight="semibold" color="WHITE" centered>
        {' Poll Summary '}
      </ThemedText>
      <LeaderBoardToppers stats={toppers} inLeaderBoardStats />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="Close"
        hitSlop={14}
        onPress={closePoll}
        style={STYLES.close}
      >
        <KvIcon name="close" size={18} color={WHITE} />
      </Pressable>
    </View>
  );
}

function OwnResult({ poll }: { readonly poll: Poll }) {
  const correct = correctChoiceOf(poll);
  // Nothing can be said about the learner without their stats, nor about right and wrong before
  // the correct choice is known.
  if (!poll.userStats || !correct) return null;
  const { name, imageUrl, choiceId, rank, timeTaken } = poll.userStats;
  const isRight = isSameId(choiceId, correct.id);
  // A plain function and not a component, since one defined in here would be a new type in every
  // render and mount its text again.
  const figure = (label: string, value: string) => (
    <ThemedText color="WHITE">
      {label}
      <KvText weight="bold">{value}</KvText>
    </ThemedText>
  );
  // A place among the toppers comes before any other message.
  if (isTopper(poll)) {
    return (
      <View style={STYLES.own}>
        <Illustration drawing={POLL_DRAWINGS.yay} height={22} />
        <ThemedText weight="semibold" color="WHITE">
          Yay! You made it to top 3
        </ThemedText>
      </View>
    );
  }
  // A wrong answer shows only the correct one, without rank or time. A right answer shows the
  // figures above 0: rank 12 with time 0 gives just the rank, and with neither there is the praise
  // instead.
  return (
    <View style={STYLES.own}>
      <PlayerAvatar size={22} name={name} avatar={imageUrl} />
      {!isRight && <ThemedText color="WHITE">{`Uh oh! ${correct.answer} is the correct answer`}</ThemedText>}
      {isRight && rank > 0 && figure('Your rank: ', String(rank))}
      {isRight && timeTaken > 0 && figure('Time taken: ', formatTimeTaken(timeTaken))}
      {isRight && rank <= 0 && timeTaken <= 0 && <ThemedText color="WHITE">Nicely done!</ThemedText>}
    </View>
  );
}

const STYLES = StyleSheet.create({
  clip: { overflow: 'hidden' },
  sheet: { backgroundColor: POLL_COLORS.SUMMARY },
  podium: { gap: 6, padding: 8 },
  close: { position: 'absolute', top: 10, right: 12 },
  own: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    backgroundColor: '#00000040',
  },
});
