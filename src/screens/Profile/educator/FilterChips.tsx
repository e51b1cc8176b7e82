import {
  educatorProfileAnalytics,
  TOPIC_FILTERS_FILTER_OPTION_SELECTED_EVENT,
  TOPIC_FILTERS_FILTERS_CLICKED_EVENT,
} from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import type { AppliedFilters, CourseFilter, FilterValue } from '@kovani/app/store/slices/profile';
import { ChoiceSheet } from '@kovani/app/ui-components/composite/sheets/ChoiceSheet';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import {
  type EventRedirection,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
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
  const styles = sheets(useKvTheme());
  const [sheet, setSheet] = useState<{ readonly key: string; readonly leadsToTopics?: boolean }>();
  const row = useRef<ComponentRef<typeof KvScrollView>>(null);
  useEffect(() => {
    if (isByTopic && filters.length <= 4) row.current?.scrollTo({ x: 0 });
  }, [filters, isByTopic]);

  function openSheet(tapped: CourseFilter) {
    const { key } = isByTopic ? filterToOpen(tapped, filters, filtersApplied) : tapped;
    setSheet({ key, leadsToTopics: key !== tapped.key });
    if (!isByTopic) return;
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
    const response = await onApply({ ...filtersApplied, [key]: value });
    if (response && sheet?.leadsToTopics) setSheet({ key: 'topic' });
  }

  const open = filters.find(({ key }) => key === sheet?.key);
  return (
    <KvView>
      <KvScrollView
        ref={row}
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.row}
      >
        {shownFilters(filters, isByTopic).map((filter) => {
          const applied = filtersApplied[filter.key];
          const narrowed = isNarrowed(applied);
          const appliedName = applied?.name ?? filter.values.find(({ id }) => id === applied?.id)?.name;
          return (
            <KvTouchable
              key={filter.key}
              uiKey="profile_filters"
              eventData={filter.dataKey}
              eventRedirection={handleEvent}
              onPress={() => openSheet(filter)}
              style={[styles.chip, narrowed && (isByTopic ? styles.outlined : styles.filled)]}
            >
              <P color="primary" text={(narrowed && appliedName) || filter.name} />
              <Icon kvIcon name="arrow-drop-down" color="heading" />
            </KvTouchable>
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

const sheets = themedSheets((colors) => ({
  row: { gap: T.SPACING_TINY, paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: T.SPACING_XLARGE,
    paddingLeft: T.SPACING_SMALL,
    paddingRight: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_MAX,
  },
  filled: { backgroundColor: colors.selectedFilterBg, borderColor: colors.selectedFilterBorder },
  outlined: { borderColor: colors.selectedFilterBorder },
}));
