/*
 * Takes a learner through a form page by page: the first load fills `form`, `currentQuestionIndex`
 * picks the page, and each answer is sent before the index moves on. Moves go through `pageAfter`,
 * so the index never falls, and once it equals the number of pages the completion view fades in
 * over the last page. `#answered` turns away repeated taps at once, while `submitted` in the state
 * drives what is drawn and the credits earned. Both hold page objects and compare them by
 * identity, so the form must not be replaced after the learner has begun.
 */
import { ANALYTICS_EVENT_NAMES as EVENTS } from '@kovani/app/analytics/eventNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { talkEventProperties } from '@kovani/app/analytics/talkEvents';
import { sendSegmentEvent } from '@kovani/app/analytics/transports';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { talkBottomSheetTimer } from '@kovani/app/store/salesSheets/talkBottomSheetTimer';
import { FadeInView, FadeOutView } from '@kovani/app/ui-components/layout/fades';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvKeyboardAvoidingView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { onKeyboardChange } from '@kovani/platform/device/keyboard';
import { inserted } from '@kovani/platform/text/direction';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { AlternateNumberPage } from './AlternateNumberPage';
import { ChoiceQuestionPage } from './ChoiceQuestionPage';
import { CompletionView, ExitSheet } from './completionViews';
import { PrimaryDetailsPage } from './PrimaryDetailsPage';
import { completionOf, creditsOf, pageAfter, pauseAfter, type TalkPage } from './talkFlow';
import { CreditsBar, DotsGrid } from './talkParts';
import { readParams, selectTalkScreen, type TalkForm, talkActions } from './talkState';

/**
 * Shared by the pager's fade out, the completion view's fade in and the timer that removes the
 * pager. A shorter timer would cut the fade off.
 */
const COMPLETION_TIME = 1000;
const PAGE_FADE_TIME = 250;

interface State extends BaseScreenState {
  /**
   * Undefined until `show` first runs. Null means a load ended without a form, and gives the
   * failure view its default text.
   */
  readonly form?: TalkForm | null;
  /** The page shown; past the last one, the completion view. */
  readonly currentQuestionIndex: number;
  /**
   * Accepted pages in the order of acceptance. Skipped pages are not among them, so their credits
   * don't count as earned.
   */
  readonly submitted: readonly TalkPage[];
  readonly isSubmitting?: boolean;
  /**
   * Set COMPLETION_TIME after the last page was left. The pager is then unmounted, where before it
   * was only fading.
   */
  readonly hasPagerFaded?: boolean;
  readonly isExitBSVisible?: boolean;
  readonly isKeyboardVisible?: boolean;
}

/** Books a call with an expert, then asks the goal's questions, one on each page, for credits. */
class TalkToKovani extends BaseScreen<ConnectedProps<typeof selectTalkScreen, typeof talkActions>, State> {
  override state: State = { currentQuestionIndex: 0, submitted: [] };
  /** Going offline must not discard what was typed. */
  protected override readonly offlineView = false;

  /** The pages whose answer is on its way or was accepted. */
  readonly #answered = new Set<TalkPage>();

