import { SCREEN } from '../native/screen';
import type { ShadowNode } from './ShadowNode';

export interface Frame {
  /** In the window. */
  readonly x: number;
  readonly y: number;
  /** In the parent. */
  readonly left: number;
  readonly top: number;
  readonly width: number;
  readonly height: number;
}

export const NOWHERE: Frame = { x: 0, y: 0, left: 0, top: 0, width: 0, height: 0 };

const lengthOf = (value: unknown) => (typeof value === 'number' ? value : undefined);

const CHARACTER = 7;
const LINE = 20;

/**
 * Places views roughly: enough for lists to show their rows and for sheets to know their height. Margins, padding and
 * alignment are left out.
 */
export function layOut(roots: readonly ShadowNode[]): ReadonlyMap<number, Frame> {
  const frames = new Map<number, Frame>();

  /** Returns the height that the view takes. */
  function place(
    node: ShadowNode,
    parent: Frame,
    left: number,
    top: number,
    width: number,
    given?: number,
  ): number {
    const { kind, props } = node;
    const corner = { ...NOWHERE, x: parent.x + left, y: parent.y + top, left, top };
    const keep = (height: number) => {
      frames.set(node.tag, { ...corner, width, height });
      return height;
    };
    if (props.display === 'none') return keep(0);
    const ratio = lengthOf(props.aspectRatio);
    const fixed = lengthOf(props.height) ?? given ?? (ratio && width / ratio);
    if (kind === 'RCTText')
      return keep(fixed ?? LINE * Math.ceil((1 + node.text().length) / (width / CHARACTER)));

    const isRow = /^row/.test(String(props.flexDirection));
    const isAbsolute = (child: ShadowNode) => child.props.position === 'absolute';
    const inFlow = node.children.filter((child) => !isAbsolute(child));
    const scrolls = /ScrollView$/.test(kind);
    let taken = 0;
    let highest = 0;
    for (const child of inFlow) {
      const share = isRow ? Math.max(40, width / inFlow.length) : width;
      const childWidth = lengthOf(child.props.width) ?? share;
      const fills = !scrolls && (isRow || Number(child.props.flexGrow ?? child.props.flex ?? 0) > 0);
      const height = place(
        child,
        corner,
        isRow ? taken : 0,
        isRow ? 0 : taken,
        childWidth,
        fills ? fixed : undefined,
      );
      taken += isRow ? childWidth : height;
      highest = Math.max(highest, height);
    }
    const height = fixed ?? Math.max(lengthOf(props.minHeight) ?? 0, isRow ? highest : taken);
    for (const child of node.children.filter(isAbsolute)) {
      const isStretched = child.props.top !== undefined && child.props.bottom !== undefined;
      place(child, corner, 0, 0, lengthOf(child.props.width) ?? width, isStretched ? height : undefined);
    }
    return keep(height);
  }

  for (const root of roots) place(root, NOWHERE, 0, 0, SCREEN.width, SCREEN.height);
  return frames;
}
