export type RouteParams = Readonly<Record<string, unknown>>;

/** A navigation destination. */
export type RouteTarget<Name extends string = string> = {
  readonly routeName: Name;
  readonly params?: RouteParams;
  /** Names the route, such as one that the host opened. Pages are told apart by `RouterRoute.page`. */
  readonly key?: string;
  /** The goal of the page that opens this one. */
  readonly goalUid?: string;
  /** Opens the page above the whole home, even if a tab of it has the route, too. */
  readonly isAboveHome?: boolean;
  /** What to open inside the route, when that is a navigator. */
  readonly action?: RouteTarget<Name>;
};

/** A navigator's open routes; `index` is the active one. */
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
  /** "ReplaceCurrentScreen" if the route replaced another. */
  readonly type?: string;
  readonly goalUid?: string;
  /**
   * The screen holds a class, an attempt or unsaved text. Only the screen itself and the learner's back key close such a
   * route: it stays under the page that another navigation opens, and comes to the front as it is.
   */
  readonly isBusy?: boolean;
  /** Unique per screen instance: a record with a new number mounts a new screen, whatever its key. */
  readonly visit: number;
  /** The parameters that the route was opened with, without those that its screen has set since. */
  readonly openedWith: RouteParams;
}

/** The navigation state: the root stack, bottom first. */
export interface NavState extends RouteLevel {
  /** The last visit number assigned. */
  readonly visits: number;
  /** The name of the deepest active route, and the one that was active before it. */
  readonly currentRoute?: string;
  readonly previousRoute?: string;
}

/** The part of a route table entry that the router reads; rendering options sit beside it. */
export interface RouterRoute {
  /** URL patterns that open the route, such as "list/:slug/:uid". */
  readonly path?: string | readonly string[];
  /** Parameters that a link's query may set, besides those of its path. */
  readonly linkParams?: readonly string[];
  /**
   * The parameters that tell one page of this route from another; by default all that it was opened with. Whoever asks
   * for a page that is already open comes back to it.
   */
  readonly page?: readonly string[];
  readonly navigator?: RouterNavigator;
}

export interface RouterNavigator {
  /** A stack pushes routes on demand; tabs and drawers hold all of theirs from the start. */
  readonly kind: 'stack' | 'tabs' | 'drawer';
  readonly routes: Readonly<Record<string, RouterRoute>>;
  /** Defaults to the first route of the table. */
  readonly initialRouteName?: string;
}
