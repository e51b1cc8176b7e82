/*
 * Edits the questions of a draft straight in the store, without any component state. The questions
 * flow down from PollEditor to QuestionEditor and on to Field as plain values. A keystroke flows
 * back up through the onChange callbacks, each level wrapping it in a new copy, until the whole
 * list is written to the draft. Since the store is the only source, the fields can be keyed by
 * index.
 */
import type { ComposedQuestion } from '@kovani/app/services/drafts';
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import { selectDraft, writeDraft } from '@kovani/app/store/slices/drafts';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import type { StyleProp, TextStyle } from 'react-native';

/**
 * At this number the answers lose their remove buttons. NEW_QUESTION has to start with as many
 * blank answers.
 */
const MIN_ANSWERS = 2;
/**
 * At this number the link for adding an answer disappears.
 */
const MAX_ANSWERS = 4;
/**
 * Shared by all added questions. That works because edits copy the question and its answers and
 * never change them in place.
 */
const NEW_QUESTION: ComposedQuestion = { question: '', answers: ['', ''] };
const NEW_POLL = [NEW_QUESTION];

/**
 * Leaves the given list untouched, as it may belong to the store: without(['3', '4', '5'], 1)
 * gives ['3', '5'].
 */
const without = <Item,>(list: readonly Item[], index: number) => list.filter((_, at) => at !== index);

interface Props {
  readonly draftId: string;
  readonly editable: boolean;
  /** The educator tried to publish the poll before it was complete. */
  readonly isIncomplete: boolean;
}

/** The questions of a poll, each with two to four answers. */
export function PollEditor({ draftId, editable, isIncomplete }: Props) {
  const styles = sheets(useKvTheme());
  const dispatch = useRootDispatch();
  const written = useRootSelector((state) => selectDraft(state, draftId).questions);
  // The blank question is only displayed. It enters the draft with the first change, so merely
  // looking at the poll tab writes nothing.
  const questions = written.length > 0 ? written : NEW_POLL;
  // Every edit also clears pollUid, because a uid kept from an earlier save would stand for the
  // old questions.
  const change = (changed: readonly ComposedQuestion[]) =>
    dispatch(writeDraft(draftId, { questions: changed, pollUid: undefined }));
  // Questions are numbered and removable only if there are several. After removing the first of
  // two, the second one's text moves into the first fields, which is right because they show
  // nothing but their props.
  return (
    <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.poll}>
      {isIncomplete && (
        <LiveRegion>
          <P text="Each question needs a text and at least two different answers." style={styles.problem} />
        </LiveRegion>
      )}
      {questions.map((question, index) => (
        <QuestionEditor
          // biome-ignore lint/suspicious/noArrayIndexKey: the fields hold no state
          key={index}
          name={questions.length > 1 ? `Question ${index + 1}` : 'Question'}
          question={question}
          editable={editable}
          onChange={(changed) => change(questions.with(index, changed))}
          onRemove={questions.length > 1 ? () => change(without(questions, index)) : undefined}
        />
      ))}
      <Button
        type="hollow"
        size="wrapText"
        label="Add a question"
        disabled={!editable}
        onPress={() => change([...questions, NEW_QUESTION])}
      />
    </KvScrollView>
  );
}

interface QuestionProps {
  /** Tells the fields of several questions apart. */
  readonly name: string;
  readonly question: ComposedQuestion;
  readonly editable: boolean;
  /**
   * Receives the whole changed question, not just the part that was edited.
   */
  readonly onChange: (question: ComposedQuestion) => void;
  /** Omitted for the only question. */
  readonly onRemove?: () => void;
}

function QuestionEditor({ name, question, editable, onChange, onRemove }: QuestionProps) {
  const styles = sheets(useKvTheme());
  const { answers } = question;
  // Replaces the list of answers and keeps the question's text.
  const setAnswers = (changed: readonly string[]) => onChange({ ...question, answers: changed });
  // With two answers there is only the link to add one, with three there are also remove buttons,
  // and with four only the remove buttons remain.
  return (
    <KvView style={styles.question}>
      <Field
        label={name}
        value={question.question}
        editable={editable}
        onChange={(text) => onChange({ ...question, question: text })}
        onRemove={onRemove}
        style={styles.longField}
      />
      {answers.map((answer, index) => (
        <Field
          // biome-ignore lint/suspicious/noArrayIndexKey: the fields hold no state
          key={index}
          label={`Answer ${index + 1}`}
          value={answer}
          editable={editable}
          onChange={(text) => setAnswers(answers.with(index, text))}
          onRemove={answers.length > MIN_ANSWERS ? () => setAnswers(without(answers, index)) : undefined}
        />
      ))}
      {answers.length < MAX_ANSWERS && (
        <KvTouchable disabled={!editable} onPress={() => setAnswers([...answers, ''])} style={styles.link}>
          <P bold text="Add an answer" style={styles.linkText} />
        </KvTouchable>
      )}
    </KvView>
  );
}

interface FieldProps {
  readonly label: string;
  readonly value: string;
  readonly editable: boolean;
  readonly onChange: (text: string) => void;
  /**
   * Without it the field has no close button.
   */
  readonly onRemove?: () => void;
  readonly style?: StyleProp<TextStyle>;
}

/**
 * The label serves as placeholder and as accessible name, and also names the button: 'Answer 2'
 * gives 'Remove answer 2'. The caller's style comes last so that its minHeight wins over the
 * default one.
 */
function Field({ label, value, editable, onChange, onRemove, style }: FieldProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.row}>
      <ThemedTextInput
        multiline
        accessibilityLabel={label}
        placeholder={label}
        editable={editable}
        value={value}
        onChangeText={onChange}
        style={[styles.field, style]}
      />
      {onRemove && (
        <KvTouchable
          accessibilityLabel={`Remove ${label.toLowerCase()}`}
          disabled={!editable}
          onPress={onRemove}
          style={styles.remove}
        >
          <Icon kvIcon name="close" size="mid" color="secondary" />
        </KvTouchable>
      )}
    </KvView>
  );
}

/**
 * The vertical padding centres a single line in a field of button height. The long field adds two
 * line heights and so has room for three lines: with a button height of 48 and a line height of
 * 20, the padding is 14 on each side, and 88 - 28 leaves 60.
 */
const sheets = themedSheets((colors) => ({
  poll: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  problem: { color: colors.error },
  question: {
    gap: T.SPACING_TINY,
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.halfGrey,
  },
  row: { flexDirection: 'row', alignItems: 'center' },
  field: {
    flex: 1,
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    paddingVertical: (T.BUTTON_HEIGHT_DEFAULT - T.P_LINE_HEIGHT) / 2,
    backgroundColor: colors.bgV3,
  },
  longField: { minHeight: T.BUTTON_HEIGHT_DEFAULT + 2 * T.P_LINE_HEIGHT },
  remove: {
    width: T.BUTTON_HEIGHT_DEFAULT,
    height: T.BUTTON_HEIGHT_DEFAULT,
    alignItems: 'center',
    justifyContent: 'center',
  },
  link: { justifyContent: 'center', minHeight: T.BUTTON_HEIGHT_DEFAULT },
  linkText: { color: colors.success },
}));
