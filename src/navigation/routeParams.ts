import type { RouteName } from './routeNames';
import type { CourseParams } from './routeParams/courses';
import type { HeaderParams } from './routeParams/header';
import type { LearningParams } from './routeParams/learning';
import type { PaymentParams } from './routeParams/payment';
import type { PracticeParams } from './routeParams/practice';
import type { ProfileParams } from './routeParams/profiles';
import type { QuizParams } from './routeParams/quizzes';
import type { TestParams } from './routeParams/tests';

/**
 * The parameters that each route can be opened with; a route without any has no entry. Required are those without
 * which its screen can't open.
 */
export interface RouteParamsByName
  extends LearningParams,
    CourseParams,
    PaymentParams,
    TestParams,
    PracticeParams,
    QuizParams,
    ProfileParams {}

/** Doesn't compile while there are parameters of a route that has no name any more. */
type Known<Names extends RouteName> = Names;
export type RouteWithParams = Known<keyof RouteParamsByName>;

export type { HeaderParams };

/** The parameters of one route. Without an entry it takes only a title. */
export type ParamsOf<Name extends RouteName> = Readonly<
  Name extends keyof RouteParamsByName ? RouteParamsByName[Name] : Pick<HeaderParams, 'title'>
>;

/** The names that a route can be opened with. */
export type OwnParamName<Name extends RouteName> = Name extends RouteName ? keyof ParamsOf<Name> : never;

/** The names of all that a route record can hold: what it was opened with, and what its screen has set for the header. */
export type ParamName = keyof HeaderParams | OwnParamName<RouteName>;
