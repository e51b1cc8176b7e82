/*
 * Shows an educator's course filters as a row of dropdown pills and, for the one being edited, a
 * sheet of its values. A tap on a pill sets the `sheet` state, and a choice in the sheet hands a
 * merged filter set to `onApply`. The applied filters are held by the caller and return as props,
 * so the pills change only once `filtersApplied` does. By topic, a tap may first lead through
 * another filter's sheet and then on to the topics.
 */
import {
  educatorProfileAnalytics,
  TOPIC_FILTERS_FILTER_OPTION_SELECTED_EVENT,
  TOPIC_FILTERS_FILTERS_CLICKED_EVENT,
} from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import type { AppliedFilters, CourseFilter, FilterValue } from '@kovani/app/store/slices/profile';
import { ChoiceSheet } from '@kovani/app/ui-components/composite/sheets/ChoiceSheet';
import { Pills } from '@kovani/app/ui-components/controls/Pills';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import {
  type EventRedirection,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { type catalogueFields, filterToOpen, isNarrowed, shownFilters } from './courseFilters';

interface Props {
  readonly filters: readonly CourseFilter[];
  readonly filtersApplied: AppliedFilters;
  readonly isByTopic: boolean;
  readonly eventFields: ReturnType<typeof catalogueFields> & { readonly currentScreen: string };
  readonly handleEvent: EventRedirection;
  /** Resolves once the new filters have arrived, or to undefined on failure. */
  readonly onApply: (filters: AppliedFilters) => Promise<unknown>;
}

/** The filters of an educator's courses, each with a sheet of its values. */
export function FilterChips({
  filters,
  filtersApplied,
  isByTopic,
  eventFields,
  handleEvent,
  onApply,
}: Props) {
  const { colors } = useKvTheme();
  // Holds the key and not the filter itself, so that an open sheet shows the values of the latest
  // `filters`. Undefined means closed.
  const [sheet, setSheet] = useState<{ readonly key: string; readonly leadsToTopics?: boolean }>();
  const row = useRef<ComponentRef<typeof KvScrollView>>(null);
  // An offset kept from a longer row could leave the first pills out of view when a short list
  // replaces it. The count is of all `filters`, not of the pills that shownFilters lets through.
  useEffect(() => {
    if (isByTopic && filters.length <= 4) row.current?.scrollTo({ x: 0 });
  }, [filters, isByTopic]);

  function openSheet(tapped: CourseFilter) {
    // By topic, the sheet that opens may belong to another filter than the tapped one. The
    // differing key sets `leadsToTopics`, which changes the sheet's title and makes applyFilter go
    // on to the topics.
    const { key } = isByTopic ? filterToOpen(tapped, filters, filtersApplied) : tapped;
    setSheet({ key, leadsToTopics: key !== tapped.key });
    if (!isByTopic) return;
    // Reports the filter that was tapped, even if another one's sheet opens.
    educatorProfileAnalytics.sendFilterClickedEvent(TOPIC_FILTERS_FILTERS_CLICKED_EVENT, {
      ...eventFields,
      filterType: tapped.name,
    });
  }

  async function applyFilter(key: string, value: FilterValue) {
    if (isByTopic) {
      educatorProfileAnalytics.sendFilterOptionSelectedEvent(TOPIC_FILTERS_FILTER_OPTION_SELECTED_EVENT, {
        ...eventFields,
        filterValueType: value,
      });
    }
    // Only the chosen key is replaced; the other applied filters go along unchanged. The topic
    // sheet must wait for the response, since its values come with the new filters. `sheet` is the
    // value from the render in which the choice was made, so closing the sheet during the wait
    // doesn't cancel the second step. The new state has no `leadsToTopics`, which ends the chain
    // there.
    const response = await onApply({ ...filtersApplied, [key]: value });
    if (response && sheet?.leadsToTopics) setSheet({ key: 'topic' });
  }

  // Stays undefined when no sheet is set, and also when the refreshed filters no longer contain
  // the key, so no sheet is drawn for a filter that is gone.
  const open = filters.find(({ key }) => key === sheet?.key);
  return (
    <KvView>
      <KvScrollView ref={row} horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={ROW}>
        {shownFilters(filters, isByTopic).map((filter) => {
          const applied = filtersApplied[filter.key];
          const narrowed = isNarrowed(applied);
          // An applied value may carry just an id, so its name is then looked up among the
          // filter's values. If that finds nothing either, the pill falls back to the filter's own
          // name.
          const appliedName = applied?.name ?? filter.values.find(({ id }) => id === applied?.id)?.name;
          return (
            <Pills
              key={filter.key}
              type="dropdown"
              label={(narrowed && appliedName) || filter.name}
              borderWidth={T.BORDER_WIDTH}
              borderColor={narrowed ? colors.selectedFilterBorder : colors.divider}
              pillBackgroundColor={narrowed && !isByTopic ? colors.selectedFilterBg : colors.bg}
              uiKey="profile_filters"
              eventData={filter.dataKey}
              eventRedirection={handleEvent}
              onPress={() => openSheet(filter)}
            />
          );
        })}
      </KvScrollView>
      <Divider />
      {open && (
        <ChoiceSheet
          key={open.key}
          title={sheet?.leadsToTopics ? 'Select a subject for topics' : open.name}
          choices={open.values.map((value) => ({
            value,
            title: value.name ?? '',
            isChosen: value.id === filtersApplied[open.key]?.id,
          }))}
          onChoose={({ value }) => applyFilter(open.key, value)}
          onClose={() => setSheet(undefined)}
        />
      )}
    </KvView>
  );
}

const ROW = { gap: T.SPACING_TINY, paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL };
