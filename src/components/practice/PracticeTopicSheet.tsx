import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { TickBox } from '@kovani/app/ui-components/controls/TickBox';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  type EventRedirection,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { showToast } from '@kovani/platform/ui/toast';
import { Component } from 'react';
import {
  areAllChecked,
  canStart,
  countQuestions,
  FREE_PRACTICE_QUESTION_COUNT,
  MIN_QUESTIONS,
  type PracticeSubTopic,
  type PracticeTopology,
  type SessionRequest,
  sessionRequest,
  toggle,
  toggleSingle,
} from './practiceChoice';
import { getBottomSheetSubHeading, getSubtext, ITEM_TYPE_FULL_SYLLABUS } from './practiceTexts';
import { QuestionStepper } from './QuestionStepper';

interface Props extends ThemedProps {
  readonly currentTopology: PracticeTopology;
  readonly subSections: readonly PracticeSubTopic[];
  /** Without a subscription the learner practises one sub-topic at a time, with a fixed number of questions. */
  readonly isFreeUser?: boolean;
  /** Lets the learner choose among the sub-topics. */
  readonly showSelectAll?: boolean;
  readonly themeColor?: string;
  /** The default question count. */
  readonly questionsCount?: number;
  /** The session is being created. */
  readonly creatingSession?: boolean;
  readonly createSession: (request: SessionRequest, names: string, type?: PracticeTopology['type']) => void;
  readonly handleBSClose: () => void;
  readonly handleEvent: EventRedirection;
  /** Reported in the load time events. */
  readonly screenName: string;
}

interface State {
  readonly subSections: readonly PracticeSubTopic[];
  /** The number of questions to choose from. */
  readonly available: number;
  readonly questionCount: number;
}

/** Chooses what to practise and with how many questions. */
class PracticeTopicSheetView extends Component<Props, State> {
  override state: State = this.#chosen(this.props.subSections);

  override shouldComponentUpdate(next: Readonly<Props>, nextState: Readonly<State>): boolean {
    const { creatingSession, theme } = this.props;
    return nextState !== this.state || next.creatingSession !== creatingSession || next.theme !== theme;
  }

