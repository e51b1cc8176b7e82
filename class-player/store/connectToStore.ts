import type { ComponentType, FunctionComponent, Ref } from 'react';
import { connect } from 'react-redux';

/** What dispatching gives back: a thunk's result, or the action itself. */
type Outcome<Made> = Made extends (...args: never[]) => infer Result ? Result : Made;

type ActionCreators = Readonly<Record<string, (...args: never[]) => unknown>>;

/** Action creators whose actions are dispatched at once. */
export type BoundActions<Creators extends ActionCreators> = {
  readonly [Name in keyof Creators]: (
    ...args: Parameters<Creators[Name]>
  ) => Outcome<ReturnType<Creators[Name]>>;
};

/**
 * Gives a component what it reads of the store and the bound action creators. A `ref` on the result holds the
 * component's own instance.
 */
export function connectToStore<State, Read extends object, Creators extends ActionCreators>(
  read: (state: State) => Read,
  creators: Creators,
) {
  // The library's types know no thunks.
  const enhance: unknown = connect(read as never, creators as never, null, { forwardRef: true });
  return enhance as <Props extends Read & BoundActions<Creators>>(
    Inner: ComponentType<Props>,
  ) => FunctionComponent<Omit<Props, keyof Read | keyof Creators> & { readonly ref?: Ref<unknown> }>;
}
