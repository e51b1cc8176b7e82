/*
 * Lists an attempt's questions by outcome, with a tab for each outcome and a card for each
 * question. The parent owns the list, the filter and the paging: a tap on a tab or reaching the
 * end goes up through callbacks, and the new list comes back through the props. The language
 * choice and the report sheet come from `useQuestionTools` in here, so they last as long as this
 * component stays mounted.
 */
import { useQuestionTools } from '@kovani/app/components/questions/useQuestionTools';
import type { AnswerCounts } from '@kovani/app/models/quiz/olderReport';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { ATTEMPT_TYPES } from '@kovani/app/models/quiz/solutionFilters';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import type { PagedListState } from '@kovani/app/store/lists/pagedList';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { useCallback } from 'react';
import { QuizResultCard } from './QuizResultCard';

/** The attempt type whose questions show first. */
export const INCORRECT = 2;
/**
 * One shared array keeps `languages` the same between renders while the quiz is missing; a new
 * `[]` would rebuild `renderItem` each time.
 */
const NO_LANGUAGES: readonly never[] = [];

interface Props extends ScreenProps {
  readonly quiz: Quiz | undefined;
  readonly sessionUid: string;
  readonly list: PagedListState<QuizQuestion>;
  /**
   * Becomes part of the list's id, so it has to differ between sessions, sections and attempt
   * types.
   */
  readonly listKey: string;
  readonly attemptType: number;
  /**
   * Undefined hides the tabs; a single undefined count leaves its tab without a number.
   */
  readonly counts: AnswerCounts | undefined;
  readonly emptyMsg: string;
  /** Renders nothing, but keeps the languages chosen. */
  readonly isHidden?: boolean;
  readonly onAttemptType: (attemptType: number) => void;
  readonly onEndReached: () => unknown;
}

/** The correct, incorrect or unanswered questions of an attempt. */
export function AnsweredQuestions(props: Props) {
  const { navigation, list, counts, attemptType } = props;
  const languages = props.quiz?.available_language ?? NO_LANGUAGES;
  const styles = sheets(useKvTheme());
  const {
    languageOf,
    chooseLanguage,
    report,
    sheets: openSheets,
  } = useQuestionTools({
    kind: 'test',
    sourceUid: props.sessionUid,
    languages,
  });
  const renderItem = useCallback(
    (question: QuizQuestion) => {
      // A code that isn't among `languages` still gets an entry, with an empty name, so the card
      // can look up its texts by code.
      const code = languageOf(question);
      return (
        <QuizResultCard
          question={question}
          languageSelected={languages.find((each) => each.code === code) ?? { code, display_name: '' }}
          onLanguageOptionClick={languages.length > 1 ? chooseLanguage : undefined}
          goToComprehensionScreen={(passage) => navigationHelper.goToComprehensionScreen(navigation, passage)}
          onReportQuestionClicked={report}
        />
      );
    },
    [languageOf, languages, chooseLanguage, report, navigation],
  );
  // Has to stay below the hooks, or hiding the list would change how many of them run.
  if (props.isHidden) return null;
  // The order of the counts sets the attempt type: index 1, the incorrect ones, becomes type 2,
  // which is `INCORRECT`. Moving a count would put it under another tab's name and filter.
  return (
    <>
      {counts && (
        <KvView style={styles.tabs}>
          {[counts.correct, counts.incorrect, counts.skipped].map((count, index) => (
            <KvTouchable
              key={ATTEMPT_TYPES[index + 1]}
              role="tab"
              aria-selected={index + 1 === attemptType}
              style={[styles.tab, index + 1 === attemptType && styles.active]}
              onPress={() => props.onAttemptType(index + 1)}
            >
              <Span text={ATTEMPT_TYPES[index + 1]} />
              {count !== undefined && <H3 text={String(count)} />}
            </KvTouchable>
          ))}
        </KvView>
      )}
      <PaginatedList
        id={`test_results_${props.listKey}`}
        paginate={list}
        renderItem={renderItem}
        loadMore={props.onEndReached}
        renderEmpty={list.loaded}
        emptyMsg={props.emptyMsg}
      />
      {openSheets}
    </>
  );
}

const sheets = themedSheets((colors) => ({
  tabs: { flexDirection: 'row', borderBottomWidth: T.BORDER_WIDTH, borderColor: colors.divider },
  tab: { flex: 1, alignItems: 'center', padding: T.SPACING_TINY },
  active: { backgroundColor: colors.cardBgV1 },
}));
