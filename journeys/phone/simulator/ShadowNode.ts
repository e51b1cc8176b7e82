export type Props = Readonly<Record<string, unknown>>;

/** A node as React Native's renderer creates it. A changed view gets a new node with the same tag. */
export class ShadowNode {
  constructor(
    readonly tag: number,
    readonly kind: string,
    readonly handle: unknown,
    readonly props: Props,
    readonly children: ShadowNode[] = [],
  ) {}

  text(): string {
    return this.kind === 'RCTRawText'
      ? String(this.props.text ?? '')
      : this.children.map((one) => one.text()).join('');
  }
}
