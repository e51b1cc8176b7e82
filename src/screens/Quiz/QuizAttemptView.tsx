/*
 * Shows the current question with its clock, a foldable grid of the questions and a bar for moving
 * on; once the quiz is finished, a summary by status takes their place. The attempt's state comes
 * in as a prop and is changed by calls on `attempt`, while the view itself keeps only the skipped
 * ids and whether the grid is open. A tapped option is a draft in the store until Continue turns
 * it into an answer. Each move made from here goes through `move`, which discards that draft.
 */
import type { Attempt } from '@kovani/app/components/attempts/Attempt';
import { AttemptNotice } from '@kovani/app/components/attempts/AttemptNotice';
import {
  type AttemptState,
  finishWithoutLabel,
  shownQuestion,
} from '@kovani/app/components/attempts/attemptState';
import { isAnswered, type QuizAnswer, type QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { useBar } from '@kovani/app/screen-frame/visibleBars';
import { useRootDispatch } from '@kovani/app/store/hooks';
import {
  type DraftsRootState,
  discardDraft,
  openDraft,
  selectDraft,
  writeDraft,
} from '@kovani/app/store/slices/drafts';
import { useSecondsUntil } from '@kovani/app/ui-components/composite/CountdownTimerText';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, H4, P } from '@kovani/app/ui-components/primitives/texts';
import { getTimeFormat } from '@kovani/app/utils/durations';
import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { QuizQuestionCard } from './QuizQuestionCard';
import { QuestionGrid } from './quizParts';

interface Props {
  /**
   * Undefined if neither the session nor the quiz names a language.
   */
  readonly language: number | undefined;
  /**
   * Never changed here: a call on `attempt` leads to a new state, which comes back through this
   * prop.
   */
  readonly state: AttemptState;
  /**
   * Used only to tell the drafts of different sessions apart.
   */
  readonly sessionUid: string;
  /** Missing if the quiz was handed in earlier. */
  readonly attempt: Attempt | undefined;
  /** Set once the quiz is finished: when its results open. */
  readonly resultsAt: number | undefined;
}

/**
 * A component of its own, so that the ticking seconds render just this text again and not the
 * whole question. An empty format falls back to "00:00".
 */
const TimeLeft = ({ deadline }: { readonly deadline: number }) => (
  <H3 text={`${getTimeFormat(useSecondsUntil(deadline)) || '00:00'}  remaining`} />
);

/** The option that the learner has chosen but not confirmed, which a draft keeps while they are away. */
function useChosenOption(sessionUid: string, question: QuizQuestion | undefined) {
  const dispatch = useRootDispatch();
  // Names both session and question, so a choice can't turn up under another question or in
  // another attempt.
  const draftId = `option in ${sessionUid} for ${question?.uid}`;
  // The draft keeps only the option's id. The option is looked up among the question's answers, so
  // an id that matches none, or a missing question, leaves `tapped` undefined.
  const optionUid = useSelector((state: DraftsRootState) => selectDraft(state, draftId).text);
  // Opens the draft after the first render and again for each new question. `void` keeps the
  // result of the dispatch from being taken for the effect's clean-up function.
  useEffect(() => void dispatch(openDraft(draftId)), [dispatch, draftId]);
  return {
    tapped: question?.answers.find(({ uid }) => uid === optionUid),
    choose: ({ uid }: QuizAnswer) => dispatch(writeDraft(draftId, { text: uid })),
    forget: () => dispatch(discardDraft(draftId)),
  };
}

