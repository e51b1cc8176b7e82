import type { ShadowNode } from './ShadowNode';

/** The main cases of `formsStackingContext` in React Native's ViewShadowNode.cpp. */
const keepsChildren = ({ kind, props }: ShadowNode) =>
  kind !== 'RCTView' ||
  props.collapsable === false ||
  props.accessible ||
  props.zIndex !== undefined ||
  props.overflow === 'hidden' ||
  props.transform ||
  (props.opacity ?? 1) !== 1;

const hoist = (node: ShadowNode): ShadowNode[] => [
  node,
  ...(keepsChildren(node) ? [] : node.children.flatMap(hoist)),
];

const layerOf = ({ props }: ShadowNode) => Number(props.zIndex ?? 0);

/**
 * The views in the order in which a phone paints them. Unlike a browser, it hoists the children of plain views, so a
 * `zIndex` counts among more than its siblings.
 */
export const paintOrder = (nodes: readonly ShadowNode[]): readonly ShadowNode[] =>
  nodes
    .flatMap(hoist)
    .sort((one, other) => layerOf(one) - layerOf(other))
    .flatMap((node) => [node, ...(keepsChildren(node) ? paintOrder(node.children) : [])]);
