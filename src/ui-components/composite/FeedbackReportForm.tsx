/*
 * Collects feedback as reason chips and free text. Chosen chips live in the component's state,
 * while the text lives in the drafts store under `draftId`, so it outlasts the form. On mount the
 * form restores earlier answers, and after updates it tells the host whether there is enough to
 * send. The host reads both parts with `getFinalState` and can turn them into a request body with
 * `feedbackAnswer`.
 */
import { type DraftsRootState, openDraft, selectDraft, writeDraft } from '@kovani/app/store/slices/drafts';
import type { FeedbackForm } from '@kovani/app/store/slices/zelra';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { connect } from 'react-redux';
import {
  AnalyticsComponent,
  KvTextInput,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
} from '../primitives/KvPrimitives';
import { H3, P } from '../primitives/texts';

type Choice = FeedbackForm['choices'][number];
type Option = Choice['options'][number];

interface OwnProps extends ThemedProps {
  /** Names what the text is about. Send it with `sendDraft`. */
  readonly draftId: string;
  readonly data?: readonly Choice[];
  /** 1 to 5; question reports have none. */
  readonly rating?: number;
  readonly showHeading?: boolean;
  readonly heading?: string;
  /** What was chosen in an earlier form when it unmounted. */
  readonly chosenBefore?: FeedbackState['selectedOptions'];
  /** Called after every update with whether there is enough to send. */
  readonly shouldEnableButtonCallback?: (isEnabled: boolean) => void;
}

interface Props extends OwnProps {
  readonly suggestion: string;
  readonly openDraft: (id: string, text: string) => void;
  readonly writeDraft: (id: string, changes: { readonly text: string }) => void;
}

export interface FeedbackState {
  /** `value` is 1 or -1 for a chosen option, and null for one that was chosen and then dropped. */
  readonly selectedOptions: readonly Option[];
  readonly suggestion: string;
}

/**
 * The rating is matched against the description read as a number, so "4" belongs to rating 4. An
 * undefined rating matches nothing, because `Number` never returns undefined.
 */
export const choiceOfRating = (choices: readonly Choice[] | undefined, rating?: number) =>
  choices?.find(({ description }) => Number(description) === rating);

/**
 * Falls back to the first choice, which is how a form without a rating gets its chips. An empty
 * list gives undefined, and callers have to allow for that.
 */
const choiceFor = (choices: readonly Choice[] = [], rating?: number) =>
  choiceOfRating(choices, rating) ?? choices[0];

/**
 * Dropped options stay in the list with null, so being in `selectedOptions` does not mean being
 * chosen. Code that reads the list has to filter with this test.
 */
const isChosen = ({ value }: Option) => value === 1 || value === -1;

/** The request body of a rating. */
export const feedbackAnswer = (choice: Choice, objectUid: string, given?: FeedbackState) => ({
  choice_id: choice.id,
  object_id: objectUid,
  options: given?.selectedOptions.filter(isChosen) ?? [],
  others: given?.suggestion ?? '',
});

