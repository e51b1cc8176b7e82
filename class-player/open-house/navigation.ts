import type { FeedbackTypes } from '@kovani/class-player/constants/codes';
import type { ComponentType } from 'react';
import type { DialogParams } from './dialogs/dialogTypes';

interface FeedbackParams {
  readonly feedbackType: (typeof FeedbackTypes)[keyof typeof FeedbackTypes];
}

/** The routes of the open house, with what each is given. */
export interface RouteParams {
  readonly Home: undefined;
  readonly Feedback: FeedbackParams;
  readonly FeedbackSubmission: FeedbackParams;
  readonly ActionDialog: DialogParams;
}

export type RouteName = keyof RouteParams;

/** A route's own hold on the navigation. It works also when the route has gone. */
export interface OpenHouseNavigation<Name extends RouteName = RouteName> {
  readonly params: RouteParams[Name];
  /** Puts a route over all others. */
  navigate<Next extends RouteName>(name: Next, params: RouteParams[Next]): void;
  /** Closes this route, wherever it lies. A second call does nothing. */
  goBack(): void;
  /** Closes every route for a new one. */
  replaceAll<Next extends RouteName>(name: Next, params: RouteParams[Next]): void;
}

/** What the root gives to every route. */
export interface ScreenProps {
  /** Draws all screens anew, on the same store. */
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
