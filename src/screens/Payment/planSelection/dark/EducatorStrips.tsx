import { ScreenVisible } from '@kovani/app/ui-components/layout/ScreenVisible';
import {
  type ImageSource,
  KvAnimated,
  KvAnimatedView,
  KvEasing,
  KvImage,
  KvStyleSheet,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, useContext, useEffect, useRef, useState } from 'react';
import strip1 from '../../EducatorImages/Strip_1.webp';
import strip2 from '../../EducatorImages/Strip_2.webp';
import strip3 from '../../EducatorImages/Strip_3.webp';

const DRIFT_TIME = 120_000;
const RISE = scaledSize(550);
const STRIPS = [
  { id: 1, file: strip1, height: 2448, drift: scaledSize(200) },
  { id: 2, file: strip2, height: 4080, drift: scaledSize(1250) },
  { id: 3, file: strip3, height: 2448, drift: scaledSize(200) },
];
const STRIP_WIDTH = 216;

/** Portraits that drift up behind the plans. They pause while the screen is covered. */
export const EducatorStrips = memo(function EducatorStrips() {
  const isVisible = useContext(ScreenVisible);
  const [progress] = useState(() => new KvAnimated.Value(0));
  const timeLeft = useRef(DRIFT_TIME);
  useEffect(() => {
    if (!isVisible || timeLeft.current <= 0) return undefined;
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
  }, [isVisible, progress]);

  return (
    <KvView aria-hidden style={[KvStyleSheet.absoluteFill, styles.row]}>
      {STRIPS.map(({ id, file, height, drift }) => (
        <KvAnimatedView
          key={id}
          style={{
            flex: 1,
            marginTop: -RISE,
            transform: [
              { translateY: progress.interpolate({ inputRange: [0, 1], outputRange: [0, -drift] }) },
            ],
          }}
        >
          <KvImage
            // A bundled file is a number on the phone and a URL in the browser; both can be drawn.
            source={file as ImageSource}
            style={{ width: '100%', aspectRatio: STRIP_WIDTH / height }}
          />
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
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_TINY,
    overflow: 'hidden',
  },
} as const;
