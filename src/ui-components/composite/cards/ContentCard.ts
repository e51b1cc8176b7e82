import { sameValue } from '@kovani/app/utils/sameValue';
import { AnalyticsComponent } from '../../primitives/KvPrimitives';

/** Differ each time that a record is loaded, and are never shown. */
const OF_THE_RESPONSE = ['dataKey', 'systemTime'];

/**
 * A list card that re-renders only when the content of its props changes. Lists create new models and callbacks all
 * the time, so models are compared by value and callbacks are ignored. Handlers must therefore read `this.props` at
 * call time.
 */
export abstract class ContentCard<Props extends object, State = object> extends AnalyticsComponent<
  Props,
  State
> {
  override shouldComponentUpdate(next: Readonly<Props>, nextState: Readonly<State>): boolean {
    if (nextState !== this.state) return true;
    for (const name in { ...this.props, ...next }) {
      if (!sameValue(this.props[name], next[name], OF_THE_RESPONSE)) return true;
    }
    return false;
  }
}
