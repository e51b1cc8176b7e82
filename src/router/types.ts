export type RouteParams = Readonly<Record<string, unknown>>;

/** Where to go. */
export type RouteTarget = {
  readonly routeName: string;
  readonly params?: RouteParams;
  /** Says what counts as the same page: an open route of this name and key is returned to. */
  readonly key?: string;
  /** What to open inside the route, when that is a navigator. */
  readonly action?: RouteTarget;
};

/** A navigator's open routes; the one at `index` is in front. */
export interface RouteLevel {
  readonly routes: readonly RouteRecord[];
  readonly index: number;
  readonly isDrawerOpen?: boolean;
}

/** One open route. A route that is itself a navigator also has `routes` and `index`. */
export interface RouteRecord extends Partial<RouteLevel> {
  readonly key: string;
  readonly routeName: string;
  readonly params: RouteParams;
  /** "ReplaceCurrentScreen" on a route that took another's place; nothing on any other. */
  readonly type?: string;
  /** Never given twice in a run: a record with another number is a new screen, whatever its key. */
  readonly visit: number;
  /** The parameters that the route was opened with, without those that its screen has set since. */
  readonly openedWith: RouteParams;
}

/** The whole navigation: the root stack, bottom first. */
export interface NavState extends RouteLevel {
  /** How many visits the run has seen. */
  readonly visits: number;
  /** The name of the deepest active route, and the one that was active before it. */
  readonly currentRoute?: string;
  readonly previousRoute?: string;
}

/** What the router has to know of a route; the views keep in the same table how it is drawn. */
export interface RouterRoute {
  /** Address patterns that open the route, such as "list/:slug/:uid". */
  readonly path?: string | readonly string[];
  /** Parameters that a link's query may set, besides those of its path. */
  readonly linkParams?: readonly string[];
  readonly navigator?: RouterNavigator;
}

export interface RouterNavigator {
  /** A stack opens its routes one above the other; tabs and drawers hold all of theirs from the start. */
  readonly kind: 'stack' | 'tabs' | 'drawer';
  readonly routes: Readonly<Record<string, RouterRoute>>;
  /** The first route of the table unless given. */
  readonly initialRouteName?: string;
}
