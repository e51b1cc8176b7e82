export type Props = Readonly<Record<string, unknown>>;

/** A node as React Native's renderer creates it. A changed view gets a new node with the same tag. */
export class ShadowNode {
  constructor(
    readonly tag: number,
    readonly kind: string,
    readonly handle: unknown,
    private readonly given: Props,
    readonly children: ShadowNode[] = [],
    /** What `setNativeProps` has changed since. All nodes of a view share it. */
    private readonly changed: Map<string, unknown> = new Map(),
  ) {}

  get props(): Props {
    return this.changed.size === 0 ? this.given : { ...this.given, ...Object.fromEntries(this.changed) };
  }

  clone(children: ShadowNode[], given: Props = {}): ShadowNode {
    for (const name of Object.keys(given)) this.changed.delete(name);
    return new ShadowNode(
      this.tag,
      this.kind,
      this.handle,
      { ...this.given, ...given },
      children,
      this.changed,
    );
  }

  setNativeProps(given: Props): void {
    for (const [name, value] of Object.entries(given)) this.changed.set(name, value);
  }

  text(): string {
    return this.kind === 'RCTRawText'
      ? String(this.props.text ?? '')
      : this.children.map((one) => one.text()).join('');
  }
}
