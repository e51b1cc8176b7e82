import type { ComponentType, FunctionComponent, Ref } from 'react';
import { connect } from 'react-redux';

/** The return type of dispatch: a thunk's result, or the action itself. */
type Outcome<Made> = Made extends (...args: never[]) => infer Result ? Result : Made;

type ActionCreators = Readonly<Record<string, (...args: never[]) => unknown>>;

/** Action creators bound to dispatch. */
export type BoundActions<Creators extends ActionCreators> = {
  readonly [Name in keyof Creators]: (
    ...args: Parameters<Creators[Name]>
  ) => Outcome<ReturnType<Creators[Name]>>;
};

/** Connects a component to the store and binds its action creators. Refs are forwarded to the component. */
export function connectToStore<State, Read extends object, Creators extends ActionCreators>(
  read: (state: State) => Read,
  creators: Creators,
) {
  // The library's types don't support thunks.
  const enhance: unknown = connect(read as never, creators as never, null, { forwardRef: true });
  return enhance as <Props extends Read & BoundActions<Creators>>(
    Inner: ComponentType<Props>,
  ) => FunctionComponent<Omit<Props, keyof Read | keyof Creators> & { readonly ref?: Ref<unknown> }>;
}
