import {
  EVENT_TEST_LANGUAGE_SELECTED,
  TEST_LAB_VALUES_CLICKED,
} from '@kovani/app/analytics/catalogues/testAnalytics';
import type { Attempt } from '@kovani/app/components/attempts/Attempt';
import { AttemptNotice } from '@kovani/app/components/attempts/AttemptNotice';
import {
  type AttemptState,
  finishWithoutLabel,
  getCalcForCurrentSection,
  shownQuestion,
} from '@kovani/app/components/attempts/attemptState';
import { InstructionsSheet } from '@kovani/app/components/questions/InstructionsSheet';
import { positionText } from '@kovani/app/components/questions/positionText';
import { TestFrame } from '@kovani/app/components/questions/TestFrame';
import { TestOverviewSheet } from '@kovani/app/components/questions/TestOverviewSheet';
import { type QuestionFeedback, TestQuestionCard } from '@kovani/app/components/questions/TestQuestionCard';
import { NO_CALC, type Quiz } from '@kovani/app/models/quiz/Quiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import { chooseQuestionLanguage, selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import type { FeedbackForm } from '@kovani/app/store/slices/zelra';
import { CountdownTimerText } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { LanguageChooserBottomSheet } from '@kovani/app/ui-components/composite/sheets/LanguageChooserBottomSheet';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { DialogModal } from '@kovani/app/ui-components/overlays/DialogModal';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { languagesOf, pickLanguage } from '@kovani/app/utils/pickLanguage';
import { Covered } from '@kovani/platform/ui/Covered';
import { useCallback, useState } from 'react';
import { sendTestEvent } from './testEvents';
import { CalculatorBottomSheet, CalculatorLink } from './tools/CalculatorBottomSheet';
import { LabValuesScreen } from './tools/LabValuesScreen';

interface Props {
  readonly navigation: Navigation;
  readonly quiz: Quiz;
  readonly attempt: Attempt;
  readonly state: AttemptState;
  readonly instructions: string;
  readonly hasLabValues: boolean;
  readonly reportForm: FeedbackForm | undefined;
  readonly onReportPress: () => void;
  readonly onReport: (report: QuestionFeedback) => Promise<unknown>;
}

const FINISHING_TEXTS = { section: 'Finishing current section', test: 'Submitting your answers' };

