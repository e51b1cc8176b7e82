/*
 * Decides whether a route enters with a slide and provides the animated wrapper that performs it.
 */
import type { RouteRecord } from '@kovani/app/router/types';
import { KvAnimatedView, KvEasing, KvStyleSheet } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useTween } from '@kovani/platform/ui/useTween';
import type { ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';

/**
 * Fast at first, then slow: halfway through the time, 1 - 0.5^4, or about 94% of the distance, is
 * covered.
 */
const EASING = KvEasing.out(KvEasing.poly(4));

/** Routes have no transition, except the talk-to-us screen. */
export function slidesIn({ routeName, params }: RouteRecord): boolean {
  // Needs the boolean itself; a missing parameter or the text "true" means no slide.
  return routeName === 'TalkToKovani' && params.showTransition === true;
}

/** Slides a screen in from the right. */
export function SlideIn({ children }: { readonly children: ReactNode }) {
  const { width } = useWindowDimensions();
  const translateX = useTween(0, 300, { from: width, easing: EASING });
  return (
    <KvAnimatedView style={[KvStyleSheet.absoluteFill, { transform: [{ translateX }] }]}>
      {children}
    </KvAnimatedView>
  );
}