export function QuizAttemptView({ language, state, sessionUid, attempt, resultsAt }: Props) {
  const { questions, slideIndex, answers, sheet, notice, deadline } = state;
  const styles = sheets(useKvTheme());
  // Lives only as long as this view: after a remount, questions skipped earlier count as remaining
  // again.
  const [skippedQues, setSkippedQues] = useState<readonly string[]>([]);
  const [isGridOpen, setGridOpen] = useState(false);

  const isFinished = resultsAt !== undefined;
  // Leaving it undefined once the quiz is finished is what takes away the card, the bar and the
  // open grid below.
  const question = isFinished ? undefined : shownQuestion(state);
  const { tapped, choose, forget } = useChosenOption(sessionUid, question);
  const answerTo = ({ uid }: QuizQuestion) => answers[uid];
  const statusOf = (each: QuizQuestion) => {
    // Checked first, so a question answered after being skipped moves to the answered group
    // although its id stays in `skippedQues`.
    if (isAnswered(answerTo(each))) return 'answered';
    return skippedQues.includes(each.uid) ? 'skipped' : undefined;
  };
  // Without an argument it matches the undefined status, that is, questions neither answered nor
  // skipped. The three groups therefore never overlap and add up to all questions.
  const having = (status?: string) => questions.filter((each) => statusOf(each) === status);
  const groups = { ANSWERED: having('answered'), SKIPPED: having('skipped'), REMAINING: having() };
  // With ten questions, four answered and one skipped, this gives "4 ANSWERED", "1 SKIPPED" and "5
  // REMAINING".
  const counts = Object.entries(groups).map(([name, { length }]) => `${length} ${name}`);
  const [skipped, remaining] = [groups.SKIPPED.length, groups.REMAINING.length];
  // Once finished, the clock runs to the results, before that to the deadline less the time slept:
  // 60,000 with 15,000 ms slept becomes 45,000. With neither, no clock is shown.
  const timeEnd = resultsAt ?? (deadline === undefined ? undefined : deadline - state.sleptMs);
  useBar('testClock', timeEnd !== undefined);

  // `forget` belongs to the question of this render, so the draft discarded is that of the
  // question being left. An option not confirmed with Continue is lost by skipping, going back or
  // jumping in the grid.
  const move = (go: () => void) => {
    forget();
    setGridOpen(false);
    go();
  };

  function renderBar(shown: QuizQuestion, running: Attempt) {
    // An earlier answer is enough to continue; without a new tap, `proceed` moves on and sends
    // nothing.
    const hasChoice = tapped !== undefined || isAnswered(answerTo(shown));
    const skip = () => {
      // Keeps each id in the list once, however often the question is skipped.
      if (!skippedQues.includes(shown.uid)) setSkippedQues([...skippedQues, shown.uid]);
      move(() => running.goToNextQuestion());
    };
    const proceed = () => {
      // The answer is handed over before `move` discards the draft it was made from.
      if (tapped) running.answer(shown.answerWith({ attempt_list: [tapped.uid], answer_rank: tapped.rank }));
      // This check is what stops a press without a choice: the button is faded then, but still
      // takes presses.
      if (hasChoice) move(() => running.goToNextQuestion());
    };
    return (
      <KvView style={styles.row}>
        {slideIndex > 0 && (
          <KvTouchable
            aria-label="Previous question"
            hitSlop={T.SPACING_XSMALL}
            onPress={() => move(() => running.goToPrevQuestion())}
          >
            <Icon kvIcon name="chevron-left" color="success" />
          </KvTouchable>
        )}
        <KvView style={styles.fill} />
        <Button noBorder type="hollow" size="small" label="Skip for now" actsOn={slideIndex} onPress={skip} />
        <KvView style={!hasChoice && styles.faded}>
          <Button size="small" label="Continue" actsOn={slideIndex} onPress={proceed} />
        </KvView>
      </KvView>
    );
  }

  // The scroll view is keyed by `slideIndex`, so it is mounted anew for each question and starts
  // at the top. On the card, a fresh tap takes precedence over the saved answer. The finished text
  // says that the answers are submitted only when `unsentCount` is 0. The bar and the sheet for
  // finishing both need an attempt, so neither appears for a quiz handed in earlier.
  return (
    <>
      {timeEnd !== undefined && (
        <KvView style={[styles.row, styles.clock]}>
          <Icon kvIcon name="clock" size="mid" color="black" />
          <TimeLeft deadline={timeEnd} />
        </KvView>
      )}
      <KvScrollView key={slideIndex}>
        {isFinished && (
          <KvView style={styles.finished}>
            <H2 text="Quiz finished" />
            <P
              text={`${state.unsentCount > 0 ? '' : 'Your answers have been submitted! '}You can view the results and your rank on the leaderboard when the quiz duration is over.`}
            />
          </KvView>
        )}
        <KvTouchable disabled={isFinished} style={styles.row} onPress={() => setGridOpen(!isGridOpen)}>
          <H4 text={counts.join(', ')} style={styles.fill} />
          {!isFinished && (
            <Icon kvIcon name={isGridOpen ? 'keyboard-arrow-up' : 'keyboard-arrow-down'} color="heading" />
          )}
        </KvTouchable>
        {isFinished &&
          Object.entries(groups).map(([name, members]) => (
            <QuestionGrid key={name} heading={name} questions={members} />
          ))}
        {question && isGridOpen && (
          <QuestionGrid
            heading={`QUESTIONS (${questions.length})`}
            questions={questions}
            markOf={(each) => (each === question ? 'current' : statusOf(each))}
            onPress={({ uid }) => move(() => attempt?.goToQuestion(uid))}
          />
        )}
        {question && (
          <QuizQuestionCard
            question={question}
            language={language}
            chosenUid={tapped?.uid ?? answerTo(question)?.attempt_list[0]}
            onSelectAnswer={choose}
          />
        )}
      </KvScrollView>
      {!isFinished && <AttemptNotice state={state} />}
      {question && attempt && renderBar(question, attempt)}
      {sheet && attempt && (
        <ConfirmModal
          headerMessage="Are you sure you want to submit and finish?"
          message={[
            notice?.text,
            skipped + remaining > 0 &&
              `You have ${skipped > 0 ? `${skipped} skipped questions and ` : ''}${remaining} remaining questions.`,
          ]
            .filter(Boolean)
            .join(' ')}
          buttonText={finishWithoutLabel(state) ?? 'Finish quiz'}
          cancelText="Go on answering"
          actionConfirmation={() => attempt.finish()}
          setModalVisible={() => attempt.showSheet(undefined)}
        />
      )}
    </>
  );
}

/**
 * Called with the current theme on each render, so the divider and clock colours follow a change
 * of theme.
 */
const sheets = themedSheets((colors) => ({
  fill: { flex: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
  clock: { justifyContent: 'center', paddingVertical: T.SPACING_TINY, backgroundColor: colors.timerBg },
  finished: { gap: T.SPACING_TINY, padding: T.SPACING_SMALL },
  faded: { opacity: 0.5 },
}));
