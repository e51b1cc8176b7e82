/*
 * Holds the tab routes and the active index outside React and tells subscribers when either
 * changes. All updates go through `change`, which replaces `level` instead of altering it, so
 * `current` returns the same object until there is something new. Each page gets a copy of the
 * screen's navigation in which state, params and focus are its own, and a route name that isn't a
 * tab is passed on to the screen.
 */
import { focusEvents } from '@kovani/app/navigation/focusEvents';
import type { Navigation } from '@kovani/app/navigation/types';
import type { RouteLevel, RouteParams } from '@kovani/app/router/types';

interface Page {
  readonly routeName: string;
  readonly params?: RouteParams;
}

export interface TopTabRoutes {
  readonly current: () => RouteLevel;
  readonly subscribe: (listener: () => void) => () => void;
  readonly show: (index: number) => void;
  /** Shows the named page; returns false if there is none. */
  readonly open: (routeName: string) => boolean;
  /** One navigation object per page, in order. */
  readonly navigations: readonly Navigation[];
}

/** Models a screen's tab pages as routes, each with its own params and focus events. */
export function createTopTabRoutes(
  screen: Navigation,
  pages: readonly Page[],
  initialRouteName = pages[0]?.routeName,
): TopTabRoutes {
  // Gives -1 for a name that isn't a page. The starting index turns that into 0, the first page,
  // and `open` turns it into false.
  const indexOf = (name: string | undefined) => pages.findIndex(({ routeName }) => routeName === name);
  let level: RouteLevel = {
    routes: pages.map(({ routeName, params = {} }) => ({
      ...screen.state,
      key: routeName,
      routeName,
      params,
      openedWith: params,
    })),
    index: Math.max(0, indexOf(initialRouteName)),
  };

  const listeners = new Set<() => void>();
  const subscribe = (listener: () => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
  const change = (changes: Partial<RouteLevel>) => {
    level = { ...level, ...changes };
    for (const listener of listeners) listener();
  };
  const show = (index: number) => {
    // Asking for the page already shown notifies nobody.
    if (index !== level.index) change({ index });
  };
  const open = (routeName: string) => {
    const index = indexOf(routeName);
    if (index >= 0) show(index);
    return index >= 0;
  };
  // A page's focus depends on the active tab and on the screen itself, so the listener is attached
  // to both. It also runs when params change, so a call doesn't prove that the focus moved.
  const onFocusChange = (listener: () => void) => {
    const unsubscribe = subscribe(listener);
    const screenEvents = [screen.addListener('focus', listener), screen.addListener('blur', listener)];
    return {
      remove() {
        unsubscribe();
        for (const event of screenEvents) event.remove();
      },
    };
  };

  return {
    current: () => level,
    subscribe,
    show,
    open,
    navigations: level.routes.map((opened, index) => {
      // Looks the route up on each call, because `level` is replaced on every change and `opened`
      // would keep showing the first params.
      const getRoute = () => level.routes[index] ?? opened;
      const isFocused = () => level.index === index && screen.isFocused();
      return {
        ...screen,
        // A getter, so that a page holding on to this object still reads its latest params.
        get state() {
          return getRoute();
        },
        navigate: (routeName, ...page) => open(routeName) || screen.navigate(routeName, ...page),
        setParams(params) {
          const route = getRoute();
          // Merges the new params over the old: setting `title` leaves `count` as it was. The
          // other routes keep their identity.
          const changed = { ...route, params: { ...route.params, ...params } };
          change({ routes: level.routes.map((other) => (other === route ? changed : other)) });
        },
        isFocused,
        addListener: focusEvents(isFocused, onFocusChange),
      };
    }),
  };
}
