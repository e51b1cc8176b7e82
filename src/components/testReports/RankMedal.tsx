/*
 * Draws a ribbon and a disc as one SVG with the rank printed on it, and exposes the whole to
 * screen readers as a single labelled image.
 */
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import Svg, { Circle, Path, Text } from 'react-native-svg';

/**
 * Indexed by rank - 1, so rank 3 takes the last entry; a rank outside 1 to 3 gets no colour.
 */
const METALS = ['#FFC43D', '#C5CED6', '#E0A070'];

/** The medal of rank 1, 2 or 3. */
export const RankMedal = ({ rank }: { readonly rank: number }) => (
  <KvView accessible role="img" aria-label={`Rank ${rank}`}>
    <Svg width={20} height={28}>
      <Path d="M3 0h14l-4 11H7z" fill="#2D81F7" />
      <Circle cx={10} cy={18} r={10} fill={METALS[rank - 1]} />
      <Text x={10} y={22} textAnchor="middle" fontSize={12} fontFamily={T.AVERTA_FONT_BOLD} fill="#3C2A0A">
        {rank}
      </Text>
    </Svg>
  </KvView>
);
