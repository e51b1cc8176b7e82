/*
 * Lists the questions of a test with their solutions, a page at a time. The caller owns the paged
 * list, its key and the loading of more; this component adds the language of each question, the
 * card's menu, the video and the analytics. One hook holds the language and report state for all
 * the cards, and its sheets are drawn once, beside the list. A card's action therefore goes
 * through the hook or a caller's callback.
 */
import {
  EVENT_TEST_VIDEO_PLAYED,
  EVENT_TEST_VIEW_QUESTION_SOLUTION,
  testAnalytics,
} from '@kovani/app/analytics/catalogues/testAnalytics';
import { SOLUTION_PROMPT } from '@kovani/app/components/questions/QuestionReportSheet';
import { SolutionQuestionCard } from '@kovani/app/components/questions/SolutionQuestionCard';
import { useQuestionTools } from '@kovani/app/components/questions/useQuestionTools';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import type { QuizSession } from '@kovani/app/models/quiz/QuizSession';
import { emptySolutionsText } from '@kovani/app/models/quiz/solutionFilters';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import type { PagedListState } from '@kovani/app/store/lists/pagedList';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Notice } from '@kovani/app/ui-components/status/Notice';
import { readFlag, readText } from '@kovani/platform/read';
import { useCallback } from 'react';

const REPORT = 'Report an issue';
/**
 * One shared array, so that the item renderer keeps its identity while no languages are known. A
 * literal in the component would be new on each render.
 */
const NO_LANGUAGES: readonly never[] = [];
const readParams = paramsReader('NewQuizResults', {
  isScholarshipTest: readFlag,
  isAiMentorEnabled: readFlag,
});

interface Props extends ScreenProps {
  readonly quizId: string;
  readonly sessionUid: string;
  readonly quiz: Quiz | undefined;
  readonly session: QuizSession | undefined;
  readonly list: PagedListState<QuizQuestion>;
  /**
   * Becomes part of the list's id, so it has to differ for each attempt and choice of filters.
   */
  readonly listKey: string;
  readonly attemptType: number;
  readonly isDummyAttempt: boolean;
  readonly goalUid?: string;
  readonly eventRedirection: EventRedirection;
  /**
   * Leave it out where saving isn't allowed: the card then gets no save handler at all.
   */
  readonly onSave?: (question: QuizQuestion, language: number) => void;
  readonly onEndReached: () => unknown;
}

export function SolutionList(props: Props) {
  const { navigation, quizId, quiz, session, list, isDummyAttempt, goalUid, eventRedirection, onSave } =
    props;
  // The attempt's own languages come first and the test's are the fallback. An empty array from
  // the attempt still counts as an answer, since `??` passes over null and undefined alone.
  const languages = session?.availableLanguages ?? quiz?.available_language ?? NO_LANGUAGES;
  const styles = sheets(useKvTheme());
  const tools = useQuestionTools({
    kind: 'test',
    sourceUid: props.sessionUid,
    languages,
    defaultLanguage: session?.language,
    prompt: SOLUTION_PROMPT,
  });
  const { languageOf, chooseLanguage, report } = tools;
  // Memoised so that a render of the parent needn't give the list a new renderer. Whatever the
  // cards read from outside belongs in the dependencies, or they would go on showing old values.
  const renderItem = useCallback(
    (question: QuizQuestion) => {
      // Read once per card, so the text shown, the video opened and the title saved agree on the
      // language.
      const language = languageOf(question);
      // Sends nothing until the test's details are known, as the event is built from them.
      const send = (name: string) =>
        quiz && testAnalytics.sendQuizEvent(name, quiz, { questionUid: question.uid });
      function gotToVideoSolutionScreen() {
        const url = question.videoUrl[language];
        // Videos are held by language. Without one in the chosen language the press ends here,
        // before a play is counted.
        if (!url) return;
        send(EVENT_TEST_VIDEO_PLAYED);
        navigationHelper.goToDoubtSolutionVideo(navigation, url, {
          goalId: goalUid,
          isContest: true,
          // Going back from the video leads to the feedback screen for this very question.
          onBackPress: () =>
            navigationHelper.gotToContestSolutionFeedBackScreen(navigation, quizId, question.uid),
        });
      }
      // The menu offers a change of language from two languages up; with one or none it holds the
      // report alone. The handler takes any label other than the report's as a change of language,
      // so a third entry would need its own branch. Showing a solution sends an event, hiding it
      // doesn't.
      return (
        <KvView style={styles.card}>
          <SolutionQuestionCard
            {...readParams(navigation)}
            question={question}
            selectedLanguageId={language}
            isDummyAttempt={isDummyAttempt}
            eventData={readText(question.record.dataKey) || '-'}
            eventRedirection={eventRedirection}
            dropDownMenuLabels={languages.length > 1 ? [REPORT, 'Change language'] : [REPORT]}
            onPressDropdownMenuAction={(label) =>
              label === REPORT ? report(question.uid) : chooseLanguage(question)
            }
            onReportQuestionClicked={report}
            onSaveClick={onSave && (() => onSave(question, language))}
            onViewSolutionClick={(_, isShown) => isShown && send(EVENT_TEST_VIEW_QUESTION_SOLUTION)}
            onSolutionThumbnailClick={gotToVideoSolutionScreen}
          />
        </KvView>
      );
    },
    [
      navigation,
      quizId,
      quiz,
      languages,
      isDummyAttempt,
      goalUid,
      eventRedirection,
      onSave,
      languageOf,
      chooseLanguage,
      report,
      styles,
    ],
  );
  // The empty notice waits for the list to be loaded, so it doesn't flash up during the first
  // request. The hook's sheets must be drawn here, or reporting and changing the language would
  // have nothing to open.
  return (
    <>
      <PaginatedList
        id={`test_results_${props.listKey}`}
        paginate={list}
        renderItem={renderItem}
        initialNumToRender={2}
        loadMore={props.onEndReached}
        renderEmpty={list.loaded}
        renderCustomEmptyView={() => (
          <Notice
            picture="noResults"
            pictureSize={80}
            title={emptySolutionsText(props.attemptType)}
            subTitle="Please change filters to view other solutions"
          />
        )}
      />
      {tools.sheets}
    </>
  );
}

const sheets = themedSheets((colors) => ({
  card: { borderTopWidth: T.SPACING_TINY, borderColor: colors.bgV3 },
}));
