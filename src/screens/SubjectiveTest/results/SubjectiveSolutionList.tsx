/*
 * Lists the questions of one attempt under two optional filters, answer type and section, with
 * paging, per-question language, saving and reporting. The chosen filters form a query that keys
 * everything: the effect refreshes it, the selector reads its list and loadMore extends it.
 * Changing a filter therefore changes the query, which in turn triggers a new refresh. Choosers
 * for filters and language share one sheet state, while the report sheet is managed by its own
 * hook.
 */
import {
  EVENT_TEST_VIEW_QUESTION_SOLUTION,
  testAnalytics,
} from '@kovani/app/analytics/catalogues/testAnalytics';
import { SOLUTION_PROMPT } from '@kovani/app/components/questions/QuestionReportSheet';
import { showSavedToast } from '@kovani/app/components/questions/SaveIcon';
import { useOpeningLanguage } from '@kovani/app/components/questions/useOpeningLanguage';
import { useQuestionReport } from '@kovani/app/components/questions/useQuestionReport';
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { newTestResults } from '@kovani/app/store/slices/quiz/lists';
import { changeSavedContent, ENTITY_TYPE_QUESTION } from '@kovani/app/store/slices/save';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ChoiceSheet } from '@kovani/app/ui-components/composite/sheets/ChoiceSheet';
import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import { FilterChip } from '@kovani/app/ui-components/controls/FilterChip';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Notice } from '@kovani/app/ui-components/status/Notice';
import { languagesOf, textIn } from '@kovani/app/utils/pickLanguage';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffect, useMemo, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { shownLanguage } from '../questionRows';
import { SectionTitle, SubjectiveSolutionCard } from '../SubjectiveQuestionCard';

const NONE_ATTEMPTED = "You didn't attempt any questions";

/** `uid` is the server's attempt type. */
const ANSWER_FILTERS = [
  { uid: '0', title: 'All answers', empty: { title: 'Nothing to show', subTitle: NONE_ATTEMPTED } },
  {
    uid: '3',
    title: 'Unattempted',
    empty: { title: 'No unattempted questions', subTitle: 'You attempted all the questions' },
  },
  { uid: '5', title: 'Attempted', empty: { title: 'No attempted questions', subTitle: NONE_ATTEMPTED } },
] as const;

/**
 * Serves twice, as the space reserved above the list and as the scroll offset under which the
 * filters stay visible, so both change together.
 */
const FILTER_HEIGHT = 50;

/**
 * The uid is the text 'null', not a null value; it is sent in the query and also marks the chosen
 * row in the section sheet.
 */
const ALL_SECTIONS = { uid: 'null', title: 'All sections' };

export interface Section {
  readonly uid: string;
  readonly title: string;
}

/**
 * One value for all three choosers, so at most one of them is open. Only the language kind carries
 * a question, because that choice applies to a single card.
 */
type Sheet =
  { readonly kind: 'answer' | 'section' } | { readonly kind: 'language'; readonly question: QuizQuestion };

interface Props {
  readonly quiz: Quiz;
  readonly sessionUid: string;
  readonly language: number;
  readonly sections: readonly Section[];
  readonly hideMarks: boolean;
}

