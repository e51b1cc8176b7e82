import {
  type AnswerRecord,
  INTEGER_ANSWER,
  MULTIPLE_CHOICE,
  type QuizQuestion,
  SINGLE_CHOICE,
} from '@kovani/app/models/quiz/QuizQuestion';
import { marksText, marksWithUnit } from '@kovani/app/models/quiz/testReport';
import type { FeedbackForm } from '@kovani/app/store/slices/zelra';
import type { FeedbackState } from '@kovani/app/ui-components/composite/FeedbackReportForm';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  AnalyticsComponent,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { useScreenReader } from '@kovani/platform/device/screenReader';
import { Beginning } from '@kovani/platform/ui/Beginning';
import type { ReactNode } from 'react';
import {
  type AnswerFields,
  IMAGE_WIDTH,
  IntegerAnswerInput,
  MultipleChoiceAnswerInput,
  SingleChoiceAnswerInput,
} from './answerInputs';
import { LabValuesIcon } from './LabValuesIcon';
import { PassagePreview } from './PassagePreview';
import { QuestionReportSheet } from './QuestionReportSheet';
import { MarksPill } from './solutionParts';

export interface QuestionFeedback {
  readonly feedbackData: FeedbackState;
  readonly question_uid: string;
}

interface Props extends ThemedProps {
  readonly question: QuizQuestion;
  /** What screen readers say in place of "Question 7", such as "Chemistry, question 7 of 12". */
  readonly position: string;
  readonly language: number;
  readonly submittedAnswer?: AnswerRecord;
  /** Also called when the answer is cleared, with an empty `attempt_list`. */
  readonly onSubmitAnswer: (answer: AnswerRecord) => void;
  readonly goToComprehensionScreen?: (html: string) => void;
  readonly goToImage?: (url: string) => void;
  readonly isCurrentQuestionMarked?: boolean;
  readonly onMarkQuestionToggle?: () => void;
  /** The report reasons. The report sheet opens once they are there. */
  readonly data?: FeedbackForm;
  readonly onReportPress?: () => void;
  /** Resolves to a truthy value if the report arrived. */
  readonly onFeedbackSubmit?: (report: QuestionFeedback) => Promise<unknown>;
  readonly isLabLookupRequired?: boolean;
  readonly onLabValuesPress?: () => void;
  readonly showMarkQuestionButton?: boolean;
  readonly showReportQuestionButton?: boolean;
  readonly isScoreVisible?: boolean;
  /** Says how to answer. */
  readonly showFeatureGuideIntroModal?: boolean;
}

const HINTS: Readonly<Record<number, string>> = {
  [SINGLE_CHOICE]: 'Select the correct answer',
  [MULTIPLE_CHOICE]: 'Select all correct answers',
  [INTEGER_ANSWER]: 'Type in the correct answer',
};

interface State {
  /** The question being reported; it stays if the shown question changes meanwhile. */
  readonly reportedUid?: string;
}

