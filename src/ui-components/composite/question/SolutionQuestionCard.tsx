/*
 * Shows one solved question: an optional video thumbnail, the marks, the passage, tags, the
 * question, its answers and the written solution. The question object supplies the verdict and the
 * texts, which are picked by the selected language on each render. The only state kept here is
 * whether the solution is open; saving, reporting and menu actions go to the owner through
 * callbacks. Whether there is a thumbnail decides the layout: with one, Save is an icon in the
 * header, without one it is a button below the answers.
 */
import {
  INTEGER_ANSWER,
  MULTIPLE_CHOICE,
  type QuizQuestion,
  SINGLE_CHOICE,
} from '@kovani/app/models/quiz/QuizQuestion';
import { getMinutesSecondsFromSeconds } from '@kovani/app/utils/durations';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { activity } from '@kovani/platform/host';
import { readNumber, readRecords, readText } from '@kovani/platform/read';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, useState } from 'react';
import { Button } from '../../controls/Button';
import { ButtonRow } from '../../controls/ButtonRow';
import { OverflowMenu } from '../../controls/OverflowMenu';
import { Icon } from '../../icons/Icon';
import { LoadableImage } from '../../images/LoadableImage';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { H2, H3Bold, H4 } from '../../primitives/texts';
import { HtmlContent } from '../../richText/HtmlContent';
import { AnswerTags } from './AnswerTags';
import { answerAnalysisTexts } from './answerAnalysis';
import { ComprehensionPassageCard } from './ComprehensionPassageCard';
import { earnedMarks } from './marks';
import { SaveIcon } from './saving';

/** A control shows only if its callback is given. */
interface Props extends Pick<EventProps, 'eventData' | 'eventRedirection'> {
  readonly question: QuizQuestion;
  /**
   * Picks the passage, question, options and solution, and also the thumbnail, so a change of
   * language can add or remove the video.
   */
  readonly selectedLanguageId: number;
  /** Shows the question without the learner's attempt, and with its solution open. */
  readonly savedQuestion?: boolean;
  /** The test wasn't attempted at all. */
  readonly isDummyAttempt?: boolean;
  /** Leaves Save out of the button row. */
  readonly isScholarshipTest?: boolean;
  /**
   * Shows the button that hands the texts of `answerAnalysisTexts` to the host. The host's method
   * is optional, and without it a tap does nothing.
   */
  readonly isAiMentorEnabled?: boolean;
  /** The owner saves or removes the question, and passes it back with `isSaved` changed. */
  readonly onSaveClick?: (question: QuizQuestion) => void;
  /** Called with whether the solution is now shown. */
  readonly onViewSolutionClick?: (question: QuizQuestion, isShown: boolean) => void;
  /**
   * The thumbnail itself depends on the question and language, not on this callback.
   */
  readonly onSolutionThumbnailClick?: (question: QuizQuestion) => void;
  readonly onReportQuestionClicked?: (questionUid: string) => void;
  /**
   * The menu appears if this is given; the tapped label comes back through
   * `onPressDropdownMenuAction` together with the question.
   */
  readonly dropDownMenuLabels?: readonly string[];
  readonly onPressDropdownMenuAction?: (label: string, question: QuizQuestion) => void;
}

/**
 * Turns the analytics records into short labels and adds the topic's name. A percentage record
 * that reads as 'Accuracy' and '40' becomes 'Accuracy: 40%'; a time goes through the minutes and
 * seconds formatter. Records of another type become empty strings, which the filter drops along
 * with a missing topic. The card uses each label as a React key, so they should differ within a
 * question.
 */
function tagsOf({ record, topology }: QuizQuestion): readonly string[] {
  const figures = readRecords(record.analytics).map(({ type, name, value }) => {
    if (type === 'time') return `${readText(name)}: ${getMinutesSecondsFromSeconds(readNumber(value))}`;
    return type === 'percentage' ? `${readText(name)}: ${readText(value)}%` : '';
  });
  return [...figures, topology?.name ?? ''].filter(Boolean);
}

/**
 * Lists the answers according to the question's type: an integer question shows the learner's
 * entry and the right value, a choice question shows each option with its flags, and other types
 * show nothing.
 */
