import { navigate } from '@kovani/app/router/actions';
import type { RouteName } from './routeNames';
import type { Destination } from './types';

/** The action that opens a route, for code that has the store but no screen's `navigation`. */
export const navigateTo = <Name extends RouteName>(destination: Destination<Name>) => navigate(destination);