class TestQuestionCardView extends AnalyticsComponent<Props, State> {
  override state: State = {};

  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'test_series_qa', 'Component Name': 'TestSeriesQA' };
  }

  readonly #answer = (fields: AnswerFields) =>
    this.props.onSubmitAnswer(this.props.question.answerWith(fields));

  readonly #openReport = () => {
    this.setState({ reportedUid: this.props.question.uid });
    this.props.onReportPress?.();
  };

  override render() {
    const { theme, question, language, goToImage, data, onFeedbackSubmit } = this.props;
    const { reportedUid } = this.state;
    const passage = textIn(question.comprehension, language);
    return (
      <KvView style={STYLES.card}>
        {passage ? (
          <PassagePreview
            html={passage}
            color={theme.colors.black}
            style={STYLES.passage}
            onOpen={this.props.goToComprehensionScreen}
          />
        ) : null}
        {this.#renderHeader()}
        <HtmlContent
          html={textIn(question.content, language)}
          customFontColor={theme.colors.black}
          imagesMaxWidth={IMAGE_WIDTH}
          onImageClicked={goToImage}
        />
        {this.props.showFeatureGuideIntroModal && <P text={HINTS[question.type]} />}
        {this.#renderInput()}
        <OnlyFor reader>{this.#renderTools()}</OnlyFor>
        {reportedUid && data && onFeedbackSubmit && (
          <QuestionReportSheet
            questionUid={reportedUid}
            data={data}
            onSubmit={(feedbackData) => onFeedbackSubmit({ feedbackData, question_uid: reportedUid })}
            onClose={() => this.setState({ reportedUid: undefined })}
          />
        )}
      </KvView>
    );
  }

  #renderHeader() {
    const { question, position } = this.props;
    return (
      <KvView style={STYLES.header}>
        <Beginning label={position} of={question.uid} style={STYLES.number}>
          <H2 isTitle={false} text={question.title} testId="test_question_number_text" />
        </Beginning>
        <OnlyFor reader={false}>{this.#renderTools()}</OnlyFor>
      </KvView>
    );
  }

  #renderTools() {
    const { theme, question, isLabLookupRequired, isCurrentQuestionMarked: isMarked } = this.props;
    const {
      showMarkQuestionButton = true,
      showReportQuestionButton = true,
      isScoreVisible = true,
    } = this.props;
    const { positiveScore: gain, negativeScore: loss } = question;
    const marks = [
      gain !== undefined && `${marksWithUnit(gain)} for a correct answer`,
      loss !== undefined && `−${marksText(loss)} for a wrong one`,
    ].filter(Boolean);
    return (
      <KvView style={STYLES.tools}>
        {isLabLookupRequired && (
          <KvTouchable
            aria-label="Lab values"
            testId="test_lab_values_button"
            style={STYLES.button}
            onPress={this.props.onLabValuesPress}
          >
            <LabValuesIcon color={theme.colors.textPrimary} />
          </KvTouchable>
        )}
        {showMarkQuestionButton && (
          <KvTouchable
            aria-label={isMarked ? 'Unmark question' : 'Mark for review'}
            testId="test_save_question_button"
            style={STYLES.button}
            onPress={this.props.onMarkQuestionToggle}
          >
            <Icon
              kvIcon
              name={isMarked ? 'save' : 'save-outline'}
              color={isMarked ? 'highlight' : 'primary'}
            />
          </KvTouchable>
        )}
        {showReportQuestionButton && (
          <KvTouchable
            aria-label="Report question"
            testId="test_report_question_button"
            style={STYLES.button}
            onPress={this.#openReport}
          >
            <Icon kvIcon name="flag-outline" color="primary" />
          </KvTouchable>
        )}
        {isScoreVisible && marks.length > 0 && (
          <KvView accessible accessibilityLabel={marks.join(', ')} style={STYLES.tools}>
            {gain !== undefined && <MarksPill label={`+ ${marksText(gain)}`} outcome="gained" />}
            {loss !== undefined && <MarksPill label={`- ${marksText(loss)}`} outcome="lost" />}
          </KvView>
        )}
      </KvView>
    );
  }

  #renderInput() {
    const { question, language, submittedAnswer, goToImage } = this.props;
    const input = { submittedAnswer, onSubmitAnswer: this.#answer, removeSubmittedAnswer: this.#answer };
    const options = { ...input, answers: question.answers, language, goToImage };
    switch (question.type) {
      case SINGLE_CHOICE:
        return <SingleChoiceAnswerInput {...options} />;
      case MULTIPLE_CHOICE:
        return <MultipleChoiceAnswerInput {...options} />;
      case INTEGER_ANSWER:
        return <IntegerAnswerInput key={question.uid} {...input} />;
      default:
        return null;
    }
  }
}

interface OnlyForProps {
  /** A screen reader, or everybody else. */
  readonly reader: boolean;
  readonly children: ReactNode;
}

/** Screen readers go from top to bottom, and what isn't the question would come before it. */
const OnlyFor = ({ reader, children }: OnlyForProps) => (useScreenReader() === reader ? children : null);

const STYLES = {
  card: { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_TINY, gap: T.SPACING_TINY },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_MINIMUM,
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
  },
  number: { flex: 1 },
  tools: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  button: {
    width: T.BUTTON_HEIGHT_DEFAULT,
    height: T.BUTTON_HEIGHT_DEFAULT,
    alignItems: 'center',
    justifyContent: 'center',
  },
  passage: { marginTop: T.SPACING_TINY },
} as const;

/** One question of a running test. It sends no request: answers, marks and reports go to its owner. */
export const TestQuestionCard = withKvTheme(TestQuestionCardView);
