import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { memo, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { PictureAnimation } from '../pictures/animations';
import { KvAnimated, KvEasing, KvView } from '../primitives/KvPrimitives';

interface Props {
  readonly source: PictureAnimation;
  readonly loop?: boolean;
  readonly autoPlay?: boolean;
  /** Uses a default size if the style sets none. */
  readonly autoSize?: boolean;
  /** Initial progress, 0 to 1. */
  readonly progress?: number;
  /** In milliseconds; 0 uses the animation's default. */
  readonly duration?: number;
  readonly useNativeDriver?: boolean;
  /** Milliseconds before it starts. */
  readonly delay?: number;
  /** Called once each time an animation completes. */
  readonly onAnimationFinish?: () => void;
  /** Identifies animations that Android 7 shows as a still image. */
  readonly name?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/** Plays a short animation, such as correct or wrong answer feedback. */
export const AnswerAnimation = memo(function AnswerAnimation(props: Props) {
  const { source, autoSize = true, progress = 0, style } = props;
  const [value] = useState(() => new KvAnimated.Value(progress));
  const [size, setSize] = useState(0);

  const finish = useEffectEvent(() => props.onAnimationFinish?.());
  const start = useEffectEvent((animation: PictureAnimation) => {
    const { loop = false, autoPlay = true, duration = 0, delay = 0, useNativeDriver = true, name } = props;
    const isNougat = deviceUtils.isNougat();
    if (isNougat && name) {
      value.setValue(1);
      finish();
      return undefined;
    }
    if (!autoPlay || (isNougat && delay > 0)) return undefined;
    value.setValue(progress);
    const run = KvAnimated.timing(value, {
      toValue: 1,
      duration: (!isNougat && duration) || animation.duration * (1 - progress),
      easing: KvEasing.linear,
      useNativeDriver: useNativeDriver && hasNativeDriver,
    });
    const play = loop ? KvAnimated.loop(run) : run;
    const timer = setTimeout(() => play.start(({ finished }) => finished && finish()), delay);
    return () => {
      clearTimeout(timer);
      play.stop();
    };
  });
  useEffect(() => start(source), [source]);

  return (
    <KvView
      aria-hidden
      onLayout={({ nativeEvent: { layout } }) => setSize(Math.min(layout.width, layout.height))}
      style={[CENTRED, autoSize && OWN_SIZE, style]}
    >
      {size > 0 && (
        <KvView style={{ width: size, height: size }}>
          <source.Scene progress={value} size={size} />
        </KvView>
      )}
    </KvView>
  );
});

const CENTRED = { alignItems: 'center', justifyContent: 'center' } as const;
const OWN_SIZE = { width: scaledSize(100), height: scaledSize(100) };
