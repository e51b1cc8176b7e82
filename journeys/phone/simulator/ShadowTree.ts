import type { NativeView } from '../native/NativeView';
import type { Phone } from '../native/Phone';
import { type Size, screenSize } from '../native/screen';
import { behaviours } from '../native/views';
import { type Frame, isWindow, layOut, NOWHERE } from './layout';
import { paintOrder } from './paintOrder';
import { type Props, ShadowNode } from './ShadowNode';

type Handler = (handle: unknown, event: string, payload: object) => void;

/** The native half of React Native's renderer. It keeps what is on the screen and runs the native views. */
export class ShadowTree {
  #roots: readonly ShadowNode[] = [];
  #frames: ReadonlyMap<number, Frame> = new Map();
  /** The nodes on the screen by their tags, as of the last commit. */
  #focused?: number;
  #shown: ReadonlyMap<number, ShadowNode> = new Map();
  #window = screenSize(false);
  /** How far scroll views are scrolled down, by their tags. */
  readonly #scrolled = new Map<number, number>();
  /** The modals that Android has closed by itself. */
  readonly #closed = new Set<number>();
  /** Commands to native views: the kind of view, the command and its arguments. */
  readonly commands: [kind: string, command: string, given: readonly unknown[]][] = [];
  readonly #reported = new Map<number, string>();
  readonly #running = new Map<number, (() => void) | undefined>();
  #handler: Handler = () => {};
  #isChanged = false;

  constructor(
    private readonly phone: Phone,
    /** Called with a text outside a text view, which a phone doesn't show. */
    private readonly onBareText: (text: string) => void,
  ) {}

  /** Everything on the screen, each view after those it lies in or on. */
  nodes(): ShadowNode[] {
    const list = (node: ShadowNode): ShadowNode[] =>
      node.props.display === 'none' || this.#closed.has(node.tag)
        ? []
        : [node, ...node.children.flatMap(list)];
    return this.#roots.flatMap(list);
  }

