/*
 * Turns the route list of a navigator into mounted views. Each route record is matched by name to
 * its entry and wrapped in a scene, which holds either a nested navigator, drawn by the same
 * component one level down, or a single screen. The navigator's kind then picks the frame: a
 * drawer, tabs or a plain stack. Visibility flows down through context, so a scene counts as
 * visible only if the levels above it are too.
 */
import type { Navigator, Route } from '@kovani/app/navigation/types';
import { isNavigatorRecord } from '@kovani/app/router/levels';
import type { RouteLevel, RouteRecord } from '@kovani/app/router/types';
import { ScreenVisible } from '@kovani/app/ui-components/layout/ScreenVisible';
import { KvStyleSheet, KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Covered } from '@kovani/platform/ui/Covered';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { memo, useContext, useState } from 'react';
import { DrawerFrame } from './DrawerFrame';
import { ScreenScene } from './ScreenScene';
import { SlideIn, slidesIn } from './SlideIn';
import { TabFrame } from './TabFrame';

interface Props {
  readonly navigator: Navigator;
  readonly level: RouteLevel;
}

/** A navigator's open routes. Covered ones stay mounted and are hidden. */
export function NavigatorView({ navigator, level }: Props) {
  // Everything from `lowest` to `level.index` is shown. With Main, a list and a sheet on a stack
  // and index 2, the sheet is skipped, `lowest` is 1, and only Main is hidden.
  const lowest = lowestVisible(navigator, level);
  const scenes = level.routes.map((route, index) => {
    const entry = navigator.routes[route.routeName];
    const isShown = index >= lowest && index <= level.index;
    const isStacked = navigator.kind === 'stack';
    return (
      entry && (
        <Scene
          key={route.visit}
          entry={entry}
          route={route}
          isShown={isShown}
          isCovered={isShown && index < level.index}
          isStacked={isStacked}
          opensAbove={isStacked && index > 0}
        />
      )
    );
  });
  if (navigator.kind === 'drawer') {
    return <DrawerFrame isOpen={level.isDrawerOpen ?? false}>{scenes}</DrawerFrame>;
  }
  if (navigator.kind === 'tabs') {
    return (
      <TabFrame navigator={navigator} level={level}>
        {scenes}
      </TabFrame>
    );
  }
  return <KvView style={styles.fill}>{scenes}</KvView>;
}

/** The route below stays visible under a sheet and during a slide-in. */
function lowestVisible({ kind, routes }: Navigator, level: RouteLevel): number {
  if (kind !== 'stack') return level.index;
  // Gives -1 when no route up to the index is opaque; the range then starts at the first route.
  return level.routes.findLastIndex((route, index) => {
    const entry = routes[route.routeName];
    const isSheet = entry?.navigator === undefined && entry?.isSheet;
    return index <= level.index && !isSheet && !slidesIn(route);
  });
}

interface SceneProps {
  readonly entry: Route;
  readonly route: RouteRecord;
  readonly isShown: boolean;
  /** Another route lies over it, which leaves it in view. */
  readonly isCovered: boolean;
  readonly isStacked: boolean;
  /** The route was pushed over another one. */
  readonly opensAbove: boolean;
}

/** Re-renders only when its route record or its visibility changes. */
const Scene = memo(function Scene(props: SceneProps) {
  const { entry, route, isShown, isCovered, isStacked, opensAbove } = props;
  const isVisible = useContext(ScreenVisible) && isShown;
  // Latches: it turns true on the first showing and never goes back, which keeps a covered scene
  // mounted with its state.
  const [wasShown, setShown] = useState(isShown);
  // Setting state during render makes React render again at once, and the `wasShown` check ends
  // the loop.
  if (isShown && !wasShown) setShown(true);
  // Tabs and covered routes mount when they first become visible.
  if (!isShown && !wasShown) return null;

  // If the entry has a navigator but the record holds no nested routes, neither branch applies and
  // the scene stays empty.
  const content =
    entry.navigator && isNavigatorRecord(route) ? (
      <NavigatorView navigator={entry.navigator} level={route} />
    ) : (
      !entry.navigator && (
        <ScreenScene entry={entry} route={route} isShown={isShown} opensAbove={opensAbove} />
      )
    );
  return (
    <Covered
      isCovered={isCovered}
      isHidden={!isShown}
      style={[KvStyleSheet.absoluteFill, !isShown && styles.hidden]}
    >
      <ScreenVisible value={isVisible}>
        {slidesIn(route) ? <SlideIn>{content}</SlideIn> : content}
      </ScreenVisible>
      {isStacked && <TapGuard />}
    </Covered>
  );
});

const styles = { fill: { flex: 1 }, hidden: { display: 'none' } } as const;
