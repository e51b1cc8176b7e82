import { steadyNow } from '@kovani/platform/device/steadyNow';
import { useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import {
  KvAnimated,
  KvAnimatedView,
  KvEasing,
  KvPlatform,
  KvText,
  KvView,
  THEME_CONSTANTS as T,
} from '../primitives/KvPrimitives';

interface Props {
  readonly count?: number;
  /** Milliseconds for all the numbers. */
  readonly duration?: number;
  readonly style?: StyleProp<ViewStyle>;
}

/** Large white numbers that count down once, from the mount on. */
export function CountdownAnimation({ count = 5, duration = 0, style }: Props) {
  const [{ period, deadline }] = useState(() => ({
    period: duration / count,
    deadline: steadyNow() + duration,
  }));
  const [shown, setShown] = useState(duration > 0 ? count : 0);
  const [progress] = useState(() => new KvAnimated.Value(0));

  useEffect(() => {
    if (shown <= 0) return;
    progress.setValue(0);
    const animation = KvAnimated.timing(progress, {
      toValue: 1,
      duration: period,
      easing: KvEasing.elastic(1.4),
      useNativeDriver: KvPlatform.OS !== 'web',
    });
    animation.start();
    const timer = setTimeout(() => setShown(shown - 1), deadline - (shown - 1) * period - steadyNow());
    return () => {
      animation.stop();
      clearTimeout(timer);
    };
  }, [shown, period, deadline, progress]);

  const opacity = progress.interpolate({ inputRange: [0, 1], outputRange: [0.4, 1], extrapolate: 'clamp' });
  return (
    <KvView style={[BOX, style]}>
      {shown > 0 && (
        <KvAnimatedView style={{ opacity, transform: [{ scale: progress }] }}>
          <KvText style={NUMBER}>{shown}</KvText>
        </KvAnimatedView>
      )}
    </KvView>
  );
}

const BOX = { flex: 1, alignItems: 'center', justifyContent: 'center' } as const;
const NUMBER = { fontSize: 100, lineHeight: 130, fontFamily: T.AVERTA_FONT_BOLD, color: T.COLOR_WHITE };
