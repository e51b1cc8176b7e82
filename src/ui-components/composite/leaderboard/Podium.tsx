import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import { KvImageBackground, KvTouchable, KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { P } from '../../primitives/texts';
import { LeaderAvatar, type LeaderProps } from './LeaderRow';

/** Positions in the ranking, from left to right. */
const PLACES = [1, 0, 2];
export const PODIUM_SIZE = PLACES.length;

/** One place of a podium; `rankIndex` counts from 0. */
export function TopLeaderCard(props: LeaderProps & { readonly rankIndex: number }) {
  const { leader, badge, rankIndex, onPress, children } = props;
  const size = rankIndex === 0 ? T.THUMBNAIL_WIDTH : scaledSize(60);
  return (
    <KvTouchable disabled={!onPress} style={STYLES.card} onPress={onPress}>
      <KvView style={STYLES.avatar}>
        <LeaderAvatar leader={leader} badge={badge} size={size} />
      </KvView>
      <P bold color="primary" numberOfLines={1} text={leader.fullName} />
      {children}
    </KvTouchable>
  );
}

interface Props<Entry> {
  /** Best first. A place without a learner stays empty. */
  readonly leaders: readonly Entry[];
  /** Returns a `TopLeaderCard`. */
  readonly renderPlace: (leader: Entry, rankIndex: number) => ReactNode;
}

/** The first three learners, with the first in the middle. */
export const Podium = <Entry,>({ leaders, renderPlace }: Props<Entry>) => (
  <KvImageBackground source={{ uri: getImageUrl('confetti.png') }} style={STYLES.podium}>
    {PLACES.map((rankIndex) => (
      <KvView key={rankIndex} style={STYLES.place}>
        {leaders[rankIndex] && renderPlace(leaders[rankIndex], rankIndex)}
      </KvView>
    ))}
  </KvImageBackground>
);

const STYLES = {
  podium: {
    flexDirection: 'row',
    minHeight: scaledSize(210),
    paddingVertical: T.SPACING_MEDIUM,
    paddingHorizontal: T.SPACING_TINY,
  },
  place: { flex: 1 },
  card: { alignItems: 'center', gap: T.SPACING_DWARF, paddingHorizontal: T.SPACING_MINIMUM },
  avatar: {
    height: T.THUMBNAIL_WIDTH + T.SPACING_XSMALL,
    justifyContent: 'flex-end',
    marginBottom: T.SPACING_MINIMUM,
  },
} as const;
