import { Covered } from '@kovani/platform/ui/Covered';
import { type ComponentType, type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import type {
  OpenHouseNavigation,
  RouteName,
  RouteParams,
  RouteProps,
  ScreenProps,
  Screens,
} from './navigation';

interface OpenRoute {
  readonly key: number;
  readonly draw: (screenProps: ScreenProps) => ReactNode;
}

type ChangeRoutes = (change: (routes: readonly OpenRoute[]) => readonly OpenRoute[]) => void;

let lastKey = 0;

function createRoute<Name extends RouteName>(
  screens: Screens,
  changeRoutes: ChangeRoutes,
  name: Name,
  params: RouteParams[Name],
): OpenRoute {
  const key = ++lastKey;
  const close = (closing: number) =>
    changeRoutes((routes) => routes.filter((route) => route.key !== closing));
  const navigation: OpenHouseNavigation<Name> = {
    params,
    navigate(next, nextParams) {
      const route = createRoute(screens, changeRoutes, next, nextParams);
      changeRoutes((routes) => [...routes, route]);
      return () => close(route.key);
    },
    goBack: () => close(key),
    replaceAll(next, nextParams) {
      const route = createRoute(screens, changeRoutes, next, nextParams);
      changeRoutes(() => [route]);
    },
  };
  const Screen: ComponentType<RouteProps<Name>> = screens[name];
  return { key, draw: (screenProps) => <Screen navigation={navigation} screenProps={screenProps} /> };
}

interface Props {
  readonly screens: Screens;
  readonly screenProps: ScreenProps;
}

/** Renders the open routes as a stack of transparent layers. */
export function OpenHouseNavigator({ screens, screenProps }: Props) {
  const [routes, changeRoutes] = useState<readonly OpenRoute[]>(() => [
    createRoute(screens, (change) => changeRoutes(change), 'Home', undefined),
  ]);
  return routes.map(({ key, draw }, index) => (
    <Covered key={key} isCovered={index < routes.length - 1} style={StyleSheet.absoluteFill}>
      {draw(screenProps)}
    </Covered>
  ));
}
