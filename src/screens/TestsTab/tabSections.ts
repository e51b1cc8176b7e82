import type Programme from '@kovani/app/models/course/Programme';
import type { PracticeSuggestion } from '@kovani/app/models/practice/suggestions';

type PlainSection =
  | 'TOP_BANNER'
  | 'TOUCH_POINTS_GROUP'
  | 'UPCOMING_CONTEST_SECTION'
  | 'EMPTY_TEST_SERIES_VIEW'
  | 'GET_SUBSCRIPTION_CARD';

export type TabSection = { readonly uid: string } & (
  | { readonly type: 'UPCOMING_LIVE_QUIZ_SECTION' }
  | { readonly type: 'TEST_SERIES_CARD'; readonly data: Programme }
  | { readonly type: 'TEST_SERIES_HORIZONTAL_LIST'; readonly data: readonly Programme[] }
  | { readonly type: 'PRACTICE_TOPICS_SUGGESTION_SECTION'; readonly data: readonly PracticeSuggestion[] }
  | { readonly type: PlainSection }
);

export interface TabFacts {
  readonly hasPractice: boolean;
  readonly hasContests?: boolean;
  readonly isSubscribed: boolean;
  readonly hasNextQuiz?: boolean;
  /** No plan, or an expired one. */
  readonly needsPlan: boolean;
  readonly series: readonly Programme[];
  /** The list has loaded and holds nothing. */
  readonly isEmpty: boolean;
  readonly suggestions: readonly PracticeSuggestion[];
}

const NEXT_QUIZ: TabSection = { uid: 'quiz', type: 'UPCOMING_LIVE_QUIZ_SECTION' };
const ROW_LENGTH = 4;
const CARDS_BEFORE_OFFER = 2;

const only = (isShown: boolean, type: PlainSection): TabSection[] => (isShown ? [{ uid: type, type }] : []);

/** One card per series, with the offer of a plan after the second. */
export function seriesCards(
  series: readonly Programme[],
  hasOffer: boolean,
  hasEmptyView: boolean,
): TabSection[] {
  const cards = series.map((data): TabSection => ({ uid: data.uid, type: 'TEST_SERIES_CARD', data }));
  return [
    ...cards.slice(0, CARDS_BEFORE_OFFER),
    ...only(hasOffer, 'GET_SUBSCRIPTION_CARD'),
    ...cards.slice(CARDS_BEFORE_OFFER),
    ...only(hasEmptyView, 'EMPTY_TEST_SERIES_VIEW'),
  ];
}

function withPractice({ series, suggestions, isSubscribed, needsPlan }: TabFacts): TabSection[] {
  const sections: TabSection[] = [];
  if (series.length > 0)
    sections.push({ uid: 'row', type: 'TEST_SERIES_HORIZONTAL_LIST', data: series.slice(0, ROW_LENGTH) });
  if (isSubscribed && suggestions.length > 1) {
    sections.push({ uid: 'practice', type: 'PRACTICE_TOPICS_SUGGESTION_SECTION', data: suggestions });
  }
  return [...sections, ...only(needsPlan, 'GET_SUBSCRIPTION_CARD')];
}

export function tabSections(facts: TabFacts): TabSection[] {
  const { hasPractice, hasContests = false, isSubscribed, needsPlan, series, isEmpty } = facts;
  return [
    ...only(!isSubscribed, 'TOP_BANNER'),
    ...only(hasPractice || hasContests, 'TOUCH_POINTS_GROUP'),
    ...(hasPractice && facts.hasNextQuiz ? [NEXT_QUIZ] : []),
    ...only(hasContests, 'UPCOMING_CONTEST_SECTION'),
    ...(hasPractice ? withPractice(facts) : seriesCards(series, needsPlan, isEmpty && !needsPlan)),
  ];
}
