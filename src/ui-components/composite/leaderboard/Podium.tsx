import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import { KvImageBackground, KvTouchable, KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { P } from '../../primitives/texts';
import { LeaderAvatar, type LeaderProps } from './LeaderRow';

const THIRD = '33.33%';

/**
 * The areas of the places, best first. Browsers read them in this order, and Android from left to right, the wider of
 * two first: so the first place's area also lies behind the second's.
 */
const AREAS = [
  { width: '66.66%', marginLeft: 0, paddingLeft: THIRD },
  { width: THIRD, marginLeft: '-66.66%' },
  { width: THIRD, marginLeft: THIRD },
] as const;
export const PODIUM_SIZE = AREAS.length;

/** One place of a podium; `rankIndex` counts from 0. */
export function TopLeaderCard(props: LeaderProps & { readonly rankIndex: number }) {
  const { leader, badge, rankIndex, onPress, children } = props;
  const size = rankIndex === 0 ? T.THUMBNAIL_WIDTH : scaledSize(60);
  return (
    <KvTouchable disabled={!onPress} style={STYLES.card} onPress={onPress}>
      <KvView style={STYLES.avatar}>
        <LeaderAvatar leader={leader} badge={badge} size={size} />
      </KvView>
      <P
        bold
        color="primary"
        numberOfLines={1}
        label={`Rank ${rankIndex + 1}, ${leader.fullName}`}
        text={leader.fullName}
      />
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
    {AREAS.map((area, rankIndex) => (
      <KvView key={area.marginLeft} collapsable={false} style={[STYLES.area, area]}>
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
  area: { pointerEvents: 'box-none' },
  card: { alignItems: 'center', gap: T.SPACING_DWARF, paddingHorizontal: T.SPACING_MINIMUM },
  avatar: {
    height: T.THUMBNAIL_WIDTH + T.SPACING_XSMALL,
    justifyContent: 'flex-end',
    marginBottom: T.SPACING_MINIMUM,
  },
} as const;
