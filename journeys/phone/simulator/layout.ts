/*
 * Computes where each view of a shadow tree lies in the window, by feeding its props to Yoga. One
 * pass builds a Yoga node per view and applies the styles that have a setter, a single calculation
 * follows, and a second pass turns Yoga's offsets within the parent into window positions, less
 * any scrolling. Yoga's nodes exist only during one call, while their configuration is shared by
 * all calls. Since text is measured by an estimate, whatever depends on its size is approximate
 * too.
 */
import { readRecord, readText } from '@kovani/platform/read';
import Yoga, {
  Align,
  Display,
  Edge,
  Errata,
  FlexDirection,
  Gutter,
  Justify,
  MeasureMode,
  type Node,
  Overflow,
  PositionType,
  Wrap,
} from 'yoga-layout';
import { DENSITY, SCREEN, type Size } from '../native/screen';
import type { Props, ShadowNode } from './ShadowNode';

/**
 * Scrolling changes `x` and `y` only; `left` and `top` stay as Yoga computed them. A view without
 * a Yoga node of its own has the frame of its parent.
 */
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

/**
 * The origin for the roots and for each modal, which take only its `x` and `y`.
 */
export const NOWHERE: Frame = { x: 0, y: 0, left: 0, top: 0, width: 0, height: 0 };

type Length = number | 'auto' | `${number}%`;
type Setter = (node: Node, value: unknown) => void;

/**
 * Accepts 12, "auto", "50%" and "-5%", but neither "12" nor "12px".
 */
const isLength = (value: unknown): value is Length =>
  typeof value === 'number' || (typeof value === 'string' && /^(auto|-?[\d.]+%)$/.test(value));

const length =
  (set: (node: Node, value: Length) => void): Setter =>
  (node, value) => {
    // Other values are dropped silently, so the node keeps what it had.
    if (isLength(value)) set(node, value);
  };

/** `values` is one of Yoga's enumerations: "flex-start" is its `FlexStart`. */
const choice =
  <Value>(values: object, set: (node: Node, value: Value) => void): Setter =>
  (node, value) => {
    // "space-between" becomes "SpaceBetween" and "row" becomes "Row". By the same rule "nowrap"
    // becomes "Nowrap", which is why `flexWrap` adds that spelling to Yoga's `NoWrap`.
    const name = String(value).replace(/(^|-)(\w)/g, (_, __, letter: string) => letter.toUpperCase());
    // Without this check an unknown name would hand undefined to Yoga.
    if (name in values) set(node, Reflect.get(values, name));
  };

/**
 * A suffix serves four families of styles: `Left` yields `marginLeft`, `paddingLeft`,
 * `borderLeftWidth` and `left`.
 */
const SIDES = {
  '': Edge.All,
  Left: Edge.Left,
  Top: Edge.Top,
  Right: Edge.Right,
  Bottom: Edge.Bottom,
  Start: Edge.Start,
  End: Edge.End,
  Horizontal: Edge.Horizontal,
  Vertical: Edge.Vertical,
};

const sides = (nameOf: (side: string) => string, set: (node: Node, edge: Edge, value: Length) => void) =>
  Object.entries(SIDES).map(([side, edge]) => [
    nameOf(side),
    length((node, value) => set(node, edge, value)),
  ]);

/** The styles that matter here, by their names. */
const SETTERS: Readonly<Record<string, Setter>> = {
  ...Object.fromEntries([
    ...sides(
      (side) => `margin${side}`,
      (node, edge, value) => node.setMargin(edge, value),
    ),
    ...sides(
      (side) => `padding${side}`,
      (node, edge, value) => value !== 'auto' && node.setPadding(edge, value),
    ),
    ...sides(
      (side) => `border${side}Width`,
      (node, edge, value) => node.setBorder(edge, Number(value)),
    ),
    ...sides(
      (side) => side.toLowerCase() || 'inset',
      (node, edge, value) => value !== 'auto' && node.setPosition(edge, value),
    ),
  ]),
  width: length((node, value) => node.setWidth(value)),
  height: length((node, value) => node.setHeight(value)),
  minWidth: length((node, value) => value !== 'auto' && node.setMinWidth(value)),
  minHeight: length((node, value) => value !== 'auto' && node.setMinHeight(value)),
  maxWidth: length((node, value) => value !== 'auto' && node.setMaxWidth(value)),
  maxHeight: length((node, value) => value !== 'auto' && node.setMaxHeight(value)),
  gap: length((node, value) => value !== 'auto' && node.setGap(Gutter.All, value)),
  rowGap: length((node, value) => value !== 'auto' && node.setGap(Gutter.Row, value)),
  columnGap: length((node, value) => value !== 'auto' && node.setGap(Gutter.Column, value)),
  flexBasis: length((node, value) => node.setFlexBasis(value)),
  flex: (node, value) => node.setFlex(Number(value)),
  flexGrow: (node, value) => node.setFlexGrow(Number(value)),
  flexShrink: (node, value) => node.setFlexShrink(Number(value)),
  aspectRatio(node, value) {
    // Both 1.5 and "16/9" work: the first has no second part and is divided by 1, the second gives
    // about 1.78. "auto" becomes NaN and is skipped below, as is 0.
    const [width, height = 1] = String(value).split('/').map(Number);
    if (width) node.setAspectRatio(width / height);
  },
  flexDirection: choice<FlexDirection>(FlexDirection, (node, value) => node.setFlexDirection(value)),
  flexWrap: choice<Wrap>({ ...Wrap, Nowrap: Wrap.NoWrap }, (node, value) => node.setFlexWrap(value)),
  justifyContent: choice<Justify>(Justify, (node, value) => node.setJustifyContent(value)),
  alignItems: choice<Align>(Align, (node, value) => node.setAlignItems(value)),
  alignSelf: choice<Align>(Align, (node, value) => node.setAlignSelf(value)),
  alignContent: choice<Align>(Align, (node, value) => node.setAlignContent(value)),
  position: choice<PositionType>(PositionType, (node, value) => node.setPositionType(value)),
  overflow: choice<Overflow>(Overflow, (node, value) => node.setOverflow(value)),
  display: choice<Display>(Display, (node, value) => node.setDisplay(value)),
};