  override componentDidUpdate(_: unknown, before: Readonly<State>) {
    const { subSections, questionCount } = this.state;
    if (questionCount !== before.questionCount) {
      interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ON_QUESTION_COUNT_CHANGE_RESOLVED, {
        meta: { previousCount: before.questionCount, currentCount: questionCount },
      });
    }
    if (subSections !== before.subSections) {
      interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.ON_TOPIC_CHECKED_CHANGE_RESOLVED, {
        meta: { subSections },
      });
    }
  }

  /** Limits the learner's count to the questions available in the `counted` sub-topics. */
  #chosen(subSections: readonly PracticeSubTopic[], counted = subSections, count = 0): State {
    const { currentTopology, questionsCount = 10 } = this.props;
    const available = countQuestions(currentTopology, counted);
    return { subSections, available, questionCount: Math.min(count || questionsCount, available) };
  }

  #choose(subSections: readonly PracticeSubTopic[], counted = subSections) {
    this.setState(({ questionCount }) => this.#chosen(subSections, counted, questionCount));
  }

  /** Turning it off leaves the count as it is. */
  readonly handleSelectAllClicked = () => {
    const withAll = (checked: boolean) => this.props.subSections.map((one) => ({ ...one, checked }));
    this.#choose(withAll(!areAllChecked(this.state.subSections)), withAll(true));
  };

  readonly handleTopicItemClick = ({ clickable, total_question_count }: PracticeSubTopic, index: number) => {
    const { isFreeUser, screenName, subSections: subSectionsInit } = this.props;
    if (!clickable) {
      const isBlockedBySelection = isFreeUser && total_question_count >= MIN_QUESTIONS;
      showToast(
        isBlockedBySelection ? 'Only one topic can be selected' : 'This concept will be available soon',
      );
      return;
    }
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_TOPIC_CHECKED_CHANGE, {
      screenName,
      interactionType: SCREEN_LOAD_NAMES.ON_TOPIC_CHECKED_CHANGE_RESOLVED,
    });
    const { subSections } = this.state;
    this.#choose(isFreeUser ? toggleSingle(subSections, index, subSectionsInit) : toggle(subSections, index));
  };

  readonly #changeCount = (questionCount: number) => {
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_QUESTION_COUNT_CHANGE, {
      screenName: this.props.screenName,
      interactionType: SCREEN_LOAD_NAMES.ON_QUESTION_COUNT_CHANGE_RESOLVED,
    });
    this.setState({ questionCount });
  };

  readonly createPracticeSession = () => {
    const { currentTopology, isFreeUser, createSession } = this.props;
    const { subSections, questionCount } = this.state;
    const count = isFreeUser ? FREE_PRACTICE_QUESTION_COUNT : questionCount;
    const { request, names } = sessionRequest(currentTopology, subSections, count);
    createSession(request, names, currentTopology.type);
  };

  override render() {
    const { currentTopology, showSelectAll, handleBSClose } = this.props;
    const { subSections } = this.state;
    const isChoice = currentTopology.type !== ITEM_TYPE_FULL_SYLLABUS && subSections.length > 0;
    return (
      <CustomBottomSheet
        showBottomSheet
        title={currentTopology.name}
        subtitle={getBottomSheetSubHeading(currentTopology)}
        handleBSClose={handleBSClose}
        header={showSelectAll && isChoice && this.#renderSelectAll()}
        footer={this.#renderFooter()}
      >
        {subSections.map((one, index) => (
          <KvView key={one.uid}>
            {index > 0 && <Divider style={styles.divider} />}
            {this.#renderSubTopic(one, index)}
          </KvView>
        ))}
      </CustomBottomSheet>
    );
  }

  #renderSelectAll() {
    const checked = areAllChecked(this.state.subSections);
    return (
      <>
        <KvTouchable
          accessibilityRole="checkbox"
          accessibilityState={{ checked }}
          accessibilityLabel="Select All"
          onPress={this.handleSelectAllClicked}
          style={styles.row}
        >
          <P bold color="primary" text="Select All" style={styles.texts} />
          <TickBox checked={checked} color={this.props.themeColor} />
        </KvTouchable>
        <Divider />
      </>
    );
  }

  #renderSubTopic(one: PracticeSubTopic, index: number) {
    const { theme, showSelectAll, themeColor } = this.props;
    const { name, checked = false, clickable, unselectable } = one;
    const subtext = getSubtext(one);
    const content = (
      <>
        <P color="secondary" text={index + 1} style={styles.position} />
        <KvView style={styles.texts}>
          <P bold color="primary" text={name} testId="practice_topic_bs_item_title" />
          {subtext !== '' && <Span text={subtext} />}
        </KvView>
      </>
    );
    if (!showSelectAll || unselectable) return <KvView style={styles.row}>{content}</KvView>;
    return (
      <KvTouchable
        accessibilityRole="checkbox"
        accessibilityState={{ checked }}
        accessibilityLabel={name}
        testId="practice_topic_bs_item_checkbox"
        onPress={() => this.handleTopicItemClick(one, index)}
        style={styles.row}
      >
        {content}
        <TickBox checked={checked} color={clickable ? themeColor : theme.colors.halfGrey} />
      </KvTouchable>
    );
  }

  #renderFooter() {
    const { theme, currentTopology, isFreeUser, creatingSession, themeColor, handleEvent } = this.props;
    const { subSections, available, questionCount } = this.state;
    const canCreateSession = available > 0 && canStart(currentTopology, subSections);
    const look = creatingSession
      ? ({ type: 'disabledVariant', themeColor: theme.colors.dividerLight } as const)
      : ({
          type: canCreateSession ? 'fill' : 'disabled',
          themeColor,
          textStyle: themeColor && styles.onColor,
        } as const);
    return (
      <>
        <Divider />
        <KvView style={styles.footer}>
          <QuestionStepper
            count={isFreeUser ? FREE_PRACTICE_QUESTION_COUNT : questionCount}
            available={isFreeUser ? FREE_PRACTICE_QUESTION_COUNT : available}
            onChange={this.#changeCount}
            eventRedirection={handleEvent}
          />
          <Button
            {...look}
            size="fullWidth"
            containerStyle={styles.start}
            label={creatingSession ? 'Preparing your test' : 'Start practice'}
            disabled={creatingSession || !canCreateSession}
            onPress={this.createPracticeSession}
            uiKey="start_practice_button"
            eventData="-"
            eventRedirection={handleEvent}
            testId="practice_topic_bs_start_practice_button"
          />
        </KvView>
      </>
    );
  }
}

const styles = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  position: { alignSelf: 'flex-start', minWidth: T.SPACING_XMID },
  texts: { flex: 1 },
  divider: { marginHorizontal: T.SPACING_SMALL },
  footer: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  start: { height: T.BUTTON_HEIGHT_DEFAULT },
  /** The colours from the server are designed for white text in both themes. */
  onColor: { color: T.COLOR_WHITE },
} as const;

export const PracticeTopicSheet = withKvTheme(PracticeTopicSheetView);
