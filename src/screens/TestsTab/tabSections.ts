import type Programme from '@kovani/app/models/course/Programme';
import type { PracticeSuggestion } from '@kovani/app/models/practice/suggestions';

type PlainSection =
  | 'TOP_BANNER'
  | 'TOUCH_POINTS_GROUP'
  | 'UPCOMING_LIVE_QUIZ_SECTION'
  | 'UPCOMING_CONTEST_SECTION'
  | 'TEST_SERIES_PLACEHOLDER'
  | 'TEST_SERIES_FAILURE'
  | 'EMPTY_TEST_SERIES_VIEW'
  | 'GET_SUBSCRIPTION_CARD';

export type TabSection = { readonly uid: string } & (
  | { readonly type: 'TEST_SERIES_CARD'; readonly data: Programme }
  | { readonly type: 'TEST_SERIES_HORIZONTAL_LIST'; readonly data: readonly Programme[] }
  | { readonly type: 'PRACTICE_TOPICS_SUGGESTION_SECTION'; readonly data: readonly PracticeSuggestion[] }
  | { readonly type: PlainSection }
);

export interface TabFacts {
  readonly hasPractice: boolean;
  readonly hasContests: boolean;
  readonly hasPlan: boolean;
  readonly hasNextQuiz: boolean;
  readonly series: readonly Programme[] | 'loading' | 'failed';
  readonly suggestions: readonly PracticeSuggestion[];
}

const ROW_LENGTH = 4;
const CARDS_BEFORE_OFFER = 2;

const only = (isShown: boolean, type: PlainSection): TabSection[] => (isShown ? [{ uid: type, type }] : []);

/** One card per series, with the offer of a plan after the second. */
export function seriesCards(series: readonly Programme[], hasOffer: boolean): TabSection[] {
  const cards = series.map((data): TabSection => ({ uid: data.uid, type: 'TEST_SERIES_CARD', data }));
  return [
    ...cards.slice(0, CARDS_BEFORE_OFFER),
    ...only(hasOffer, 'GET_SUBSCRIPTION_CARD'),
    ...cards.slice(CARDS_BEFORE_OFFER),
  ];
}

function seriesSections({ series, hasPractice, hasPlan }: TabFacts): TabSection[] {
  if (series === 'loading') return only(true, 'TEST_SERIES_PLACEHOLDER');
  if (series === 'failed') return only(true, 'TEST_SERIES_FAILURE');
  if (!hasPractice)
    return series.length > 0 || !hasPlan
      ? seriesCards(series, !hasPlan)
      : only(true, 'EMPTY_TEST_SERIES_VIEW');
  const row = series.slice(0, ROW_LENGTH);
  return row.length > 0 ? [{ uid: 'row', type: 'TEST_SERIES_HORIZONTAL_LIST', data: row }] : [];
}

export function tabSections(facts: TabFacts): TabSection[] {
  const { hasPractice, hasContests, hasPlan, suggestions } = facts;
  const hasSuggestions = hasPractice && hasPlan && suggestions.length > 1;
  return [
    ...only(!hasPlan, 'TOP_BANNER'),
    ...only(hasPractice || hasContests, 'TOUCH_POINTS_GROUP'),
    ...only(hasPractice && facts.hasNextQuiz, 'UPCOMING_LIVE_QUIZ_SECTION'),
    ...only(hasContests, 'UPCOMING_CONTEST_SECTION'),
    ...seriesSections(facts),
    ...(hasSuggestions
      ? [{ uid: 'practice', type: 'PRACTICE_TOPICS_SUGGESTION_SECTION', data: suggestions } as const]
      : []),
    ...only(!hasPlan && (hasPractice || typeof facts.series === 'string'), 'GET_SUBSCRIPTION_CARD'),
  ];
}
