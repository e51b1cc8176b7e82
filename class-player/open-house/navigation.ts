import type { FeedbackTypes } from '@kovani/class-player/constants/codes';
import type { ComponentType } from 'react';
import type { DialogParams } from './dialogs/dialogTypes';

interface FeedbackParams {
  readonly feedbackType: (typeof FeedbackTypes)[keyof typeof FeedbackTypes];
}

/** The open house routes and their params. */
export interface RouteParams {
  readonly Home: undefined;
  readonly Feedback: FeedbackParams;
  readonly FeedbackSubmission: FeedbackParams;
  readonly ActionDialog: DialogParams;
}

export type RouteName = keyof RouteParams;

/** A route's navigation object. Safe to use after the route has closed. */
export interface OpenHouseNavigation<Name extends RouteName = RouteName> {
  readonly params: RouteParams[Name];
  /** Pushes a route onto the stack. Returns a function that closes it. */
  navigate<Next extends RouteName>(name: Next, params: RouteParams[Next]): () => void;
  /** Closes this route, wherever it is in the stack. A second call does nothing. */
  goBack(): void;
  /** Replaces the whole stack with one route. */
  replaceAll<Next extends RouteName>(name: Next, params: RouteParams[Next]): void;
}

/** Props that the root passes to every route. */
export interface ScreenProps {
  /** Remounts all screens and keeps the store. */
  readonly onRetry: () => void;
  /** Hands control back to the host app. */
  readonly goBack: (result: { readonly hasSessionEnded: boolean }) => void;
  /** The launch properties. */
  readonly [property: string]: unknown;
}

export interface RouteProps<Name extends RouteName = RouteName> {
  readonly navigation: OpenHouseNavigation<Name>;
  readonly screenProps: ScreenProps;
}

export type Screens = { readonly [Name in RouteName]: ComponentType<RouteProps<Name>> };