const config = Yoga.Config.create();
// As React Native sets them.
config.setErrata(Errata.All);
// Yoga rounds its results to whole physical pixels; at a density of 2 these would be steps of 0.5.
config.setPointScaleFactor(DENSITY);

const DEFAULT_FONT_SIZE = 14;

/** Texts are measured roughly: all letters are half as wide as high. */
function textSize(text: string, { fontSize, lineHeight, numberOfLines }: Props, width: number) {
  const size = Number(fontSize) || DEFAULT_FONT_SIZE;
  const fullWidth = (text.length * size) / 2;
  // 40 letters of size 14 are 280 wide, so a width of 100 needs 3 lines, 54.6 high by default.
  // Dividing by at least `size` avoids a division by zero, and an infinite width still gives one
  // line.
  const lines = Math.max(1, Math.ceil(fullWidth / Math.max(width, size)));
  return {
    width: Math.min(fullWidth, width),
    height: Math.min(lines, Number(numberOfLines) || lines) * (Number(lineHeight) || 1.3 * size),
  };
}

const isText = ({ kind }: ShadowNode) => kind === 'RCTText';

/** What a view reads that is as large as its text. */
function contentOf(node: ShadowNode): string | undefined {
  if (isText(node)) return node.text();
  if (node.kind !== 'AndroidTextInput') return undefined;
  // An empty text falls back on the placeholder, too, hence `||` and not `??`.
  return String(node.props.text || node.props.placeholder || ' ');
}

/** The room that a safe area view leaves for one of the system's bars. */
const insetOf = ({ props }: ShadowNode, edge: 'top' | 'bottom') =>
  readText(readRecord(props.edges)[edge]) === 'off' ? 0 : SCREEN.insets[edge];

/** Places views by the rules of React Native on Android. */
export function layOut(
  roots: readonly ShadowNode[],
  window: Size,
  /** How far a scroll view has been scrolled down. */
  scrolledBy: (node: ShadowNode) => number,
): ReadonlyMap<number, Frame> {
  // Filled while building and read while placing. Views inside a text or a picture never get an
  // entry.
  const built = new Map<ShadowNode, Node>();

  function build(node: ShadowNode): Node {
    const yoga = Yoga.Node.createWithConfig(config);
    built.set(node, yoga);
    for (const [name, value] of Object.entries(node.props)) {
      // `hasOwn` keeps a prop that is named like a member of `Object.prototype` from finding an
      // inherited function.
      if (value !== null && value !== undefined && Object.hasOwn(SETTERS, name)) SETTERS[name]?.(yoga, value);
    }
    const content = contentOf(node);
    if (content !== undefined) {
      yoga.setMeasureFunc((width, mode) => {
        // Yoga gives no usable width in the undefined mode, so the text is then laid out on a
        // single line.
        const size = textSize(content, node.props, mode === MeasureMode.Undefined ? Infinity : width);
        return mode === MeasureMode.Exactly ? { ...size, width } : size;
      });
      // Returns before any child is added, because Yoga forbids children in a node that has a
      // measure function.
      return yoga;
    }
    // Comes after the props, so that a modal fills the window whatever its own styles say.
    if (isWindow(node)) {
      yoga.setPositionType(PositionType.Absolute);
      yoga.setWidth(window.width);
      yoga.setHeight(window.height);
    }
    if (node.kind === 'RNCSafeAreaView') {
      yoga.setPadding(Edge.Top, insetOf(node, 'top'));
      yoga.setPadding(Edge.Bottom, insetOf(node, 'bottom'));
    }
    // Android draws the parts of a picture by itself.
    if (node.kind !== 'RNSVGSvgView')
      for (const child of node.children) yoga.insertChild(build(child), yoga.getChildCount());
    return yoga;
  }

  const frames = new Map<number, Frame>();
  function place(node: ShadowNode, parent: Frame, scrolled: number) {
    const yoga = built.get(node);
    // A view in a text lies somewhere in it.
    if (!yoga) frames.set(node.tag, parent);
    const { left, top, width, height } = yoga?.getComputedLayout() ?? parent;
    // With a parent at 100, a `top` of 20 and 30 scrolled, the view is at 90. A modal ignores both
    // its parent's position and the scrolling.
    const corner = isWindow(node) ? NOWHERE : { x: parent.x + left, y: parent.y + top - scrolled };
    const frame = yoga ? { x: corner.x, y: corner.y, left, top, width, height } : parent;
    frames.set(node.tag, frame);
    // Scrolling moves the children of a scroll view but not the view itself, so it is passed down
    // one level.
    for (const child of node.children) place(child, frame, scrolledBy(node));
  }

  const root = Yoga.Node.createWithConfig(config);
  for (const node of roots) root.insertChild(build(node), root.getChildCount());
  // Has to precede `place`, which reads the computed layouts.
  root.calculateLayout(window.width, window.height);
  for (const node of roots) place(node, NOWHERE, 0);
  // Yoga's nodes aren't garbage collected. The frames hold plain numbers and outlive them, but
  // nothing may read a layout after this.
  root.freeRecursive();
  return frames;
}

/** A modal is a window of its own. */
export const isWindow = ({ kind }: ShadowNode) => kind.endsWith('ModalHostView');