/** An attempt's questions with their model solutions. */
export function SubjectiveSolutionList({ quiz, sessionUid, language, sections, hideMarks }: Props) {
  const styles = sheets(useKvTheme());
  const dispatch = useRootDispatch();
  const [attemptType, setAttemptType] = useState('0');
  const [sectionUid, setSectionUid] = useState(ALL_SECTIONS.uid);
  // Holds languages picked by hand, keyed by question uid; a question without an entry follows the
  // opening language.
  const [languages, setLanguages] = useState<Readonly<Record<string, number | undefined>>>({});
  // The attempt's own language is the default, used only while the hook yields undefined.
  const [openingLanguage = language, remember] = useOpeningLanguage('test', sessionUid);
  const [sheet, setSheet] = useState<Sheet>();
  const [showFilter, setShowFilter] = useState(true);
  const lastOffset = useRef(0);
  // Memoised because the refresh effect depends on its identity: a new object on each render would
  // start a refresh on each render, and the resulting store updates would cause more of them.
  const query = useMemo(
    () => ({ quizId: quiz.uid, sessionUid, sectionUid, topicUid: null, attemptType, isSubjective: true }),
    [quiz.uid, sessionUid, sectionUid, attemptType],
  );
  const list = useSelector((state: RootState) => newTestResults.select(state, query));
  const user = useSelector(selectUser);
  const goal = usePageGoal();
  const { report, sheet: reportSheet } = useQuestionReport({ prompt: SOLUTION_PROMPT });
  // The void drops the dispatch result, since React would take a returned value for a cleanup
  // function.
  useEffect(() => void dispatch(newTestResults.refresh(query)), [dispatch, query]);

  const goalUid = quiz.collection.programme.goal.uid;
  // Compared with false on purpose: a goal without a subscription entry gives undefined, which
  // must not count as an active one. The result decides whether cards get a save handler.
  const isZelra =
    goalAccess(user, goalUid).hasPlan || user?.sorvexSubscriptions[goalUid]?.hasExpired === false;
  // The fallback to the first entry keeps the filter defined, as the title and the empty notice
  // are read from it without a check.
  const filter = ANSWER_FILTERS.find(({ uid }) => uid === attemptType) ?? ANSWER_FILTERS[0];
  const section = sections.find(({ uid }) => uid === sectionUid) ?? ALL_SECTIONS;
  // A pick for this very question wins; otherwise shownLanguage decides from the question, the
  // test's languages and the opening language.
  const languageOf = (question: QuizQuestion) =>
    languages[question.uid] ?? shownLanguage(question, quiz.available_language, openingLanguage);
  const close = () => setSheet(undefined);

  async function save(question: QuizQuestion) {
    // isSaved is the state to reach, not the present one: a question that is already saved gives
    // false and is removed.
    const [{ uid }, isSaved] = [question, !question.isSaved];
    const content = {
      uid,
      entityType: ENTITY_TYPE_QUESTION,
      title: textIn(question.content, languageOf(question)),
    };
    // The toast depends on the dispatch result, so a falsy outcome shows no confirmation.
    if (await dispatch(changeSavedContent(content, isSaved, goal))) showSavedToast(isSaved);
  }

  const reportViewed = ({ uid: questionUid }: QuizQuestion) =>
    testAnalytics.sendSegmentEvent(
      { ...testAnalytics.getBaseTestDataForSubjective(quiz.record), questionUid },
      EVENT_TEST_VIEW_QUESTION_SOLUTION,
    );

  const chip = (title: string, kind: 'answer' | 'section') => (
    <FilterChip
      isDropdown
      isSelected={false}
      label={title}
      onPress={() => setSheet({ kind })}
      style={styles.chip}
    />
  );

  // The list id repeats the varying parts of the query, so attempt s1 with default filters gives
  // test_results_s1_null_null_0. Picked languages live outside the list items, which is why they
  // are passed as extraData. With hidden marks and no sections there are no chips, and the top
  // padding is dropped as well.
  return (
    <KvView style={styles.page}>
      <PaginatedList
        id={`test_results_${sessionUid}_${sectionUid}_null_${attemptType}`}
        paginate={list}
        extraData={languages}
        contentContainerStyle={(!hideMarks || sections.length > 0) && styles.belowFilters}
        onScroll={({ nativeEvent: { contentOffset } }) => {
          // Filters show when scrolling up or near the top. With a last offset of 200, moving to
          // 180 shows them and moving to 240 hides them; an offset of 30 shows them in either
          // direction, being under 50. The comparison must run before the next line overwrites the
          // last offset.
          setShowFilter(contentOffset.y < lastOffset.current || contentOffset.y < FILTER_HEIGHT);
          lastOffset.current = contentOffset.y;
        }}
        keyProperty="uid"
        header={Boolean(list.total)}
        renderHeader={() => (
          <SectionTitle title={sections.length > 0 ? section.title : 'Questions'} count={list.total ?? 0} />
        )}
        renderItem={(question) => (
          <SubjectiveSolutionCard
            question={question}
            questionNumber={question.questionRank}
            language={languageOf(question)}
            hideMarks={hideMarks}
            onSaveClick={isZelra ? save : undefined}
            onViewSolutionClick={reportViewed}
            onLanguageChanged={
              quiz.available_language.length > 1 ? () => setSheet({ kind: 'language', question }) : undefined
            }
            onReported={() => report(question.uid)}
          />
        )}
        loadMore={() => dispatch(newTestResults.loadMore(query))}
        renderEmpty={list.loaded}
        renderCustomEmptyView={() => <Notice picture="noResults" {...filter.empty} />}
      />
      {showFilter && (
        <KvView style={styles.filters}>
          {!hideMarks && chip(filter.title, 'answer')}
          {sections.length > 0 && chip(section.title, 'section')}
        </KvView>
      )}
      {sheet?.kind === 'answer' && (
        <ChoiceSheet
          title="Choose Answer"
          choices={ANSWER_FILTERS.map((choice) => ({ ...choice, isChosen: choice.uid === attemptType }))}
          onChoose={({ uid }) => setAttemptType(uid)}
          onClose={close}
        />
      )}
      {sheet?.kind === 'section' && (
        <ChoiceSheet
          title="Choose Section"
          choices={[ALL_SECTIONS, ...sections].map((choice) => ({
            ...choice,
            isChosen: choice.uid === sectionUid,
          }))}
          onChoose={({ uid }) => setSectionUid(uid)}
          onClose={close}
        />
      )}
      {sheet?.kind === 'language' && (
        <LanguageChooserBottomSheet
          data={languagesOf(sheet.question.content, quiz.available_language)}
          initialLanguage={languageOf(sheet.question)}
          onClose={close}
          onLanguageClick={({ code }) => {
            // Copies the map instead of changing it, because both React state and extraData detect
            // a change by identity.
            setLanguages({ ...languages, [sheet.question.uid]: code });
            // The same pick also goes to the opening-language hook, whose value serves the
            // questions that have no pick of their own.
            remember(code);
            close();
          }}
        />
      )}
      {reportSheet}
    </KvView>
  );
}

/**
 * The filters are positioned absolutely over the list, so hiding them does not shift its content;
 * belowFilters keeps the first rows clear of them.
 */
const sheets = themedSheets((colors) => ({
  page: { flex: 1, backgroundColor: colors.bgV2 },
  belowFilters: { paddingTop: FILTER_HEIGHT },
  filters: {
    position: 'absolute',
    flexDirection: 'row',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
  },
  chip: { maxWidth: scaledSize(180), marginVertical: T.SPACING_TINY },
}));
