import { useTween } from '@kovani/platform/ui/useTween';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvAnimatedView } from '../primitives/KvPrimitives';

interface Props {
  readonly startWhen?: boolean;
  /** Milliseconds. */
  readonly duration: number;
  /** Slides up by this distance meanwhile. */
  readonly rise?: number;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

function Fade({
  from,
  startWhen = true,
  duration,
  rise = 0,
  style,
  children,
}: Props & { readonly from: 0 | 1 }) {
  const opacity = useTween(1 - from, startWhen ? duration : undefined, { from });
  const translateY = opacity.interpolate({ inputRange: [0, 1], outputRange: [rise, 0] });
  return (
    <KvAnimatedView style={[style, { opacity, transform: [{ translateY }] }]}>{children}</KvAnimatedView>
  );
}

/** Hidden until `startWhen` is true. */
export const FadeInView = (props: Props) => <Fade from={0} {...props} />;

/** Visible until `startWhen` is true. */
export const FadeOutView = (props: Props) => <Fade from={1} {...props} />;