export function AttemptView(props: Props) {
  const { navigation, quiz, attempt, state, hasLabValues } = props;
  const { questions, slideIndex, answers, marked, sheet, finishing, deadline } = state;
  const styles = sheets(useKvTheme());
  const dispatch = useRootDispatch();
  const chosenLanguage = useRootSelector((root) => selectQuestionLanguage(root, 'test', attempt.sessionUid));
  const [openTool, setTool] = useState<'language' | 'instructions' | 'calculator' | 'labValues'>();
  const tool = finishing || sheet ? undefined : openTool;
  const closeTool = useCallback(() => setTool(undefined), []);
  const goToImage = useCallback(
    (url: string) =>
      navigationHelper.goToImageScreen(navigation, url, { enablePinchToZoom: true, isLatexImage: true }),
    [navigation],
  );

  const question = shownQuestion(state);
  const language = pickLanguage(
    question?.content ?? {},
    chosenLanguage,
    attempt.language ?? quiz.available_language[0]?.code,
  );
  const languages = languagesOf(question?.content ?? {}, quiz.available_language);
  const calcType = getCalcForCurrentSection(quiz, question);
  // The next section can begin without one while it is open.
  const isCalculatorOpen = tool === 'calculator' && calcType !== NO_CALC;
  const hasPrevious = slideIndex > 0;

  const headerRight = (
    <>
      {languages.length > 1 && (
        <KvTouchable style={styles.control} onPress={() => setTool('language')}>
          <H3 text={languages.find(({ code }) => code === language)?.display_name} />
          <Icon kvIcon name="arrow-drop-down" size="mid" color="heading" />
        </KvTouchable>
      )}
      <KvTouchable
        testId="test_finish_button"
        style={styles.control}
        onPress={() => attempt.showSheet('review')}
      >
        <H3 text="Finish" />
      </KvTouchable>
    </>
  );
  const footer = (
    <>
      <Button
        size="fullWidth"
        type="hollow"
        label="Previous"
        disabled={!hasPrevious}
        style={!hasPrevious && styles.dimmed}
        testId="test_previous_question_button"
        onPress={() => attempt.goToPrevQuestion()}
      />
      <Button
        size="fullWidth"
        label={slideIndex === questions.length - 1 ? 'Save' : 'Save & Next'}
        testId="test_save_and_next_question_button"
        actsOn={slideIndex}
        onPress={() => attempt.goToNextQuestion()}
      />
    </>
  );

  return (
    <>
      <Covered isCovered={isCalculatorOpen} style={FILL}>
        <TestFrame
          questions={questions}
          slideIndex={slideIndex}
          clock={deadline !== undefined && <CountdownTimerText warns deadline={deadline - state.sleptMs} />}
          onTitlePress={() => attempt.showSheet('overview')}
          headerRight={headerRight}
          notice={<AttemptNotice state={state} />}
          footer={footer}
        >
          {question && (
            <TestQuestionCard
              question={question}
              position={positionText(questions, slideIndex)}
              language={language}
              submittedAnswer={answers[question.uid]}
              onSubmitAnswer={(answer) => attempt.answer(answer)}
              goToComprehensionScreen={(html) => navigationHelper.goToComprehensionScreen(navigation, html)}
              goToImage={goToImage}
              isCurrentQuestionMarked={marked.has(question.uid)}
              onMarkQuestionToggle={() => attempt.toggleMark()}
              data={props.reportForm}
              onReportPress={props.onReportPress}
              onFeedbackSubmit={props.onReport}
              isLabLookupRequired={hasLabValues}
              isScoreVisible={!hasLabValues}
              onLabValuesPress={() => {
                sendTestEvent(TEST_LAB_VALUES_CLICKED, quiz);
                setTool('labValues');
              }}
            />
          )}
          {calcType !== NO_CALC && <CalculatorLink onPress={() => setTool('calculator')} />}
        </TestFrame>
      </Covered>
      {calcType !== NO_CALC && (
        <CalculatorBottomSheet type={calcType} showCalc={isCalculatorOpen} onClose={closeTool} />
      )}
      {tool === 'labValues' && <LabValuesScreen navigation={navigation} onLabValuesClose={closeTool} />}
      {sheet && (
        <TestOverviewSheet
          questions={questions}
          sections={quiz.sections}
          maxAttemptLimit={quiz.maxAttemptLimit}
          ongoingSection={state.ongoingSection}
          submittedAnswers={answers}
          markedQuestions={marked}
          slideIndex={slideIndex}
          isReview={sheet === 'review'}
          deadline={deadline}
          notice={state.notice?.text}
          finishLabel={finishWithoutLabel(state)}
          closeQANav={() => attempt.showSheet(undefined)}
          goToQuestion={(uid) => attempt.goToQuestion(uid)}
          goToInstructions={() => {
            attempt.showSheet(undefined);
            setTool('instructions');
          }}
          finishTest={() => attempt.finish()}
        />
      )}
      {tool === 'instructions' && (
        <InstructionsSheet html={props.instructions} questionPaper={quiz.questionPaper} onClose={closeTool} />
      )}
      {tool === 'language' && (
        <LanguageChooserBottomSheet
          title="Change language"
          data={languages}
          initialLanguage={language}
          onClose={closeTool}
          onLanguageClick={({ code, display_name }) => {
            sendTestEvent(EVENT_TEST_LANGUAGE_SELECTED, quiz, { languageSelected: display_name });
            dispatch(chooseQuestionLanguage('test', attempt.sessionUid, code));
            closeTool();
          }}
        />
      )}
      {finishing && <DialogModal headerMessage={FINISHING_TEXTS[finishing]} openAnimation="none" />}
    </>
  );
}

const FILL = { flex: 1 } as const;

const sheets = themedSheets((colors) => ({
  control: {
    flexDirection: 'row',
    alignItems: 'center',
    height: T.SPACING_XLARGE,
    paddingHorizontal: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.halfGrey,
  },
  dimmed: { opacity: 0.5 },
}));
