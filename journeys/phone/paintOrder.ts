import { screen } from '@testing-library/react-native';
import { StyleSheet, type ViewProps, type ViewStyle } from 'react-native';

interface Drawn {
  readonly type: string;
  readonly props: ViewProps;
  readonly children: readonly (Drawn | string)[] | null;
}

export interface Painted extends Drawn {
  readonly style: ViewStyle;
  readonly inside: readonly Painted[];
}

function readViews(drawn: readonly (Drawn | string | null)[]): Painted[] {
  return drawn.flatMap((view) => {
    if (!view || typeof view === 'string') return [];
    const style: ViewStyle = StyleSheet.flatten(view.props.style) ?? {};
    if (style.display === 'none') return [];
    return { ...view, style, inside: readViews(view.children ?? []) };
  });
}

/** The main cases of `formsStackingContext` in React Native's ViewShadowNode.cpp. */
const keepsChildren = ({ type, props, style }: Painted) =>
  type !== 'View' ||
  props.collapsable === false ||
  props.accessible ||
  style.zIndex !== undefined ||
  style.overflow === 'hidden' ||
  style.transform ||
  (style.opacity ?? 1) !== 1;

const hoist = (view: Painted): Painted[] => [
  view,
  ...(keepsChildren(view) ? [] : view.inside.flatMap(hoist)),
];

const paint = (views: readonly Painted[]): Painted[] =>
  views
    .flatMap(hoist)
    .sort((one, other) => (one.style.zIndex ?? 0) - (other.style.zIndex ?? 0))
    .flatMap((view) => [view, ...(keepsChildren(view) ? paint(view.inside) : [])]);

/**
 * When a phone paints the last view that matches. Unlike a browser, it hoists the children of plain views,
 * so a `zIndex` counts among more than its siblings.
 */
export function paintOrder(matches: (view: Painted) => boolean): number {
  const place = paint(readViews([screen.toJSON()].flat())).findLastIndex(matches);
  if (place < 0) throw new Error('No view matches');
  return place;
}
