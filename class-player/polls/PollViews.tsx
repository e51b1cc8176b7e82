/*
 * Holds the parts of the poll panel: the timer, the choice buttons and the banner with the
 * verdict. They keep no poll state of their own and draw what the machine's poll says, with
 * `canChoose` deciding whether a choice can still be tapped. What they do keep is about
 * presentation: the time that was last announced, and the last banner, which has to stay readable
 * while it slides away.
 */
import { BriefBeginning } from '@kovani/class-player/kit/BriefBeginning';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { Illustration } from '@kovani/class-player/kit/Illustration';
import { KvTextUnscaled } from '@kovani/class-player/kit/KvText';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { isSameId } from '@kovani/class-player/utils/isSameId';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { secondsLeft, useSecondsLeft } from '@kovani/platform/ui/useSecondsLeft';
import { type ReactNode, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { POLL_COLORS, POLL_DRAWINGS } from './pollLook';
import { type BannerKind, canChoose, type Poll, type PollChoiceData } from './pollMachine';

/**
 * From this many seconds down, the bar has the warning colour.
 */
const HURRY_SECONDS = 5;
/**
 * Reaching this many seconds brings a second announcement of the time.
 */
const LAST_CALL_SECONDS = 10;
/**
 * The poll's deadlines are on the steady clock that PollController uses, so the countdown must
 * read the same one. It is defined out here so that each render passes the same object.
 */
const STEADY_CLOCK = { now: steadyNow };

export function PollTimer({ poll }: { readonly poll: Poll }) {
  // `totalBaseTime` is in seconds, as it is divided into the seconds left: 15 of 60 fill 25% of
  // the bar. If more seconds are left than that, the track cuts off the excess.
  const { endsAt, pausedAt, totalBaseTime } = poll;
  const { NEW_DIVIDER } = usePlayerTheme();
  const running = useSecondsLeft(endsAt, STEADY_CLOCK);
  // While paused, the time is measured from the moment of the pause and stands still: a poll
  // paused 12 seconds before its end stays at 12. The hook above runs all the same, since hooks
  // can't be skipped.
  const seconds = pausedAt === undefined ? running : secondsLeft(endsAt, pausedAt);
  const backgroundColor = seconds > HURRY_SECONDS ? POLL_COLORS.RIGHT : POLL_COLORS.WRONG;
  const title = (
    <ThemedText size={10} weight="bold" color="TEXT_SECONDARY">
      POLL
    </ThemedText>
  );
  return (
    <View style={STYLES.timer}>
      {canChoose(poll) ? (
        <PollBeginning poll={poll} seconds={seconds}>
          {title}
        </PollBeginning>
      ) : (
        title
      )}
      <View style={[STYLES.track, { backgroundColor: NEW_DIVIDER }]}>
        <View style={{ backgroundColor, height: '100%', width: `${(100 * seconds) / totalBaseTime}%` }} />
      </View>
      {/* Screen readers would stop here between the poll and its choices. */}
      <ThemedText aria-hidden weight="bold" style={STYLES.seconds}>{`${seconds}s`}</ThemedText>
    </View>
  );
}

interface BeginningProps {
  readonly poll: Poll;
  readonly seconds: number;
  readonly children: ReactNode;
}

function PollBeginning({ poll: { id, endsAt, choices }, seconds, children }: BeginningProps) {
  const isLastCall = seconds <= LAST_CALL_SECONDS;
  // The time is said again only when the poll is extended or about to end.
  const [said, setSaid] = useState({ endsAt, isLastCall, seconds });
  // Setting state during render makes React render again right away with the new value, and the
  // condition is false by then, so it doesn't loop. A poll that starts at 30 keeps "30 seconds" in
  // its label until 10 are left, then changes once to "10 seconds". Using `seconds` directly would
  // change the label every second.
  if (said.endsAt !== endsAt || said.isLastCall !== isLastCall) setSaid({ endsAt, isLastCall, seconds });
  const answers = choices.map(({ answer }) => answer);
  // Three answers A, B and C become "A, B or C". With a single answer the first part is empty and
  // is filtered out, so no stray "or" remains.
  const list = [answers.slice(0, -1).join(', '), answers.at(-1)].filter(Boolean).join(' or ');
  return (
    <BriefBeginning slidesIn label={`Poll: ${list}, ${said.seconds} seconds`} of={id}>
      {children}
    </BriefBeginning>
  );
}

interface ChoiceProps {
  readonly poll: Poll;
  readonly pollChoice: PollChoiceData;
  readonly onPollChosen: () => void;
}

export function PollChoiceButton({
  poll,
  pollChoice: { id, answer, percentage },
  onPollChosen,
}: ChoiceProps) {
  const { TEXT_PRIMARY, BASE_1, GREEN } = usePlayerTheme();
  const isOpen = canChoose(poll);
  const isSelected = isSameId(poll.selectedChoiceId, id);
  // Percentages stay hidden as long as the learner can still choose, even if the stats have
  // arrived.
  const showsResult = poll.hasStats && !isOpen;
  // The learner's choice turns to the wrong colour only when the answer is known. Until then
  // nothing is marked as wrong.
  const wrongColor = isSelected && poll.answer ? POLL_COLORS.WRONG : TEXT_PRIMARY;
  const isRight = poll.answer !== '' && answer === poll.answer;
  // Being right wins, so a correct choice by the learner is green.
  const color = isRight ? GREEN : wrongColor;
  // Spoken as one label, such as "B, 40%, right answer, your answer". Before the result there is
  // no label, and the visible answer text is read.
  const result = [answer, `${percentage}%`, isRight && 'right answer', isSelected && 'your answer'];
  return (
    <Pressable
      accessibilityRole="button"
      aria-selected={isSelected}
      aria-label={showsResult ? result.filter(Boolean).join(', ') : undefined}
      testID={`poll_choice_btn_${answer}`}
      disabled={!isOpen}
      hitSlop={8}
      onPress={onPollChosen}
      style={[
        STYLES.choice,
        !showsResult && [
          STYLES.outline,
          { borderColor: TEXT_PRIMARY },
          isSelected && { backgroundColor: TEXT_PRIMARY },
        ],
      ]}
    >
      {showsResult ? (
        <>
          <KvTextUnscaled numberOfLines={1} style={[STYLES.small, { color }]}>
            {answer}
          </KvTextUnscaled>
          <KvTextUnscaled
            weight="bold"
            testID={`poll_percentage_label_${answer}`}
            style={[STYLES.large, { color }]}
          >{`${percentage}%`}</KvTextUnscaled>
        </>
      ) : (
        <KvTextUnscaled
          weight="bold"
          numberOfLines={1}
          style={[STYLES.large, { color: isSelected ? BASE_1 : TEXT_PRIMARY }]}
        >
          {answer}
        </KvTextUnscaled>
      )}
    </Pressable>
  );
}

/**
 * The keys are the banner kinds of the machine, and the same key picks the drawing. `lead` goes in
 * front of the sentence with the correct answer.
 */
const BANNERS = {
  correct: { title: 'Nicely done!', color: POLL_COLORS.RIGHT, lead: '' },
  inCorrect: { title: 'Incorrect', color: POLL_COLORS.WRONG, lead: 'Uh oh! ' },
  timesUp: { title: 'Time’s up!', color: POLL_COLORS.WRONG, lead: '' },
  tooLate: { title: 'Too late', color: POLL_COLORS.WRONG, lead: '' },
} as const;

/** Covers the timer and the choices while there is a `type`. */
export function SelectedAnswerView({ type }: { readonly type: BannerKind | undefined }) {
  const { BASE_1 } = usePlayerTheme();
  const correctAnswer = useClassSelector(({ poll }) => poll.correctAnswer);
  // Slides on `type`, while the content below comes from `kind`, which keeps its value when `type`
  // is cleared.
  const { progress, isMounted } = useSlide(type !== undefined, 200);
  // The text stays while the banner goes down.
  const [kind, setKind] = useState(type);
  // Changes only for a new banner, never for undefined. React renders again at once, so the old
  // text isn't shown with the new type.
  if (type && type !== kind) setKind(type);
  // Either there has been no banner yet, or the last one has finished sliding out.
  if (!kind || !isMounted) return null;
  const { title, color, lead } = BANNERS[kind];
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [84, 0] });
  return (
    <Animated.View style={[STYLES.banner, { backgroundColor: BASE_1, transform: [{ translateY }] }]}>
      <Illustration drawing={POLL_DRAWINGS[kind]} height={32} />
      <LiveRegion style={STYLES.verdict}>
        <ThemedText size={14} weight="bold" style={{ color }}>
          {title}
        </ThemedText>
        {correctAnswer !== '' && (
          <ThemedText color="TEXT_SECONDARY">{`${lead}${correctAnswer} is the correct answer`}</ThemedText>
        )}
      </LiveRegion>
    </Animated.View>
  );
}

/**
 * `banner` fills its parent, which clips it while it moves. `seconds` has a minimum width, so the
 * bar doesn't jump when the count drops from 10 to 9.
 */
const STYLES = StyleSheet.create({
  timer: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingTop: 6 },
  track: { flex: 1, height: 4, borderRadius: 2, overflow: 'hidden' },
  seconds: { minWidth: 26, textAlign: 'right' },
  choice: {
    minWidth: 60,
    maxWidth: 240,
    minHeight: 32,
    marginHorizontal: 8,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  outline: { borderWidth: 1, borderRadius: 16 },
  small: { fontSize: 12, lineHeight: 14 },
  large: { fontSize: 14, lineHeight: 18 },
  banner: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
  },
  verdict: { maxWidth: '75%' },
});
