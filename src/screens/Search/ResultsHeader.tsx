/*
 * Lays out what stands above the main result list: a spelling suggestion, the sections by type, a
 * heading with the total, the lead results and the related searches. The sections and suggestions
 * come from the `search` state, while the caller supplies the query, the total and the lead
 * results. Suggested spellings and related searches end in the same action, which receives the new
 * query. It is memoised, so it renders again only when a prop or the theme changes.
 */
import type { FoundItem } from '@kovani/app/store/slices/search';
import type { RootState } from '@kovani/app/store/store';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { rowKeys } from '@kovani/app/ui-components/lists/rowKeys';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span, Title } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { memo } from 'react';
import { QueryList } from './QueryList';
import { ResultItem } from './ResultItem';
import { EducatorsSection, TopicsSection, ZelraCoursesSection } from './ResultSections';
import type { ResultActions } from './resultActions';

interface Props {
  /** The query that produced the results. */
  readonly query: string;
  readonly search: RootState['search'];
  /**
   * Decided by the caller, not derived from the lists here.
   */
  readonly isEmpty: boolean;
  /** The heading if it is. */
  readonly noneText: string;
  /**
   * No number is shown if it is missing or 0.
   */
  readonly total?: number;
  /** The results shown above the related searches. */
  readonly lead: readonly FoundItem[];
  readonly actions: ResultActions;
}

/** Results grouped by type, above the list of courses and lessons. */
export const ResultsHeader = memo(function ResultsHeader(props: Props) {
  const { query, search, isEmpty, noneText, total, lead, actions } = props;
  // Only the first suggestion is used; an empty list leaves `spelling` undefined.
  const [spelling] = search.dym;
  // The keys run parallel to `lead` and are read by the same index.
  const keys = rowKeys(lead, 'uid');
  // The suggestion and `noneText` exclude each other: with a spelling, results bring up the
  // suggestion and an empty search brings up `noneText`. Without a spelling the heading stays "All
  // courses and lessons" in both cases. Related searches depend on `lead`, so they are left out
  // here when it is empty.
  return (
    <>
      {spelling && !isEmpty && (
        <DidYouMean query={query} spelling={spelling} onPress={actions.onClickSuggestedQuery} />
      )}
      <TopicsSection items={search.topologies} actions={actions} />
      <EducatorsSection items={search.educators} actions={actions} />
      <ZelraCoursesSection items={search.zelraCourses} actions={actions} />
      <KvView style={STYLES.count}>
        <H2 text={spelling && isEmpty ? noneText : 'All courses and lessons'} />
        {total ? <Title text={`(${formatUtils.nFormatter(total, 1)})`} /> : null}
      </KvView>
      {lead.map((result, index) => (
        <KvView key={keys[index]}>
          <ResultItem result={result} index={index} actions={actions} />
          <Divider />
        </KvView>
      ))}
      {lead.length > 0 && (
        <>
          <QueryList
            heading="Related searches"
            queries={search.relatedSearches}
            onPress={actions.onClickSuggestedQuery}
          />
          <Divider />
        </>
      )}
    </>
  );
});

interface DidYouMeanProps {
  readonly query: string;
  readonly spelling: string;
  readonly onPress: (query: string) => void;
}

/**
 * Names the query that was searched, but a press passes on the suggested spelling. The whole
 * second line reacts, including a small margin around it, not just the coloured words.
 */
function DidYouMean({ query, spelling, onPress }: DidYouMeanProps) {
  const { blue } = useKvTheme().colors;
  return (
    <KvView style={STYLES.spelling}>
      <Title text={`Showing results for "${query}"`} />
      <KvTouchable accessibilityRole="link" hitSlop={T.SPACING_TINY} onPress={() => onPress(spelling)}>
        <KvText numberOfLines={1}>
          <Span text="Did you mean " />
          <Span bold text={spelling} style={{ color: blue }} />
        </KvText>
      </KvTouchable>
    </KvView>
  );
}

const STYLES = {
  spelling: { padding: T.SPACING_SMALL, gap: T.SPACING_TINY },
  count: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingTop: T.SPACING_SMALL,
  },
} as const;