/** Reason chips and a text box. The host reads them through a ref, with `getFinalState`. */
class Form extends AnalyticsComponent<Props, Pick<FeedbackState, 'selectedOptions'>> {
  /**
   * Read once, when the form is created; a later change of `chosenBefore` has no effect.
   */
  override state = { selectedOptions: this.props.chosenBefore ?? [] };

  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'feedback_report_form', 'Component Name': 'Feedback Report Form' };
  }

  override componentDidMount() {
    const { data, rating, draftId, chosenBefore, suggestion, openDraft } = this.props;
    // Text may already be in the store at this point, and no update need follow the mount, so the
    // host is told here.
    if (suggestion) this.#reportContent();
    // Choices handed over from an earlier form take precedence: neither the stored feedback nor a
    // newly opened draft may replace them.
    if (chosenBefore) return;
    const choice = choiceFor(data, rating);
    const isChosenBefore = choice?.latest_feedback.is_selected;
    if (isChosenBefore) this.setState({ selectedOptions: choice.options });
    openDraft(draftId, isChosenBefore ? choice.latest_feedback.review_text : '');
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    const { rating } = this.props;
    // The chips belong to one rating, so going from 2 to 5 clears them. A first rating, from
    // undefined to 4, clears nothing. The update caused by this `setState` sees equal ratings, so
    // it does not repeat, and it reports the cleared state.
    if (previous.rating && previous.rating !== rating) this.setState({ selectedOptions: [] });
    this.#reportContent();
  }

  #reportContent() {
    const { selectedOptions, suggestion } = this.getFinalState();
    // Text made of spaces alone does not count as feedback.
    this.props.shouldEnableButtonCallback?.(
      selectedOptions.some(({ value }) => value === 1) || suggestion.trim() !== '',
    );
  }

  /**
   * Joins the two sources at the moment of the call. Options that were dropped are still included;
   * `feedbackAnswer` filters them out.
   */
  getFinalState(): FeedbackState {
    return { selectedOptions: this.state.selectedOptions, suggestion: this.props.suggestion };
  }

  #isChosen({ id }: Option) {
    return this.state.selectedOptions.some((entry) => entry.id === id && isChosen(entry));
  }

  #toggle(option: Option) {
    const { rating = 5 } = this.props;
    // A second tap drops the option. Otherwise the sign follows the rating: 3 gives -1, 4 gives 1,
    // and without a rating the default of 5 gives 1.
    const value = this.#isChosen(option) ? null : rating < 4 ? -1 : 1;
    // Removes the old entry before adding the new one, so an id does not appear twice however
    // often its chip is tapped.
    this.setState(({ selectedOptions }) => ({
      selectedOptions: [...selectedOptions.filter(({ id }) => id !== option.id), { ...option, value }],
    }));
  }

  override render() {
    const { theme, data, rating, showHeading, heading, draftId, suggestion, writeDraft } = this.props;
    const styles = sheets(theme);
    return (
      <KvView style={styles.form}>
        {showHeading && heading ? <P color="secondary" text={heading} style={styles.heading} /> : null}
        <KvView style={styles.chips}>
          {choiceFor(data, rating)?.options.map((option) => (
            <KvTouchable
              key={option.id}
              role="checkbox"
              aria-checked={this.#isChosen(option)}
              style={[styles.chip, this.#isChosen(option) && styles.chosenChip]}
              onPress={() => this.#toggle(option)}
            >
              <H3 text={option.name} style={[styles.label, this.#isChosen(option) && styles.chosenLabel]} />
            </KvTouchable>
          ))}
        </KvView>
        <KvTextInput
          multiline
          placeholder="Write your feedback"
          placeholderTextColor={theme.colors.textSecondary}
          underlineColorAndroid="transparent"
          value={suggestion}
          onChangeText={(text) => writeDraft(draftId, { text })}
          style={styles.box}
        />
      </KvView>
    );
  }
}

/**
 * Exports the class type under the component's name, so a host can type its ref and call
 * `getFinalState`; `connect` returns a different type.
 */
export type FeedbackReportForm = Form;
/**
 * `forwardRef` makes the host's ref reach the form itself. Without it `getFinalState` would be out
 * of reach through the connected wrapper.
 */
export const FeedbackReportForm = connect(
  (state: DraftsRootState, { draftId }: OwnProps) => ({ suggestion: selectDraft(state, draftId).text }),
  { openDraft, writeDraft },
  null,
  { forwardRef: true },
)(Form);

const sheets = themedSheets((colors) => {
  // Shared by the chips and the text box. `chosenChip` is applied after `chip`, so its border
  // colour replaces the one given here.
  const outline = {
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.halfGrey,
  };
  return {
    form: { gap: T.SPACING_SMALL },
    heading: { marginTop: T.SPACING_LARGE, textAlign: 'center' },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: T.SPACING_TINY },
    chip: { ...outline, maxWidth: '100%' },
    chosenChip: { borderColor: colors.heading, backgroundColor: colors.bgV3 },
    label: { textAlign: 'center', color: colors.textSecondary },
    chosenLabel: { color: colors.heading },
    box: {
      ...outline,
      minHeight: scaledSize(120),
      textAlignVertical: 'top',
      color: colors.heading,
      fontFamily: T.AVERTA_FONT_NORMAL,
      fontSize: T.P_SIZE,
    },
  };
});
