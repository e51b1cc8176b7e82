/*
 * Draws a practice question for answering: passage, header with hint and save controls, and then
 * either a numeric field or a list of options. It keeps no answer of its own. The selection comes
 * in through the props, and taps and typed text go back out through callbacks, so the parent has
 * to update the selection for a change to show.
 */
import { ComprehensionPassageCard } from '@kovani/app/components/questions/ComprehensionPassageCard';
import type { PracticeQuestion } from '@kovani/app/models/practice/session';
import { INTEGER_ANSWER, MULTIPLE_CHOICE } from '@kovani/app/models/quiz/QuizQuestion';
import { useMarked } from '@kovani/app/store/hooks';
import {
  type EventRedirection,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { PracticeAnswerOption, PracticeNumericAnswerInput, PracticeQuestionHeader } from './practiceParts';

/**
 * Ranks count from 1, so 1 gives 'A' and 6 gives 'F'. A rank outside that range gives undefined,
 * for which PracticeAnswerOption draws no letter.
 */
export const optionLetter = (rank: number) => 'ABCDEF'[rank - 1];

interface Props {
  readonly question: PracticeQuestion;
  readonly number: number;
  readonly language: number | undefined;
  /**
   * Uids of the chosen options, or the typed text as the first entry for a numeric question.
   */
  readonly selection: readonly string[];
  /** Without it the question can't be saved. */
  readonly onSaveClick?: (isSaved: boolean) => void;
  /**
   * Receives the uid of the tapped option whether or not it is already chosen; the parent decides
   * if that adds, replaces or removes it.
   */
  readonly onOptionSelect: (uid: string) => void;
  readonly onInputChange: (text: string) => void;
  readonly onPressHint: () => void;
  readonly goToImage: (url: string) => void;
  readonly eventRedirection: EventRedirection;
}

/**
 * Four props are taken out for use in several places, and the rest stay together as props. Leaving
 * out onSaveClick also sets isFreeUser on the header, which removes the save toggle instead of
 * showing one that does nothing.
 */
export function QuestionBody({ question, language, selection, goToImage, ...props }: Props) {
  const styles = sheets(useKvTheme());
  const { isSaved } = useMarked(question);
  // An empty text means that there is no passage. Otherwise the passage card is drawn above and
  // the header loses its frame and takes the smaller minimum height.
  const passage = textIn(question.comprehension, language);
  return (
    <KvView style={styles.body}>
      {passage ? <ComprehensionPassageCard comprehension={passage} goToImage={goToImage} /> : null}
      <PracticeQuestionHeader
        questionNumber={props.number}
        content={textIn(question.content, language)}
        isHintAvailable={textIn(question.hint, language) !== ''}
        onPressHint={props.onPressHint}
        isFreeUser={!props.onSaveClick}
        isSaved={isSaved}
        onSaveClick={props.onSaveClick}
        withoutBorder={passage !== ''}
        isComprehensionQuestion={passage !== ''}
        goToImage={goToImage}
        eventData="-"
        eventRedirection={props.eventRedirection}
      />
      {question.type === MULTIPLE_CHOICE && (
        <Span color="v2" text="Select 1 or more answers" style={styles.note} />
      )}
      {question.type === INTEGER_ANSWER ? (
        <PracticeNumericAnswerInput
          value={selection[0] ?? ''}
          isSelected={selection.length > 0}
          onInputChange={props.onInputChange}
        />
      ) : (
        question.answers.map(({ uid, rank, content }) => (
          <PracticeAnswerOption
            key={uid}
            uid={uid}
            optionHeading={optionLetter(rank)}
            content={textIn(content, language)}
            type={question.type}
            isSelected={selection.includes(uid)}
            onOptionSelect={props.onOptionSelect}
            goToImage={goToImage}
          />
        ))
      )}
    </KvView>
  );
}

/**
 * A function of the theme's colours, called with the current theme during render, so the note's
 * background follows a change of theme.
 */
const sheets = themedSheets((colors) => ({
  body: { gap: T.SPACING_XSMALL, paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_SMALL },
  note: {
    alignSelf: 'center',
    paddingHorizontal: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS_MAX,
    backgroundColor: colors.cardBgV1,
  },
}));
