/*
 * Draws a podium of up to three entries, and the capsule with a learner's score that the rows of
 * the class ranking use as well. The podium has two modes: for the class it adds a capsule to each
 * entry and confetti behind the learner's own picture, and for one poll it shows only the time
 * taken. The entries must come sorted by rank, because a place is turned straight into an index.
 */
import { KvText, KvTextUnscaled } from '@kovani/class-player/kit/KvText';
import { AvatarWithBorder } from '@kovani/class-player/kit/PlayerAvatar';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import type { LeaderBoardEntry } from '@kovani/class-player/store/slices/poll';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { capitalize } from '@kovani/class-player/utils/texts';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { formatTimeTaken, POLL_COLORS, toTenths } from './pollLook';

/**
 * Listed from left to right as on the screen, so the winner stands in the middle with the largest
 * picture. The confetti takes its colours from here too.
 */
const PLACES = [
  { place: 2, size: 40, color: '#EA894A' },
  { place: 1, size: 64, color: '#F1C119' },
  { place: 3, size: 40, color: '#4BE2E1' },
] as const;

interface Props {
  /**
   * Best entry first. Entries after the third are ignored.
   */
  readonly stats: readonly LeaderBoardEntry[];
  /** The toppers of one poll, on the summary's dark ground; otherwise those of the class. */
  readonly inLeaderBoardStats?: boolean;
}

export function LeaderBoardToppers({ stats, inLeaderBoardStats: isPoll = false }: Props) {
  const { WHITE } = usePlayerTheme();
  const userId = useClassSelector(({ classData }) => classData.userId);
  return (
    <View style={STYLES.podium}>
      {PLACES.map(({ place, size, color }) => {
        // Place 2 stands first on the screen but reads `stats[1]`.
        const entry = stats[place - 1];
        // An empty column keeps its width, so a single winner still stands in the middle.
        if (!entry) return <View key={place} style={STYLES.column} />;
        const isOwn = entry.uid === userId;
        // The confetti is drawn at twice the picture's size, 128 for the winner's 64. It is
        // positioned absolutely, so it doesn't make the column any larger.
        return (
          <View key={place} accessible style={STYLES.column}>
            <View style={STYLES.picture}>
              {isOwn && !isPoll && <Celebration size={size * 2} />}
              <AvatarWithBorder
                size={size}
                name={entry.name}
                avatar={entry.imageUrl}
                borderConfig={{ thickness: 2, gap: 2, radius: size / 2, color: WHITE }}
              />
            </View>
            <KvTextUnscaled weight="bold" style={[STYLES.place, { backgroundColor: color }]}>
              {place}
            </KvTextUnscaled>
            <ThemedText
              numberOfLines={1}
              size={isPoll ? 11 : 12}
              weight={isPoll ? 'normal' : 'bold'}
              color={isPoll ? 'WHITE' : 'TEXT_PRIMARY'}
              style={STYLES.name}
            >
              {isOwn ? 'You' : capitalize(entry.name)}
            </ThemedText>
            <View style={STYLES.result}>
              {!isPoll && <StatCapsule entry={entry} />}
              {isPoll && entry.timeTaken > 0 && (
                <ThemedText size={11} weight="bold" color="WHITE">
                  {formatTimeTaken(entry.timeTaken)}
                </ThemedText>
              )}
            </View>
          </View>
        );
      })}
    </View>
  );
}

/**
 * Fourteen steps of π/7 make one full circle, and the dots alternate between an outer and an inner
 * ring. In the 100 by 100 view box the picture itself reaches 25 from the centre, so dots at 31
 * and 37 lie around it. They are computed once, when the module loads.
 */
const CONFETTI = Array.from({ length: 14 }, (_, at) => {
  const [angle, distance] = [(at * Math.PI) / 7, at % 2 ? 31 : 37];
  return {
    cx: 50 + distance * Math.cos(angle),
    cy: 50 + distance * Math.sin(angle),
    r: at % 2 ? 1.4 : 2,
    fill: PLACES[at % 3]?.color,
  };
});

/**
 * Each dot has its own angle, so its coordinates can serve as a unique key.
 */
function Celebration({ size }: { readonly size: number }) {
  return (
    <View style={STYLES.celebration}>
      <Svg width={size} height={size} viewBox="0 0 100 100">
        {CONFETTI.map((dot) => (
          <Circle key={`${dot.cx} ${dot.cy}`} {...dot} />
        ))}
      </Svg>
    </View>
  );
}

/** Correct answers out of all, and the average time per correct answer. */
export function StatCapsule({
  entry,
  useInFooter = false,
}: {
  readonly entry: LeaderBoardEntry;
  readonly useInFooter?: boolean;
}) {
  const { GREEN, BG_LIGHT } = usePlayerTheme();
  const { totalTimeTaken, correctAnswerCount, totalQuestions } = entry;
  // A zero or missing figure leaves out the whole capsule. This also keeps the division below from
  // running with no correct answers.
  if (!totalTimeTaken || !correctAnswerCount || !totalQuestions) return null;
  // The footer has a dark ground in every theme, so its colours are fixed and don't come from the
  // theme.
  const color = useInFooter ? 'WHITE' : 'TEXT_SECONDARY';
  return (
    <View style={STYLES.capsule}>
      <ThemedText color={color}>
        <KvText
          weight="bold"
          style={{ color: useInFooter ? POLL_COLORS.RIGHT : GREEN }}
        >{`${correctAnswerCount} `}</KvText>
        {`/${totalQuestions}`}
      </ThemedText>
      <ThemedText
        size={10}
        centered
        color={color}
        style={[STYLES.chip, { backgroundColor: useInFooter ? '#FFFFFF26' : BG_LIGHT }]}
      >
        {`${toTenths(totalTimeTaken / correctAnswerCount)}s`}
      </ThemedText>
    </View>
  );
}

/**
 * The negative margin of `place` is half its line height, which puts the number over the picture's
 * lower edge. `result` has a minimum height because the columns are aligned at the bottom: an
 * entry without a time or capsule would otherwise sit lower than the others.
 */
const STYLES = StyleSheet.create({
  podium: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'center' },
  column: { flexBasis: 100, flexGrow: 1, maxWidth: 130, alignItems: 'center' },
  picture: { alignItems: 'center', justifyContent: 'center' },
  celebration: { position: 'absolute' },
  place: {
    width: 18,
    marginTop: -9,
    borderRadius: 9,
    fontSize: 11,
    lineHeight: 18,
    textAlign: 'center',
    color: POLL_COLORS.SUMMARY,
  },
  name: { maxWidth: 96, marginTop: 2 },
  result: { minHeight: 18 },
  capsule: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  chip: { minWidth: 36, paddingHorizontal: 4, paddingVertical: 1, borderRadius: 8 },
});
