/*
 * Defines the actions that change the navigation state, as one union told apart by `type`. The
 * creators only build plain objects; `getStateForAction` checks them with `isNavAction` and then
 * switches on `type`. Each string serves both as a runtime value and, through `typeof`, as the
 * literal type that narrows the union.
 */
import type { RouteParams, RouteTarget } from './types';

export const NAVIGATE = 'Navigation/NAVIGATE';
export const SHOW = 'Navigation/SHOW';
export const BACK = 'Navigation/BACK';
export const RESET = 'Navigation/RESET';
export const SET_PARAMS = 'Navigation/SET_PARAMS';
export const SET_BUSY = 'Navigation/SET_BUSY';
export const OPEN_DRAWER = 'Navigation/OPEN_DRAWER';
export const CLOSE_DRAWER = 'Navigation/CLOSE_DRAWER';
export const REPLACE_CURRENT_SCREEN = 'ReplaceCurrentScreen';
export const POP_TO_SCREEN = 'PopToScreen';

export type NavigateAction = RouteTarget & { readonly type: typeof NAVIGATE };

/** With `visit`, the action applies to that screen rather than the focused one. */
type FromVisit = { readonly visit?: number };

/**
 * `count` is how many routes of a stack go, from the one that goes back downwards: at index 2, a
 * count of 2 keeps 2 + 1 - 2 = 1 route. The first route stays in any case.
 */
export type BackAction = FromVisit & { readonly type: typeof BACK; readonly count?: number };

export type ReplaceAction = RouteTarget & FromVisit & { readonly type: typeof REPLACE_CURRENT_SCREEN };

/** `closesBusy` is for a new start: the host opens the app again, or another learner signs in. */
type ResetAction = {
  readonly type: typeof RESET;
  readonly routes: readonly RouteTarget[];
  readonly closesBusy?: boolean;
};

/** Brings an open screen to the front. */
type ShowAction = { readonly type: typeof SHOW; readonly visit: number };

type PopToScreenAction = {
  readonly type: typeof POP_TO_SCREEN;
  readonly routeName?: string;
  readonly index?: number;
  readonly params?: { readonly numberOfPops?: number };
};

export type NavAction =
  | NavigateAction
  | BackAction
  | ReplaceAction
  | PopToScreenAction
  | ResetAction
  | ShowAction
  | { readonly type: typeof SET_PARAMS; readonly visit: number; readonly params: RouteParams }
  | { readonly type: typeof SET_BUSY; readonly visit: number; readonly isBusy: boolean }
  | { readonly type: typeof OPEN_DRAWER | typeof CLOSE_DRAWER };

/**
 * Must hold the type of each member of `NavAction`. One left out here still compiles, but the
 * router then returns its state unchanged.
 */
const TYPES: ReadonlySet<string> = new Set([
  NAVIGATE,
  SHOW,
  BACK,
  RESET,
  SET_PARAMS,
  SET_BUSY,
  OPEN_DRAWER,
  CLOSE_DRAWER,
  REPLACE_CURRENT_SCREEN,
  POP_TO_SCREEN,
]);

export function isNavAction(action: { readonly type: string }): action is NavAction {
  return TYPES.has(action.type);
}

export const navigate = (target: RouteTarget): NavigateAction => ({ type: NAVIGATE, ...target });

export const show = (visit: number): ShowAction => ({ type: SHOW, visit });

export const back = (options: Omit<BackAction, 'type'> = {}): BackAction => ({ type: BACK, ...options });