  /**
   * The form is requested first, so the stored one can appear without waiting for the other calls.
   * The keyboard's state is kept because the credits bar gives up its place while the keyboard is
   * open.
   */
  protected override onScreenMount() {
    this.#getTtkData();
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TALK_TO_KOVANI_SCREEN_LOAD);
    talkBottomSheetTimer.stop();
    this.props.enterCreditsExperiment(this.props.goalUid);
    this.addSubscriptions(onKeyboardChange(({ visible }) => this.setState({ isKeyboardVisible: visible })));
  }

  /**
   * Starts the timer only in the update where the index reaches the page count, for example from 2
   * to 3 with three pages. Without the comparison with `before`, later updates, such as a keyboard
   * change, would start it again.
   */
  override componentDidUpdate(_previous: unknown, before: State) {
    const { form, currentQuestionIndex } = this.state;
    if (currentQuestionIndex !== before.currentQuestionIndex && currentQuestionIndex === form?.pages.length) {
      this.after(COMPLETION_TIME, () => this.setState({ hasPagerFaded: true }));
    }
  }

  /**
   * An arrow function in a field, so that the failure view can call it as its retry handler
   * without losing `this`.
   */
  readonly #getTtkData = () => {
    const { goalUid, navigation, loadTalkForm } = this.props;
    // A refresh must not change the pages once the learner has begun.
    const show = (form: TalkForm | null) => {
      // Both tests are needed: an answer on its way is in `#answered` while the index is still 0,
      // and a skipped first page moves the index while `#answered` stays empty. A new form would
      // bring new page objects, which `includes` and `indexOf` would not find among the old ones.
      if (this.#answered.size === 0 && this.state.currentQuestionIndex === 0)
        this.setStateIfMounted<Partial<State>>({ form });
    };
    // `show` is passed twice: the action can call it early with a form it already has, and the
    // load calls it with the final result.
    this.load(() => loadTalkForm(goalUid, readParams(navigation).goalId !== '', show), show);
  };

  // Answering

  async #onAnswerSubmit({ talk, pages }: TalkForm, page: TalkPage, answer: string) {
    // The set changes before the first await, whereas `setState` may take effect later. A second
    // tap in between therefore finds the page here and sends nothing.
    if (this.#answered.has(page)) return;
    this.#answered.add(page);
    this.setState({ isSubmitting: true });
    const { navigation, goalUid } = this.props;
    const { entity_title, entity_content_type } = readParams(navigation);
    const { uid, credit } = page.question;
    // A repeat user is sent 0 credits whatever the question is worth: a question with 20 credits
    // gives 20 on the first booking and 0 later.
    const credits = talk.is_repeat_user ? 0 : credit;
    const about = [entity_title, entity_content_type] as const;
    const isFirstCall = page.kind === 'details' && !talk.is_repeat_user;
    if (!(await this.props.sendAnswer(credits, uid, answer, goalUid, ...about, isFirstCall))) {
      // Taking the page out again lets the learner retry. After an accepted answer it stays in, so
      // taps during the pause before the next page do nothing.
      this.#answered.delete(page);
      // The screen may have been closed during the await, hence the variant that checks for
      // mounting.
      this.setStateIfMounted<Partial<State>>({ isSubmitting: false });
      return;
    }
    // Read after the await, so it includes a page accepted in the meantime. It is kept in a
    // variable because the event below must count this page even if the state has not been updated
    // yet.
    const submitted = [...this.state.submitted, page];
    this.setStateIfMounted<Partial<State>>({ isSubmitting: false, submitted });
    const common = talkEventProperties(this.props.goal, this.props.user, talk);
    // The booking is noted as soon as the details page is accepted, not at the end of the form, so
    // leaving during the questions doesn't lose it.
    if (page.kind === 'details') {
      this.props.noteBooking(talk, goalUid);
      sendSegmentEvent(EVENTS.TTK_CALL_CONFIRMED, { ...common, is_new_user: !talk.is_repeat_user });
    } else {
      sendSegmentEvent(EVENTS.TTK_QUESTIONS_ANSWERED, {
        ...common,
        credits_rewarded: credits,
        number_questions_answered: submitted.filter(({ kind }) => kind !== 'details').length,
        is_alternate_mobile: page.kind === 'number',
      });
    }
    // Moves on from the page that was answered, not from the one shown when the pause ends. If
    // page 1 was skipped while its answer was on its way, `pageAfter(1, 2)` keeps page 2 in view.
    this.after(pauseAfter(page, talk.is_repeat_user), () => this.#moveToNextPage(pages.indexOf(page)));
  }

  #moveToNextPage(left: number) {
    // The updater form reads the latest index, so a skip and the end of a pause that fall together
    // move one page: 1 becomes 2, and `pageAfter(1, 2)` stays 2.
    this.setState(({ currentQuestionIndex }) => ({
      currentQuestionIndex: pageAfter(left, currentQuestionIndex),
    }));
  }

  /**
   * Skipping sends nothing. On the last page it moves the index to the page count, which shows the
   * completion view.
   */
  readonly #onSkipQuestion = () => this.#moveToNextPage(this.state.currentQuestionIndex);

  // Leaving

  protected override goBack() {
    const { form, currentQuestionIndex } = this.state;
    // Undefined before the form has loaded and after the last page. In both cases there is nothing
    // to lose, and the screen closes without asking.
    const page = form?.pages[currentQuestionIndex];
    // Past the details page, leaving gives up the remaining questions, so the exit sheet asks
    // first. `#closeScreen` does the leaving if the learner confirms.
    if (page && page.kind !== 'details') this.setState({ isExitBSVisible: true });
    else this.#closeScreen();
  }

  readonly #closeScreen = () => {
    // Looks at accepted pages only, so a details answer that failed or is still on its way doesn't
    // cause a refresh.
    const isBooked = this.state.submitted.some(({ kind }) => kind === 'details');
    if (isBooked) this.props.refreshTalkStatus(this.props.goalUid);
    this.setState({ isExitBSVisible: false });
    // Calls the base class directly. This class's own `goBack` would open the exit sheet again.
    super.goBack();
  };

  readonly #onViewCredits = () => {
    if (this.props.hasHostCredits) openInHost('goToCreditsScreen');
    else navigationHelper.gotoCreditsHistory(this.props.navigation);
  };

  // Rendering

  #renderPage(form: TalkForm, page: TalkPage) {
    const { navigation } = this.props;
    const { is_repeat_user, alternate_phone_text } = form.talk;
    const { kind, question } = page;
    // Finds the very object from `form.pages`. A copy with the same question would count as not
    // submitted.
    const isSubmitted = this.state.submitted.includes(page);
    // `isSubmitting` belongs to the screen, not to one page: a page reached by skipping still
    // shows it while the earlier answer is on its way.
    const progress = { isSubmitted, isSubmitting: this.state.isSubmitting === true };
    // Bound to the page being drawn, so a late call from its view still answers that page.
    const submit = (answer: string) => this.#onAnswerSubmit(form, page, answer);
    switch (kind) {
      // The details page has no choice to make: confirming sends the uid of the question's first
      // option, or an empty string if it has no options.
      case 'details':
        return (
          <PrimaryDetailsPage
            navigation={navigation}
            title={is_repeat_user ? 'Contact details' : question.content}
            isRepeatUser={is_repeat_user}
            isSubmitted={isSubmitted}
            onDetailsConfirmPress={() => submit(question.options[0]?.uid ?? '')}
          />
        );
      // This page gets its own skip handler, whereas for a choice the skip button sits in the top
      // bar. An empty label from the server also gives way to the default, because of `||`.
      case 'number':
        return (
          <AlternateNumberPage
            {...progress}
            navigation={navigation}
            title={question.content}
            label={alternate_phone_text || 'Alternate mobile number'}
            onSkip={this.#onSkipQuestion}
            onSubmit={submit}
          />
        );
      case 'choice':
        return <ChoiceQuestionPage {...progress} question={question} onOptionSelect={submit} />;
    }
  }

  /**
   * Repeat users get a greeting and no credits bar, even where credits are enabled. Where credits
   * are off, a spacer takes the bar's place.
   */
  #renderHeading({ talk, pages, areCreditsEnabled }: TalkForm) {
    const { submitted, isKeyboardVisible } = this.state;
    if (talk.is_repeat_user) {
      return (
        <KvView style={STYLES.greeting}>
          <H1 text={`${['Hey', inserted(this.props.user?.firstName ?? '')].filter(Boolean).join(' ')},`} />
          <P text="Looking for more help? Set up another call with our expert" />
        </KvView>
      );
    }
    if (!areCreditsEnabled) return <KvView style={STYLES.spacer} />;
    const total = creditsOf(pages);
    // With a total of 0 nothing is drawn, which also keeps `CreditsBar` from dividing by zero.
    // With pages worth 20, 5 and 5, it shows 20 of 30 once the details are accepted.
    return total > 0 && !isKeyboardVisible && <CreditsBar earned={creditsOf(submitted)} total={total} />;
  }

  #renderForm(form: TalkForm) {
    const { pages, isCallOnly, areCreditsEnabled } = form;
    const { currentQuestionIndex, submitted, hasPagerFaded, isExitBSVisible } = this.state;
    // Also hides an open exit sheet: if the last page's pause ends behind it, the completion view
    // takes over.
    const isComplete = currentQuestionIndex >= pages.length;
    // Past the end the last page stays in the tree, so there is something to fade out: with three
    // pages, index 3 falls back to page 2. A form without pages gives undefined, and only the
    // completion view is drawn.
    const page = pages[currentQuestionIndex] ?? pages.at(-1);
    // The question's uid is the key of the fade, so a new question mounts a new page with fresh
    // inputs, and the last page is not restarted while it fades out. The exit sheet adds up the
    // credits from the page shown onwards: at index 1 of pages worth 20, 5 and 5, it warns about
    // 10.
    return (
      <KvKeyboardAvoidingView>
        {page && !hasPagerFaded && (
          <FadeOutView startWhen={isComplete} duration={COMPLETION_TIME} style={STYLES.fill}>
            <DotsGrid rowsCount={11} columnsCount={7} />
            {this.#renderHeading(form)}
            <FadeInView key={page.question.uid} duration={PAGE_FADE_TIME} style={STYLES.page}>
              {this.#renderPage(form, page)}
            </FadeInView>
          </FadeOutView>
        )}
        {isComplete && (
          <FadeInView duration={COMPLETION_TIME} rise={80} style={STYLES.over}>
            <CompletionView
              completion={completionOf(isCallOnly, areCreditsEnabled)}
              earnedCredits={creditsOf(submitted)}
              name={this.props.user?.fullName.trim() ?? ''}
              onViewCredits={this.#onViewCredits}
              onClose={this.#closeScreen}
            />
          </FadeInView>
        )}
        {isExitBSVisible && !isComplete && (
          <ExitSheet
            credits={areCreditsEnabled ? creditsOf(pages.slice(currentQuestionIndex)) : undefined}
            onExit={this.#closeScreen}
            onStay={() => this.setState({ isExitBSVisible: false })}
          />
        )}
      </KvKeyboardAvoidingView>
    );
  }

  protected override renderScreen() {
    const { bg, bgV1 } = this.props.theme.colors;
    const { form, currentQuestionIndex, isSubmitting } = this.state;
    // Seen only while there is no form. Any status other than loading leads to the failure view,
    // whose retry loads again.
    const waiting =
      this.status === 'loading' ? (
        <ScreenLoader />
      ) : (
        <FailureView text={form === null ? DEFAULT_FAILURE : undefined} onRetry={this.#getTtkData} />
      );
    // A form in hand is drawn whatever the status says, so a stored form stays usable when its
    // reload fails. Skip appears for choices only; it is dimmed during sending but still moves on,
    // which `pageAfter` allows for.
    return (
      <ScreenWrapper hideToolbar style={STYLES.clipped}>
        <LinearGradientView colors={[bg, bgV1]} style={STYLES.over} />
        <KvView style={STYLES.bar}>
          <HeaderIcon iconName="close" onPress={this._goBack} />
          {form?.pages[currentQuestionIndex]?.kind === 'choice' && (
            <KvTouchable onPress={this.#onSkipQuestion} style={STYLES.skip}>
              <P bold color="primary" text="Skip" style={isSubmitting && STYLES.dimmed} />
            </KvTouchable>
          )}
        </KvView>
        {form ? this.#renderForm(form) : waiting}
      </ScreenWrapper>
    );
  }
}

/**
 * `over` serves two layers: the gradient, drawn first and so behind everything, and the completion
 * view, which lies on the fading pager instead of below it.
 */
const STYLES = {
  fill: { flex: 1 },
  clipped: { overflow: 'hidden' },
  over: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  skip: { padding: T.SPACING_SMALL },
  dimmed: { opacity: 0.4 },
  greeting: { gap: T.SPACING_MINIMUM, padding: T.SPACING_SMALL, paddingBottom: T.SPACING_MEDIUM },
  spacer: { height: T.SPACING_XLARGE },
  page: { flexShrink: 1 },
} as const;

export default connectScreen('TalkToKovani', selectTalkScreen, talkActions, TalkToKovani);
