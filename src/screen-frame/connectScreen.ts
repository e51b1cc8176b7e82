import type { ScreenProps } from '@kovani/app/navigation/types';
import type { Dispatchable } from '@kovani/app/store/requestAction';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  bindForScreen,
  createScreenKey,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/theme/ThemeContext';
import type { ComponentType, ReactNode } from 'react';
import type { BaseScreenProps } from './BaseScreen';
import { Unanswered } from './Unanswered';

type MapState = ((state: RootState, props: ScreenProps) => object) | null;
type Actions = Readonly<Record<string, (...args: never[]) => Dispatchable>> | null;

/** The props of a screen bound with `connectScreen`. Pass `null` for the part that it doesn't have. */
export type ConnectedProps<Map extends MapState, Creators extends Actions = null> = BaseScreenProps &
  (Map extends (...args: never[]) => infer StateProps ? StateProps : unknown) &
  (Creators extends null ? unknown : BoundActionCreators<Creators>);

/**
 * Binds a screen to the store and the theme. Each opened instance gets its own screen key, derived from
 * `name`, which travels with every action it dispatches. Statics such as `navigationOptions` are kept.
 */
export function connectScreen<Map extends MapState, Creators extends Actions>(
  name: string,
  mapState: Map,
  actions: Creators,
  Screen: new (props: NoInfer<ConnectedProps<Map, Creators>>) => { render(): ReactNode },
): ComponentType<ScreenProps> {
  // The signature has checked the screen's props; react-redux's types can't follow them while generic.
  const Themed = withKvTheme(Screen as ComponentType<BaseScreenProps>);
  return customConnect<object, object, ScreenProps, RootState>(
    mapState,
    (dispatch) => {
      const screenKey = createScreenKey(name);
      const unanswered = new Unanswered(dispatch, screenKey);
      return { ...bindForScreen(actions ?? {}, dispatch, screenKey), screenKey, unanswered };
    },
    name,
  )(Themed);
}
