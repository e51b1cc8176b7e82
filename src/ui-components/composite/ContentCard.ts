import { sameValue } from '@kovani/app/utils/sameValue';
import { AnalyticsComponent } from '../primitives/KvPrimitives';

type Readers<Props> = { readonly [Name in keyof Props]?: (model: NonNullable<Props[Name]>) => unknown };

/**
 * A card of a list, which is drawn again only when something that it draws changes. Lists make new models and
 * functions all the time: of a model only what its reader gives counts, and functions are all alike. So a
 * card's handlers take everything from `this.props` when they are called, which is always the newest.
 */
export abstract class ContentCard<Props extends object, State = object> extends AnalyticsComponent<
  Props,
  State
> {
  /** What the card draws of each model among its properties. */
  protected abstract readonly drawn: Readers<Props>;

  override shouldComponentUpdate(next: Readonly<Props>, nextState: Readonly<State>): boolean {
    if (nextState !== this.state) return true;
    for (const name in { ...this.props, ...next }) {
      if (!this.looksAlike(name, this.props[name], next[name])) return true;
    }
    return false;
  }

  private looksAlike<Name extends keyof Props>(name: Name, one: Props[Name], other: Props[Name]): boolean {
    if (one === other) return true;
    const read = this.drawn[name];
    return read && one && other ? sameValue(read(one), read(other)) : sameValue(one, other);
  }
}