function SolvedAnswers({ question, selectedLanguageId: language, savedQuestion }: Props) {
  const { type, answers, userAttemptList, correctAnswersList } = question;
  // In this branch the two lists hold the answers themselves, not option ids, and only their first
  // entries are used. A skipped question has an empty attempt list and shows just the correct
  // answer. The `||` also passes over an empty solution text, so the first correct answer stands
  // in for it.
  if (type === INTEGER_ANSWER) {
    return (
      <>
        {userAttemptList.length > 0 && (
          <AnswerTags userAnswer text={userAttemptList[0]} correct={question.isCorrectAnswer} />
        )}
        <AnswerTags correct text={textIn(question.singleSolution, language) || correctAnswersList[0]} />
      </>
    );
  }
  if (type !== SINGLE_CHOICE && type !== MULTIPLE_CHOICE) return null;
  return answers.map(({ uid, content }) => {
    // Here both lists hold option ids. If A and C are correct and the learner marked A and B, then
    // A is correct and marked, B only marked, C only correct, and D neither. In a multiple-choice
    // question `userAnswer` is then set for A alone.
    const [correct, marked] = [correctAnswersList.includes(uid), userAttemptList.includes(uid)];
    return (
      <AnswerTags
        key={uid}
        htmlContent={textIn(content, language)}
        correct={correct}
        marked={marked}
        isSavedQuestion={savedQuestion}
        userAnswer={type === MULTIPLE_CHOICE && correct && marked}
      />
    );
  });
}

