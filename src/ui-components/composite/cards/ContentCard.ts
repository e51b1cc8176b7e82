import { sameValue } from '@kovani/app/utils/sameValue';
import { AnalyticsComponent } from '../../primitives/KvPrimitives';

type FieldSelectors<Props> = {
  readonly [Name in keyof Props]?: (model: NonNullable<Props[Name]>) => unknown;
};

/**
 * A list card that re-renders only when a value it displays changes. Lists create new models and callbacks
 * all the time, so models are compared by their selected fields and callbacks are ignored. Handlers must
 * therefore read `this.props` at call time.
 */
export abstract class ContentCard<Props extends object, State = object> extends AnalyticsComponent<
  Props,
  State
> {
  /** For each model prop, selects the fields that the card displays. */
  protected abstract readonly displayedFields: FieldSelectors<Props>;

  override shouldComponentUpdate(next: Readonly<Props>, nextState: Readonly<State>): boolean {
    if (nextState !== this.state) return true;
    for (const name in { ...this.props, ...next }) {
      if (!this.rendersTheSame(name, this.props[name], next[name])) return true;
    }
    return false;
  }

  private rendersTheSame<Name extends keyof Props>(
    name: Name,
    one: Props[Name],
    other: Props[Name],
  ): boolean {
    if (one === other) return true;
    const read = this.displayedFields[name];
    return read && one && other ? sameValue(read(one), read(other)) : sameValue(one, other);
  }
}
