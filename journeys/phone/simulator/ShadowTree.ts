import type { NativeView } from '../native/NativeView';
import type { Phone } from '../native/Phone';
import { behaviours } from '../native/views';
import { type Frame, layOut, NOWHERE } from './layout';
import { paintOrder } from './paintOrder';
import { type Props, ShadowNode } from './ShadowNode';

type Handler = (handle: unknown, event: string, payload: object) => void;

/** The native half of React Native's renderer. It keeps what is on the screen and runs the native views. */
export class ShadowTree {
  #roots: readonly ShadowNode[] = [];
  #frames: ReadonlyMap<number, Frame> = new Map();
  /** The nodes on the screen by their tags, as of the last commit. */
  #shown: ReadonlyMap<number, ShadowNode> = new Map();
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
      node.props.display === 'none' ? [] : [node, ...node.children.flatMap(list)];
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

  fire({ tag, handle }: ShadowNode, event: string, payload: object = {}): void {
    this.#handler(handle, event, { target: tag, ...payload });
  }

  frameOf({ tag }: ShadowNode): Frame {
    if (this.#isChanged) {
      this.#isChanged = false;
      this.#frames = layOut(this.#roots);
    }
    return this.#frames.get(tag) ?? NOWHERE;
  }

  /** Ends all native views. */
  dispose(): void {
    this.#roots = [];
    for (const stop of this.#running.values()) stop?.();
    this.#running.clear();
  }

  #onCommit(): void {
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
    cloneNode: ({ tag, kind, handle, props, children }: ShadowNode) =>
      new ShadowNode(tag, kind, handle, props, [...children]),
    cloneNodeWithNewChildren: ({ tag, kind, handle, props }: ShadowNode, children: ShadowNode[] = []) =>
      new ShadowNode(tag, kind, handle, props, children),
    cloneNodeWithNewProps: ({ tag, kind, handle, props, children }: ShadowNode, changed: Props) =>
      new ShadowNode(tag, kind, handle, { ...props, ...changed }, [...children]),
    cloneNodeWithNewChildrenAndProps: (node: ShadowNode, ...given: [ShadowNode[] | Props, Props?]) => {
      const [first, second] = given;
      const children = Array.isArray(first) ? first : [];
      const changed = Array.isArray(first) ? second : first;
      return new ShadowNode(node.tag, node.kind, node.handle, { ...node.props, ...changed }, children);
    },
    createChildSet: () => [],
    appendChild: (parent: ShadowNode, child: ShadowNode) => {
      parent.children.push(child);
      return parent;
    },
    appendChildToSet: (set: ShadowNode[], child: ShadowNode) => void set.push(child),
    completeRoot: (_root: number, set: readonly ShadowNode[]) => {
      this.#roots = set;
      this.#isChanged = true;
      setTimeout(() => this.#onCommit());
    },
    registerEventHandler: (handler: Handler) => {
      this.#handler = handler;
    },

    findShadowNodeByTag_DEPRECATED: (tag: number) => this.#shown.get(tag) ?? null,
    dispatchCommand: ({ kind }: ShadowNode, command: string, given: readonly unknown[]) =>
      void this.commands.push([kind, command, given]),
    setNativeProps: ({ kind }: ShadowNode, changed: Props) =>
      void this.commands.push([kind, 'setNativeProps', [changed]]),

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
