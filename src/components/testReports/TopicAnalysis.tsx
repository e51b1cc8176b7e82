/*
 * Lists topics in groups and shows one figure per topic, chosen by a filter that the learner can
 * change for each group. FILTERS holds both the label and the formatting of each figure, and the
 * rows and the choice sheet read from it. The state is keyed by group: which filter applies, whose
 * sheet is open and which group is unfolded.
 */
import {
  marksOrDash,
  marksScored,
  marksText,
  type ReportRow,
  type TopicGroup,
} from '@kovani/app/models/quiz/testReport';
import { ChoiceSheet } from '@kovani/app/ui-components/composite/sheets/ChoiceSheet';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { getHoursMinutesSeconds } from '@kovani/app/utils/durations';
import { useState } from 'react';
import { ReportBlock } from './ReportBlock';

/**
 * Each entry turns a row into display text. For incorrect marks, `negative && -negative` keeps
 * undefined as it is instead of making NaN, and 0 doesn't become -0; 2 becomes -2.
 */
const FILTERS = {
  marks_scored: {
    label: 'Marks scored',
    write: ({ positive, negative }: ReportRow) => marksOrDash(marksScored({ positive, negative })),
  },
  correct: { label: 'Correct', write: ({ positive }: ReportRow) => marksOrDash(positive) },
  incorrect: { label: 'Incorrect', write: ({ negative }: ReportRow) => marksOrDash(negative && -negative) },
  unanswered: { label: 'Unanswered', write: ({ unanswered }: ReportRow) => marksOrDash(unanswered) },
  time_taken: {
    label: 'Time taken',
    // Only undefined means no time; 0 seconds is still written as a duration.
    write: ({ seconds }: ReportRow) => (seconds === undefined ? '-' : getHoursMinutesSeconds(seconds)),
  },
};

/**
 * Derived from the keys, so a new entry in FILTERS extends the type, but it is offered only once a
 * filter list names it.
 */
type TopicFilter = keyof typeof FILTERS;

/**
 * The default choice leaves out the time; owners that want it pass ALL_FILTERS.
 */
const MARKS_FILTERS: readonly TopicFilter[] = ['marks_scored', 'correct', 'incorrect', 'unanswered'];
export const ALL_FILTERS: readonly TopicFilter[] = [...MARKS_FILTERS, 'time_taken'];
/**
 * Topics shown per group before 'See all topics' is pressed.
 */
const FOLDED_TOPICS = 3;

interface Props {
  /** Groups with the same key share their filter. */
  readonly groups: readonly TopicGroup[];
  readonly kind: 'section' | 'topic';
  readonly filters?: readonly TopicFilter[];
  /** Hides the figures and leaves the heading to the owner. */
  readonly isLocked?: boolean;
}

/**
 * Exported so that an owner can render it alone, since a locked TopicAnalysis leaves its heading
 * out.
 */
export const TopicAnalysisHeading = ({ kind }: Pick<Props, 'kind'>) => (
  <ReportBlock
    title={kind === 'section' ? 'Section-wise analysis' : 'Topic-wise analysis'}
    text={`Detailed overview of how you performed in each ${kind}`}
    testId="test_result_section_wise_title"
  />
);

/** The learner's marks topic by topic, with a filter for each group. */
export function TopicAnalysis({ groups, kind, filters = MARKS_FILTERS, isLocked }: Props) {
  const styles = sheets(useKvTheme());
  // Holds only the groups whose filter was changed; filterOf falls back to marks_scored for the
  // rest.
  const [topicFilter, setTopicFilter] = useState<Readonly<Record<string, TopicFilter | undefined>>>({});
  // Key of the group whose filter sheet is open, or undefined when the sheet is closed.
  const [sheetKey, setSheetKey] = useState<string>();
  // Holds a single key, so unfolding one group folds the one that was open before. Groups with the
  // same key unfold together.
  const [sectionSeeAllKey, setSectionSeeAllKey] = useState<string>();
  const filterOf = (key: string) => topicFilter[key] ?? 'marks_scored';
  // Has to stay below the hooks, which React needs to run in the same order on each render.
  if (groups.length === 0) return null;

  // The position serves as the React key because several groups may share the same group key.
  function renderOneSectionAndTopics({ key, title, topics }: TopicGroup, place: number) {
    const filter = filterOf(key);
    // With 5 topics, 3 are shown and the link appears; with 3 or fewer, the slice already holds
    // them all and there is no link.
    const shown = key === sectionSeeAllKey ? topics : topics.slice(0, FOLDED_TOPICS);
    return (
      <KvView key={place} style={styles.divided}>
        <KvView style={styles.row}>
          <H3 isTitle text={title || 'Topics'} numberOfLines={1} style={styles.fill} />
          <KvTouchable style={styles.filter} onPress={() => setSheetKey(key)}>
            <Span color="primary" text={FILTERS[filter].label} />
            <Icon kvIcon name="arrow-drop-down" color="heading" />
          </KvTouchable>
        </KvView>
        {shown.map((topic, index) => (
          <KvView key={topic.key} accessible style={[styles.row, index % 2 === 0 && styles.tinted]}>
            <P color="primary" text={topic.title} numberOfLines={1} style={styles.fill} />
            <P color="primary" text={isLocked ? '-' : FILTERS[filter].write(topic)} />
            {filter !== 'time_taken' && topic.totalMarks !== undefined && (
              <P color="secondary" text={`/${marksText(topic.totalMarks)}`} />
            )}
          </KvView>
        ))}
        {shown.length < topics.length && (
          <KvTouchable style={styles.row} onPress={() => setSectionSeeAllKey(key)}>
            <H3 text="See all topics" style={styles.chosen} />
          </KvTouchable>
        )}
      </KvView>
    );
  }

  // A single sheet serves all groups, and sheetKey tells it whose filter to mark and change.
  // Choosing copies the record and replaces that one key, so other groups keep their filters;
  // closing is left to onClose.
  return (
    <>
      {!isLocked && <TopicAnalysisHeading kind={kind} />}
      {groups.map(renderOneSectionAndTopics)}
      {sheetKey !== undefined && (
        <ChoiceSheet
          title="Compare by"
          choices={filters.map((filter) => ({
            filter,
            title: FILTERS[filter].label,
            isChosen: filter === filterOf(sheetKey),
          }))}
          onChoose={({ filter }) => setTopicFilter({ ...topicFilter, [sheetKey]: filter })}
          onClose={() => setSheetKey(undefined)}
        />
      )}
    </>
  );
}

/**
 * The row style is shared by group headings, topics and the 'See all topics' link, so a change to
 * its height or padding moves all three.
 */
const sheets = themedSheets((colors) => ({
  divided: { borderTopWidth: T.BORDER_WIDTH, borderColor: colors.dividerLight },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: T.ICON_SIZE_LARGE,
    paddingHorizontal: T.SPACING_SMALL,
  },
  tinted: { backgroundColor: colors.cardBgV2 },
  fill: { flex: 1, marginRight: T.SPACING_TINY },
  filter: { flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch' },
  chosen: { color: colors.success, fontFamily: T.AVERTA_FONT_SEMI_BOLD },
}));
