/*
 * Lists the questions of a test by section and lets the user jump to any of them. `questionRows`
 * flattens the groups into rows for one `FlatList`, in which section titles and questions
 * alternate as the groups require. The first visible row sets the name in the floating pill, the
 * pill opens the summary sheet, and a tap there closes the sheet and scrolls to the row with that
 * uid. Two timers, kept in a ref, hide the pill after a drag and repeat a jump to a row that isn't
 * measured yet.
 */
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, H3Bold, Span } from '@kovani/app/ui-components/primitives/texts';
import { type ReactElement, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { FlatList } from 'react-native';
import { isAttempted, questionRows, type SectionGroup } from './questionRows';
import { SectionTitle } from './SubjectiveQuestionCard';

/**
 * The sheet gets the same groups as the list, so its numbers and attempts agree with the cards.
 */
interface SummaryProps {
  readonly groups: readonly SectionGroup[];
  readonly onItemPress: (uid: string) => void;
  readonly handleBSClose: () => void;
}

/**
 * Draws one numbered square per question, grouped by section. It reports the tapped uid and leaves
 * closing and scrolling to the list.
 */
function SubjectiveTestSummarySheet({ groups, onItemPress, handleBSClose }: SummaryProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // One section with a limit is enough to show the counts for all. A section without its own limit
  // then falls back to its number of questions: 2 answered of 5 with limit 0 reads "2/5".
  const hasLimits = groups.some(({ limit }) => limit > 0);
  return (
    <CustomBottomSheet showBottomSheet hideBSHeader handleBSClose={handleBSClose}>
      {groups.map(({ uid, title, limit, answered, questions }) => (
        <KvView key={uid} style={styles.summary}>
          <KvView style={styles.summaryHeading} testID="sub_test_test_summary_bs_header_view">
            <H3Bold text={title} />
            {hasLimits && <Span bold text={`${answered}/${limit || questions.length}`} />}
          </KvView>
          <KvView style={styles.grid}>
            {questions.map(({ question, number }) => (
              <KvTouchable
                key={question.uid}
                aria-label={`Go to question ${number}${isAttempted(question) ? ', attempted' : ''}${question.isMarked ? ', bookmarked' : ''}`}
                style={[styles.square, isAttempted(question) && styles.attempted]}
                onPress={() => onItemPress(question.uid)}
                testId={`sub_test_test_summary_bs_question_${number}`}
              >
                <H3 text={number} style={isAttempted(question) && { color: theme.colors.success }} />
                {question.isMarked && (
                  <Icon kvIcon name="save" size="mid" color="highlight" style={styles.bookmark} />
                )}
              </KvTouchable>
            ))}
          </KvView>
        </KvView>
      ))}
    </CustomBottomSheet>
  );
}

/**
 * Taken from the return type of `questionRows`, so the two stay in step.
 */
type Row = ReturnType<typeof questionRows>[number];

interface Props {
  readonly groups: readonly SectionGroup[];
  /**
   * Also passed to the list as `extraData`, so a new function makes the visible rows render again.
   * The parent should keep its identity stable while nothing relevant has changed.
   */
  readonly renderQuestion: (question: QuizQuestion, number: number) => ReactElement;
}

/**
 * In milliseconds, counted from the moment the finger leaves the list.
 */
const PILL_TIME = 3000;
/**
 * The pause, in milliseconds, that gives the list time to lay out rows near the estimated place
 * before the next try.
 */
const MEASURE_TIME = 100;
/**
 * Kept outside the component because `FlatList` doesn't accept a different viewability config
 * after mounting.
 */
const VIEWABILITY = { viewAreaCoveragePercentThreshold: 15 };

/** The test's questions under a floating pill that names the section and opens the summary. */
export function SubjectiveQuestionList({ groups, renderQuestion }: Props) {
  const styles = sheets(useKvTheme());
  // Flattening again only when the groups change also keeps the `data` of the list identical
  // between other renders, such as those that show or hide the pill.
  const rows = useMemo(() => questionRows(groups), [groups]);
  const list = useRef<FlatList<Row>>(null);
  // A ref rather than state, since changing a timer needs no render and the cleanup must see the
  // latest ones.
  const timers = useRef<{ pill?: ReturnType<typeof setTimeout>; scroll?: ReturnType<typeof setTimeout> }>({});
  // Starts with the first group, so the pill has a name before the list reports any visible rows.
  const [currentSection, setCurrentSection] = useState(groups[0]?.title);
  const [showStickyHeader, setShowStickyHeader] = useState(true);
  const [isTestSummaryBsShown, setTestSummaryBsShown] = useState(false);
  // Stops both timers on unmount, so neither sets state nor scrolls a list that is gone. The ref
  // is read at cleanup, not when the effect runs.
  useEffect(() => () => Object.values(timers.current).forEach(clearTimeout), []);

  // The empty dependency list keeps this function the same for the life of the component, because
  // `FlatList` refuses a changed `onViewableItemsChanged`.
  const followRows = useCallback(
    ({ viewableItems: [first] }: { viewableItems: readonly { item: Row }[] }) => {
      // With no visible row the last section name stays.
      if (first) setCurrentSection(first.item.group.title);
    },
    [],
  );

  // The offset leaves the target row as far below the top edge as the list's own top padding, so
  // the pill doesn't cover it.
  const scrollTo = (index: number) =>
    list.current?.scrollToIndex({ index, animated: false, viewOffset: T.SPACING_XLARGE });

  // Question rows are found by their uid as key. An unknown uid gives -1, which `Math.max` turns
  // into 0, so the list goes to its top instead of failing.
  function scrollToItem(uid: string) {
    setTestSummaryBsShown(false);
    scrollTo(
      Math.max(
        0,
        rows.findIndex(({ key }) => key === uid),
      ),
    );
  }

  return (
    <KvView style={styles.page}>
      <FlatList
        ref={list}
        data={rows}
        extraData={renderQuestion}
        renderItem={({ item: { group, entry } }) => {
          // A row with an `entry` is a question, and one without is the title of its group. A
          // group without a uid shows no title.
          if (entry) return renderQuestion(entry.question, entry.number);
          return group.uid ? <SectionTitle title={group.title} count={group.questions.length} /> : null;
        }}
        initialNumToRender={5}
        windowSize={7}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.content}
        ListFooterComponent={<Span text="• You have reached the end of the list •" style={styles.end} />}
        viewabilityConfig={VIEWABILITY}
        onViewableItemsChanged={followRows}
        onScrollBeginDrag={() => {
          // Otherwise the timer of an earlier drag could hide the pill in the middle of this one.
          clearTimeout(timers.current.pill);
          // A pending jump is dropped as well, so the list doesn't leap away under the finger.
          clearTimeout(timers.current.scroll);
          setShowStickyHeader(true);
        }}
        onScrollEndDrag={() => {
          // The pill stays up for a while after the drag, long enough to be tapped.
          timers.current.pill = setTimeout(() => setShowStickyHeader(false), PILL_TIME);
        }}
        // Each jump has more rows measured, until the wanted one is among them.
        onScrollToIndexFailed={({ index, averageItemLength }) => {
          // Goes to an estimated place first: row 20 with an average length of 300 gives the
          // offset 6000.
          list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
          // `scrollTo` may fail again and come back here with a better average. The timer is
          // stored so that a drag or unmounting can end this cycle.
          timers.current.scroll = setTimeout(() => scrollTo(index), MEASURE_TIME);
        }}
      />
      {showStickyHeader && currentSection && (
        <KvTouchable
          style={styles.pill}
          onPress={() => setTestSummaryBsShown(true)}
          testId="sub_test_question_screen_anchor_button"
        >
          <Span bold color="white" text={currentSection} numberOfLines={1} />
          <Icon kvIcon name="keyboard-arrow-down" size="mid" color="white" />
        </KvTouchable>
      )}
      {isTestSummaryBsShown && (
        <SubjectiveTestSummarySheet
          groups={groups}
          onItemPress={scrollToItem}
          handleBSClose={() => setTestSummaryBsShown(false)}
        />
      )}
    </KvView>
  );
}

/**
 * The top padding of `content` leaves room for the pill, which floats over the list, and matches
 * the offset used in `scrollTo`.
 */
const sheets = themedSheets((colors) => ({
  page: { flex: 1, backgroundColor: colors.bgV2 },
  content: { paddingTop: T.SPACING_XLARGE },
  end: { margin: T.SPACING_MEDIUM, textAlign: 'center' },
  pill: {
    position: 'absolute',
    top: T.SPACING_TINY,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_MINIMUM,
    maxWidth: '80%',
    paddingHorizontal: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS_MAX,
    backgroundColor: colors.textSecondary,
  },
  summary: { gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL },
  summaryHeading: { flexDirection: 'row', justifyContent: 'space-between' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: T.SPACING_XSMALL },
  square: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.borderColorV4,
    borderRadius: T.BORDER_RADIUS,
  },
  attempted: { borderColor: colors.lightGreen, backgroundColor: colors.lightGreen },
  bookmark: { position: 'absolute', top: -4, right: -2 },
}));
