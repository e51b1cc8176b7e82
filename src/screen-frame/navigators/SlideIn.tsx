import type { RouteRecord } from '@kovani/app/router/types';
import {
  KvAnimated,
  KvAnimatedView,
  KvEasing,
  KvStyleSheet,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { type ReactNode, useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';

const DURATION = 300;

/** Routes have no transition, except the talk-to-us screen. */
export function slidesIn({ routeName, params }: RouteRecord): boolean {
  return routeName === 'TalkToKovani' && params.showTransition === true;
}

/** Slides a screen in from the right. */
export function SlideIn({ children }: { readonly children: ReactNode }) {
  const { width } = useWindowDimensions();
  const [offset] = useState(() => new KvAnimated.Value(width));
  useEffect(() => {
    const slide = KvAnimated.timing(offset, {
      toValue: 0,
      duration: DURATION,
      easing: KvEasing.out(KvEasing.poly(4)),
      useNativeDriver: hasNativeDriver,
    });
    slide.start();
    return () => slide.stop();
  }, [offset]);
  return (
    <KvAnimatedView style={[KvStyleSheet.absoluteFill, { transform: [{ translateX: offset }] }]}>
      {children}
    </KvAnimatedView>
  );
}
