/*
 * Shows the solution of an answered question and, on a second tab, the question itself with its
 * answers marked. The markedAnswers function turns options and typed numbers into one common
 * shape, so a single list of answer components can draw both kinds. The tab is local state, and
 * the parent is told when the question tab opens so that it can scroll.
 */
import { ComprehensionPassageCard } from '@kovani/app/components/questions/ComprehensionPassageCard';
import type { PracticeQuestion } from '@kovani/app/models/practice/session';
import { INTEGER_ANSWER } from '@kovani/app/models/quiz/QuizQuestion';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { memo, useState } from 'react';
import { PracticeAnswerOption, PracticeQuestionHeader } from './practiceParts';
import { optionLetter } from './QuestionBody';

interface Props {
  readonly question: PracticeQuestion;
  /**
   * Holds the uids of the chosen options or, for a numeric question, the typed text as its first
   * entry.
   */
  readonly selection: readonly string[];
  readonly isCorrect: boolean;
  readonly language: number | undefined;
  readonly onQuestionTab: () => void;
}

/** Typed text is drawn as HTML. */
const plain = (text = '') => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

/**
 * Option questions keep their own order and get two independent marks, so an option can be both
 * correct and chosen. Numeric questions have no options, so one or two entries are made up from
 * the typed text and the accepted answer.
 */
function markedAnswers({ question, selection, isCorrect, language }: Props) {
  if (question.type !== INTEGER_ANSWER) {
    return question.answers.map(({ uid, rank, content }) => ({
      uid,
      optionHeading: optionLetter(rank),
      content: textIn(content, language),
      isCorrectOption: question.correctAnswersList.includes(uid),
      isUserResponse: selection.includes(uid),
    }));
  }
  // The typed text goes through plain, so '<5' becomes '&lt;5' and is shown as typed. Ampersands
  // are replaced first; the other way round, the '&' of a new '&lt;' would be escaped again.
  const own = { uid: 'own', content: plain(selection[0]), isCorrectOption: isCorrect, isUserResponse: true };
  // A correct number needs no second entry, as the user's own answer already shows it.
  if (isCorrect) return [own];
  const limits = question.limitsIn(language);
  // A range takes precedence over a single value. Without one, the first listed answer is used,
  // and if that is missing or empty, the solution text in the chosen language.
  const correct = {
    uid: 'correct',
    content: limits
      ? 'Answer within the limits below'
      : plain(question.correctAnswersList[0]) || textIn(question.singleSolution, language),
    isCorrectOption: true,
    isUserResponse: false,
    showLimits: limits !== undefined,
    lowerLimit: limits?.lower,
    upperLimit: limits?.upper,
  };
  return [correct, own];
}

/**
 * The positions matter: index 0 is the tab open at first, and index 1 is the one openTab reports
 * to the parent.
 */
const TABS = ['Solution', 'Question'];

export const PracticeSolutionCard = memo(function PracticeSolutionCard(props: Props) {
  const { question, language } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  const [tab, setTab] = useState(0);
  const passage = textIn(question.comprehension, language);

  // Reports just the change to the question tab. Pressing it again while it is open doesn't scroll
  // the parent a second time.
  function openTab(index: number) {
    if (index === 1 && tab !== 1) props.onQuestionTab();
    setTab(index);
  }

  return (
    <KvView style={styles.card}>
      <Tabs tabs={TABS} active={tab} onPress={openTab} showTabsContent={false} />
      {tab === 0 ? (
        <HtmlContent
          html={textIn(question.solution, language)}
          customFontColor={theme.colors.heading}
          parentBgMode="cardBg"
          imagesMaxWidth={T.SCREEN_WIDTH - 2 * T.SPACING_SMALL - 2 * T.SPACING_MEDIUM}
          style={styles.solution}
        />
      ) : (
        <>
          {passage ? <ComprehensionPassageCard noRadius persistentScrollbar comprehension={passage} /> : null}
          <PracticeQuestionHeader
            withoutBorder
            isSolutionMode
            isComprehensionQuestion
            showQuestionNumber={false}
            content={textIn(question.content, language)}
          />
          <KvView style={styles.answers}>
            {markedAnswers(props).map((answer) => (
              <PracticeAnswerOption
                key={answer.uid}
                {...answer}
                showResponse={answer.isCorrectOption || answer.isUserResponse}
              />
            ))}
          </KvView>
        </>
      )}
    </KvView>
  );
});

/**
 * Clipping keeps the tabs and the passage, which is drawn without its own radius, inside the
 * card's round corners. The solution's padding is subtracted in imagesMaxWidth above, so the two
 * have to change together.
 */
const sheets = themedSheets((colors) => ({
  card: { borderRadius: T.BORDER_RADIUS_BIG, backgroundColor: colors.cardBg, overflow: 'hidden' },
  solution: { padding: T.SPACING_MEDIUM },
  answers: { gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL, paddingTop: 0 },
}));
