/*
 * Builds, reads and displays the filters of an educator's course list. Links, goal blocks and
 * special classes are each turned into the same `AppliedFilters` shape, keyed by filter and
 * holding the chosen value's id. The remaining helpers decide which filters are shown and which
 * one opens on a tap.
 */
import { EDUCATOR_TYPE } from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import type { RouteParams } from '@kovani/app/router/types';
import {
  type AppliedFilters,
  type CourseFilter,
  type FilterValue,
  readAppliedFilters,
} from '@kovani/app/store/slices/profile';
import { selectVariation } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { parseJson, readText } from '@kovani/platform/read';

export const isTopicLevelFilteringExpActive = (state: RootState) =>
  selectVariation(state, EXPERIMENT_KEYS.TOPIC_FILTER_EDUCATOR_PROFILE_EXPERIMENT) === 'Test1';

/**
 * Spreading an undefined or empty uid adds nothing, so the result then has no `goal` key at all.
 */
export const specialClassFilters = (goalUid?: string): AppliedFilters => ({
  filter_by: { id: 'special' },
  ...(goalUid && { goal: { id: goalUid } }),
});

const FILTERS_BY_PARAM = {
  type: 'filter_by',
  courses: 'show_only',
  goal: 'goal',
  language: 'language',
  topic: 'topic',
};

/** The filters that a route asks for. The host app sends `filters` as JSON text. */
export function readLinkFilters(params: RouteParams): AppliedFilters {
  // Turns `type: 'special'` into `filter_by: { id: 'special' }`. Parameters without text are
  // dropped, so that they can't overwrite a filter from the JSON below.
  const single = Object.entries(FILTERS_BY_PARAM)
    .map(([param, key]) => [key, { id: readText(params[param]) }] as const)
    .filter(([, { id }]) => id);
  // The single parameters are spread last and win over the same key in `filters`. If parsing gives
  // nothing, the raw value is read instead.
  return {
    ...readAppliedFilters(parseJson(params.filters) ?? params.filters),
    ...Object.fromEntries(single),
  };
}

/**
 * A block with the id "past" narrows by `show_only`; an id outside the three listed is taken as a
 * goal.
 */
export const goalBlockFilters = ({ id, name }: FilterValue): AppliedFilters => ({
  filter_by: { id: 'zelra' },
  [['ongoing', 'upcoming', 'past'].includes(id) ? 'show_only' : 'goal']: { id, name },
});

export const isNarrowed = (value: FilterValue | undefined) =>
  value !== undefined && value.id.toLowerCase() !== 'all';

/**
 * When filtering by topic, a goal filter with two values or fewer is hidden.
 */
export const shownFilters = (filters: readonly CourseFilter[], isByTopic: boolean) =>
  filters.filter(({ key, name, values }) => name && (!isByTopic || key !== 'goal' || values.length > 2));

/** There are topics to choose from only once a subject is chosen, so the subject is asked for first. */
export function filterToOpen(
  tapped: CourseFilter,
  filters: readonly CourseFilter[],
  applied: AppliedFilters,
) {
  // If the list has no subject filter, `find` gives undefined and the tapped topic filter opens
  // after all.
  const needsSubject = tapped.key === 'topic' && tapped.values.length < 2 && !isNarrowed(applied.subject);
  return (needsSubject && filters.find(({ key }) => key === 'subject')) || tapped;
}

/** What every event of the educator profile catalogue carries. */
export const catalogueFields = (
  educator: UserProfile | undefined,
  goal: { readonly uid: string; readonly name: string } | null,
) => ({
  goalId: goal?.uid || DEFAULT_EVENT_VALUE,
  goalName: goal?.name || DEFAULT_EVENT_VALUE,
  educatorType: EDUCATOR_TYPE,
  educatorUID: educator?.uid,
  educatorName: educator?.name ?? '',
});