  /** Everything on the screen in the order in which the phone paints it. */
  painted(): readonly ShadowNode[] {
    return paintOrder(this.#roots);
  }

  /** The nodes from the root to this one. */
  pathTo(wanted: ShadowNode): readonly ShadowNode[] {
    const find = (path: readonly ShadowNode[]): readonly ShadowNode[] | undefined => {
      const last = path.at(-1);
      if (last === wanted) return path;
      for (const child of last?.children ?? []) {
        const found = find([...path, child]);
        if (found) return found;
      }
      return undefined;
    };
    for (const root of this.#roots) {
      const path = find([root]);
      if (path) return path;
    }
    return [];
  }

  /** What the script has led the screen reader to, if that is still there. */
  get focused(): ShadowNode | undefined {
    return this.#shown.get(this.#focused ?? 0);
  }

  fire({ tag, handle }: ShadowNode, event: string, payload: object = {}): void {
    this.#handler(handle, event, { target: tag, ...payload });
  }

  frameOf({ tag }: ShadowNode): Frame {
    if (this.#isChanged) {
      this.#isChanged = false;
      this.#frames = layOut(this.#roots, this.#window, (node) => this.#scrolled.get(node.tag) ?? 0);
    }
    return this.#frames.get(tag) ?? NOWHERE;
  }

  /** Whether a learner could see the view somewhere on the page. What lies in a box without room is cut off. */
  hasRoom(node: ShadowNode): boolean {
    const isFlat = (one: ShadowNode) => {
      const { width, height } = this.frameOf(one);
      return width <= 0 || height <= 0;
    };
    const cuts = ({ props }: ShadowNode) => props.overflow === 'hidden' || props.overflow === 'scroll';
    return !isFlat(node) && !this.pathTo(node).some((one) => cuts(one) && isFlat(one));
  }

  resizeWindow(window: Size): void {
    this.#window = window;
    this.#update();
  }

  /** Scrolls down until the view is in sight. */
  scrollTo(node: ShadowNode): void {
    const scrollView = this.pathTo(node).findLast(({ kind }) => kind === 'RCTScrollView');
    if (!scrollView) return;
    const place = this.frameOf(node);
    const { y, width, height } = this.frameOf(scrollView);
    const hidden = place.y + place.height - y - height;
    if (hidden <= 0) return;
    const offset = (this.#scrolled.get(scrollView.tag) ?? 0) + hidden;
    this.#scrolled.set(scrollView.tag, offset);
    const [content] = scrollView.children;
    this.fire(scrollView, 'topScroll', {
      contentOffset: { x: 0, y: offset },
      contentSize: { width, height: content ? this.frameOf(content).height : 0 },
      layoutMeasurement: { width, height },
      contentInset: { top: 0, left: 0, right: 0, bottom: 0 },
      zoomScale: 1,
    });
    this.#update();
  }

  /** Ends all native views. */
  dispose(): void {
    this.#roots = [];
    for (const stop of this.#running.values()) stop?.();
    this.#running.clear();
  }

  #update(): void {
    this.#isChanged = true;
    setTimeout(() => this.#onCommit());
  }

  /**
   * As ReactViewGroup.kt does with `removeClippedSubviews`: takes what is out of sight out of the window. The modals in it
   * close for good.
   */
  #removeClipped(node: ShadowNode, top: number, bottom: number): void {
    const { y, height } = this.frameOf(node);
    const isScrollView = node.kind === 'RCTScrollView';
    const [start, end] = isScrollView ? [Math.max(top, y), Math.min(bottom, y + height)] : [top, bottom];
    for (const child of node.children) {
      const place = this.frameOf(child);
      const isInSight = place.y < end && place.y + place.height > start;
      if (isWindow(child)) this.#removeClipped(child, 0, this.#window.height);
      else if (isScrollView || !node.props.removeClippedSubviews || isInSight)
        this.#removeClipped(child, start, end);
      else this.#closeModals(child);
    }
  }

  #closeModals(node: ShadowNode): void {
    if (isWindow(node)) this.#closed.add(node.tag);
    for (const child of node.children) this.#closeModals(child);
  }

  #onCommit(): void {
    for (const root of this.#roots) this.#removeClipped(root, 0, this.#window.height);
    const nodes = this.nodes();
    this.#shown = new Map(nodes.map((node) => [node.tag, node]));
    for (const [tag, stop] of this.#running) {
      if (this.#shown.has(tag)) continue;
      this.#running.delete(tag);
      stop?.();
    }
    for (const node of nodes) {
      const isText = /^(RCT.*Text$|RNSVGT)/.test(node.kind);
      const bareText = !isText && node.children.find(({ kind }) => kind === 'RCTRawText');
      if (bareText) this.onBareText(bareText.text());
      if (node.props.onLayout) this.#reportLayout(node);
      const behaviour = behaviours[node.kind];
      if (!behaviour || this.#running.has(node.tag)) continue;
      this.#running.set(node.tag, undefined);
      this.#running.set(node.tag, behaviour(this.#viewOf(node), this.phone));
    }
  }

  #reportLayout(node: ShadowNode): void {
    const { left, top, width, height } = this.frameOf(node);
    const layout = { x: left, y: top, width, height };
    const text = JSON.stringify(layout);
    if (this.#reported.get(node.tag) === text) return;
    this.#reported.set(node.tag, text);
    this.fire(node, 'topLayout', { layout });
  }

  #viewOf({ tag }: ShadowNode): NativeView {
    const current = () => this.#shown.get(tag);
    return {
      tag,
      props: () => current()?.props ?? {},
      fire: (event, payload) => {
        const node = current();
        if (node) this.fire(node, event, payload);
      },
    };
  }

  /** What the renderer calls, by React Native's names. */
  readonly uiManager = {
    createNode: (tag: number, kind: string, _root: number, props: Props | null, handle: unknown) =>
      new ShadowNode(tag, kind, handle, props ?? {}),
    cloneNode: (node: ShadowNode) => node.clone([...node.children]),
    cloneNodeWithNewChildren: (node: ShadowNode, children: ShadowNode[] = []) => node.clone(children),
    cloneNodeWithNewProps: (node: ShadowNode, changed: Props) => node.clone([...node.children], changed),
    cloneNodeWithNewChildrenAndProps: (node: ShadowNode, ...given: [ShadowNode[] | Props, Props?]) => {
      const [first, second] = given;
      return Array.isArray(first) ? node.clone(first, second) : node.clone([], first as Props);
    },
    createChildSet: () => [],
    appendChild: (parent: ShadowNode, child: ShadowNode) => {
      parent.children.push(child);
      return parent;
    },
    appendChildToSet: (set: ShadowNode[], child: ShadowNode) => void set.push(child),
    completeRoot: (_root: number, set: readonly ShadowNode[]) => {
      this.#roots = set;
      this.#update();
    },
    registerEventHandler: (handler: Handler) => {
      this.#handler = handler;
    },

    findShadowNodeByTag_DEPRECATED: (tag: number) => this.#shown.get(tag) ?? null,
    dispatchCommand: ({ kind }: ShadowNode, command: string, given: readonly unknown[]) =>
      void this.commands.push([kind, command, given]),
    setNativeProps: (node: ShadowNode, changed: Props) => {
      node.setNativeProps(changed);
      this.#update();
      this.commands.push([node.kind, 'setNativeProps', [changed]]);
    },

    sendAccessibilityEvent: ({ tag }: ShadowNode, type: string) => {
      if (type === 'focus') this.#focused = tag;
    },
    /** As of the last commit, which can be newer than the screen. */
    isConnected: ({ tag }: ShadowNode) => this.nodes().some((node) => node.tag === tag),
    measure: (node: ShadowNode, tell: (...place: number[]) => void) => {
      const { x, y, left, top, width, height } = this.frameOf(node);
      tell(left, top, width, height, x, y);
    },
    measureInWindow: (node: ShadowNode, tell: (...place: number[]) => void) => {
      const { x, y, width, height } = this.frameOf(node);
      tell(x, y, width, height);
    },
    measureLayout: (
      node: ShadowNode,
      relative: ShadowNode,
      _fail: unknown,
      tell: (...place: number[]) => void,
    ) => {
      const { x, y, width, height } = this.frameOf(node);
      const origin = this.frameOf(relative);
      tell(x - origin.x, y - origin.y, width, height);
    },
    getBoundingClientRect: (node: ShadowNode) => {
      const { x, y, width, height } = this.frameOf(node);
      return [x, y, width, height];
    },
  };
}
