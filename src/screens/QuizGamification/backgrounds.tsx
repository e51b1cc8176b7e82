import { FILL_PARENT } from '@kovani/app/components/liveQuiz/quizStyles';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { memo } from 'react';
import Svg, { Path } from 'react-native-svg';
import type { ResultType } from './reveal/revealRules';

const ring = (x: number, y: number, radius: number) =>
  `M${x - radius} ${y}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0`;

const RINGS = [
  ring(340, 30, 70),
  ring(340, 30, 120),
  ring(10, 320, 44),
  ring(10, 320, 90),
  ring(330, 620, 100),
].join('');

const PatternedGradient = ({ colors }: { readonly colors: readonly [string, string] }) => (
  <KvView aria-hidden style={LAYER}>
    <LinearGradientView colors={colors} style={FILL_PARENT} />
    <Svg
      width="100%"
      height="100%"
      viewBox="0 0 360 640"
      preserveAspectRatio="xMidYMid slice"
      style={[FILL_PARENT]}
    >
      <Path d={RINGS} fill="none" stroke={T.COLOR_WHITE} strokeOpacity={0.07} strokeWidth={18} />
    </Svg>
  </KvView>
);

export const MissingResultBackground = memo(() => (
  <PatternedGradient colors={[T.COLOR_MISSING_GRADIENT_ONE, T.COLOR_MISSING_GRADIENT_TWO]} />
));

/** Green or red; flat for any other result type, and with null while the result is unknown. */
export function ResultTypeBackground({ resultType = 'wrong' }: { readonly resultType?: ResultType | null }) {
  const { cardBgV4 } = useKvTheme().colors;
  if (resultType === 'correct')
    return <PatternedGradient colors={[T.COLOR_SUCCESS_GRADIENT_ONE, T.COLOR_SUCCESS_GRADIENT_TWO]} />;
  if (resultType === 'wrong')
    return <PatternedGradient colors={[T.COLOR_WRONG_GRADIENT_ONE, T.COLOR_WRONG_GRADIENT_TWO]} />;
  return <PatternedGradient colors={[cardBgV4, cardBgV4]} />;
}

/** Streamers and confetti by colour. They keep clear of the middle, where the text is. */
const CONFETTI = {
  '#FFCF5C': 'M40 30q14 2 12 16t14 16M250 196l8 6M300 40l6-8M112 206l-3 9',
  '#7BE0B8': 'M318 168q-14 2-14 16t-16 14M122 28l8 5M206 52l-2-9M60 172l-8 5',
  '#FF9EB5': 'M236 18q2 14 16 14t16 14M176 184l7 7M84 64l7-6M330 70l7 5',
  '#FFFFFF': 'M30 214q4-14 18-12t18-12M166 22v1M282 72v1M210 216v1M140 64v1M330 218v1',
};

export const CelebrationIllustration = memo(() => (
  <KvView aria-hidden style={LAYER}>
    <Svg width="100%" height="100%" viewBox="0 0 360 238" preserveAspectRatio="xMinYMid slice">
      {Object.entries(CONFETTI).map(([color, path]) => (
        <Path key={color} d={path} fill="none" stroke={color} strokeWidth={4} strokeLinecap="round" />
      ))}
    </Svg>
  </KvView>
));

const LAYER = { ...FILL_PARENT, overflow: 'hidden', pointerEvents: 'none' } as const;
