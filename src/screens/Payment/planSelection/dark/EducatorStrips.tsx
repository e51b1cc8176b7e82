import { InSight } from '@kovani/app/ui-components/layout/InSight';
import {
  KvAnimated,
  KvAnimatedView,
  KvEasing,
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { memo, useContext, useEffect, useRef, useState } from 'react';
import Svg, { G, Path, Rect } from 'react-native-svg';

const DRIFT_TIME = 120_000;
const STRIPS = [
  { id: 0, drift: 200, tiles: 6 },
  { id: 1, drift: 1250, tiles: 13 },
  { id: 2, drift: 200, tiles: 6 },
];
const TILE_COLORS = ['#27496D', '#5B3A5E', '#1F5C4A', '#6B4A1C', '#3B3F7A'];
const TILE_STEP = 148;
const FIGURE = 'M55 34a22 24 0 1 0 .1 0zM12 140c0-36 18-50 43-50s43 14 43 50z';

/** Portraits that drift up behind the plans. They pause while the screen is covered. */
export const EducatorStrips = memo(function EducatorStrips() {
  const isInSight = useContext(InSight);
  const [progress] = useState(() => new KvAnimated.Value(0));
  const timeLeft = useRef(DRIFT_TIME);
  useEffect(() => {
    if (!isInSight || timeLeft.current <= 0) return undefined;
    const since = Date.now();
    const drift = KvAnimated.timing(progress, {
      toValue: 1,
      duration: timeLeft.current,
      easing: KvEasing.linear,
      isInteraction: false,
      useNativeDriver: hasNativeDriver,
    });
    drift.start();
    return () => {
      drift.stop();
      timeLeft.current -= Date.now() - since;
    };
  }, [isInSight, progress]);

  return (
    <KvView aria-hidden style={[KvStyleSheet.absoluteFill, styles.row]}>
      {STRIPS.map(({ id, drift, tiles }) => (
        <KvAnimatedView
          key={id}
          style={{
            flex: 1,
            transform: [
              { translateY: progress.interpolate({ inputRange: [0, 1], outputRange: [-40 * id, -drift] }) },
            ],
          }}
        >
          <Svg
            width="100%"
            height={tiles * TILE_STEP}
            viewBox={`0 0 110 ${tiles * TILE_STEP}`}
            preserveAspectRatio="none"
          >
            {Array.from({ length: tiles }, (_, tile) => tile).map((tile) => (
              <G key={tile} transform={`translate(0 ${tile * TILE_STEP})`}>
                <Rect
                  width={110}
                  height={140}
                  rx={8}
                  fill={TILE_COLORS[(tile + id * 2) % TILE_COLORS.length]}
                />
                <Path d={FIGURE} fill="#FFFFFF" opacity={0.16} />
              </G>
            ))}
          </Svg>
        </KvAnimatedView>
      ))}
      <LinearGradientView
        colors={['#000000', 'rgba(0, 0, 0, 0.5)', '#000000']}
        locations={[0.04, 0.4, 0.6]}
        style={KvStyleSheet.absoluteFill}
      />
    </KvView>
  );
});

const styles = {
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: T.SPACING_TINY, overflow: 'hidden' },
} as const;