/** A question of a finished attempt with its verdict and its solution. */
export const SolutionQuestionCard = memo(function SolutionQuestionCard(props: Props) {
  // `memo` compares props shallowly, so a changed question must arrive as a new object; one
  // altered in place wouldn't redraw the card. Callbacks that are created anew on each render of
  // the owner make the card redraw each time.
  const { question, selectedLanguageId: language, savedQuestion = false, dropDownMenuLabels: labels } = props;
  const { onSaveClick, onReportQuestionClicked } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  // `savedQuestion` sets only the starting value; changing it later neither opens nor closes the
  // solution. The state belongs to the mounted card, so a list should key its cards by question,
  // or an open solution would carry over to the next one.
  const [solutionVisible, setSolutionVisible] = useState(savedQuestion);
  const [earned, outOf] = earnedMarks(question);
  // A skipped question in a real attempt still shows its marks. They are hidden for a saved
  // question, and in a dummy attempt for a question without an answer.
  const hasMarks = !savedQuestion && !(props.isDummyAttempt && question.userAttemptList.length === 0);
  const passage = textIn(question.comprehension, language);
  // An empty text means there is no solution: both the toggle and the solution section are then
  // left out.
  const solution = textIn(question.solution, language);
  // Undefined if there is no video in this language. With a thumbnail the whole button row is left
  // out, the solution toggle included.
  const thumbnail = question.thumbnail[language];
  // Concerns the button row only. The header's save icon depends on `onSaveClick` and the
  // thumbnail.
  const hasSaveButton = onSaveClick && !props.isScholarshipTest;
  const saveLabel = question.isSaved ? 'Saved' : 'Save';
  // Shared by the question and its solution, so that both have the same text colour and limit on
  // image width.
  const text = { customFontColor: theme.colors.heading, imagesMaxWidth: T.SCREEN_WIDTH - T.SPACING_LARGE };
  // Shared by the header icon and the button, so that both have the same test id and event data
  // and do the same on a tap. At most one of them is on screen, since they need opposite thumbnail
  // conditions.
  const save = {
    uiKey: 'save_button',
    testId: 'test_solution_question_save_button',
    eventData: props.eventData,
    eventRedirection: props.eventRedirection,
    // Passes the question as it was before the tap, so the owner can tell from `isSaved` whether
    // to save or remove it.
    onPress: () => onSaveClick?.(question),
  };
  // A thumbnail address that doesn't start with 'http' gets the https scheme put in front, because
  // an image source needs a complete address.
  return (
    <KvView>
      {thumbnail && (
        <KvTouchable
          aria-label="Play video solution"
          style={styles.video}
          onPress={() => props.onSolutionThumbnailClick?.(question)}
        >
          <LoadableImage
            source={{ uri: thumbnail.startsWith('http') ? thumbnail : `https://${thumbnail}` }}
            style={styles.thumbnail}
          />
          <KvView style={styles.play}>
            <Icon kvIcon name="play-circle-big" size="large" color="success" />
          </KvView>
        </KvTouchable>
      )}
      <KvView style={styles.card}>
        <KvView style={styles.header}>
          <H2 text={savedQuestion ? 'Question' : `Question ${question.questionRank}`} style={styles.fill} />
          {props.isAiMentorEnabled && (
            <KvTouchable
              aria-label="Analyse answer"
              hitSlop={T.SPACING_TINY}
              onPress={() => activity.gotoAskKova?.(...answerAnalysisTexts(question))}
            >
              <Icon name="auto-awesome" size="mid_save" color="verified" />
            </KvTouchable>
          )}
          {thumbnail && onSaveClick && (
            <KvTouchable {...save} aria-label={saveLabel} hitSlop={T.SPACING_TINY}>
              <SaveIcon isSaved={question.isSaved} />
            </KvTouchable>
          )}
          {labels && (
            <OverflowMenu
              labels={labels}
              testId="test_solution_question_report_dropdown"
              onPress={({ name }) => props.onPressDropdownMenuAction?.(name, question)}
            />
          )}
        </KvView>
        {hasMarks && (
          <KvView style={styles.row}>
            <H4 text={earned} style={question.isCorrectAnswer ? styles.right : styles.wrong} />
            {outOf && <H4 text={outOf} style={styles.faint} />}
          </KvView>
        )}
        {passage ? <ComprehensionPassageCard comprehension={passage} /> : null}
        <KvView style={styles.row}>
          {tagsOf(question).map((tag) => (
            <H4 key={tag} text={tag} style={[styles.chip, styles.faint]} />
          ))}
        </KvView>
        <HtmlContent {...text} html={textIn(question.content, language)} />
        <SolvedAnswers {...props} />
        {!savedQuestion && !thumbnail && (hasSaveButton || solution !== '') && (
          <ButtonRow>
            {hasSaveButton && (
              <Button
                {...save}
                kvIcon
                size="fullWidth"
                type="hollow"
                label={saveLabel}
                leftIcon={question.isSaved ? 'save' : 'save-outline'}
                iconSize="mid_save"
                iconColor="success"
              />
            )}
            {solution ? (
              <Button
                kvIcon
                size="fullWidth"
                type="hollow"
                label={solutionVisible ? 'Hide Solution' : 'View solution'}
                rightIcon={solutionVisible ? 'keyboard-arrow-up' : 'keyboard-arrow-down'}
                iconColor="success"
                testId="test_solution_question_view_solution_button"
                onPress={() => {
                  setSolutionVisible(!solutionVisible);
                  // `solutionVisible` keeps this render's value even after the setter has run, so
                  // negating it again gives the new state: from closed, both calls get `true`.
                  props.onViewSolutionClick?.(question, !solutionVisible);
                }}
              />
            ) : null}
          </ButtonRow>
        )}
        {solutionVisible && solution !== '' && (
          <>
            <H3Bold text="Solution" testId="test_solution_question_answer_title" />
            <HtmlContent {...text} html={solution} />
            {onReportQuestionClicked && (
              <KvTouchable
                style={[styles.header, styles.report]}
                onPress={() => onReportQuestionClicked(question.uid)}
              >
                <Icon kvIcon name="flag-outline" size="mid" color="error" />
                <H4 text="REPORT AN ISSUE" style={styles.wrong} />
              </KvTouchable>
            )}
          </>
        )}
      </KvView>
    </KvView>
  );
});

/**
 * The thumbnail is positioned absolutely and fills the video box, so the play icon, drawn after
 * it, lies centred on top. `fill` lets the heading take the free width and pushes the header's
 * controls to the far end. `wrong` colours the marks of any question not answered correctly, and
 * the report label too.
 */
const sheets = themedSheets((colors) => ({
  card: { padding: T.SPACING_SMALL, gap: T.SPACING_XSMALL, backgroundColor: colors.bg },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: T.SPACING_TINY },
  header: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  fill: { flex: 1 },
  video: { height: scaledSize(200), alignItems: 'center', justifyContent: 'center' },
  thumbnail: { position: 'absolute', width: '100%', height: '100%', backgroundColor: colors.solutionVideoBg },
  play: { borderRadius: T.BORDER_RADIUS_ROUND, backgroundColor: colors.whitePure },
  report: {
    paddingTop: T.SPACING_XSMALL,
    gap: T.SPACING_TINY,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  right: { color: colors.success },
  wrong: { color: colors.error },
  faint: { color: colors.textSecondary },
  chip: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.cardBgV1,
  },
}));
