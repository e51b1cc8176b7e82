import { TOPOLOGY_LEVEL_SUB_TOPIC } from '@kovani/app/analytics/catalogues/quizAnalytics';
import { QuizButton } from '@kovani/app/components/liveQuiz/QuizButton';
import { textSize } from '@kovani/app/components/liveQuiz/quizStyles';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { type QuizTopic, readNamed } from '@kovani/app/store/slices/liveQuiz/lists';
import type { RootState } from '@kovani/app/store/store';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { DashedLine } from '@kovani/app/ui-components/layout/DashedLine';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span, Title } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import type { ReactNode } from 'react';
import { Footer, GROWS } from '../BluePage';
import { toggleConcepts } from './hostingRules';
import { reportSyllabusChoice, selectSyllabusChoice, topicActions } from './syllabusChoice';

const readParams = paramsReader('ChooseQuizSubTopic', {
  goalId: required(readText),
  topic: required(readNamed),
});

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { goalId, topic } = readParams(navigation);
  return selectSyllabusChoice(state, goalId, topic.uid);
}

interface RowProps {
  readonly isTicked: boolean;
  readonly isLarge?: boolean;
  readonly onPress: () => void;
  readonly children: ReactNode;
}

const TickRow = ({ isTicked, isLarge, onPress, children }: RowProps) => (
  <KvTouchable role="checkbox" aria-checked={isTicked} style={STYLES.row} onPress={onPress}>
    <KvView style={GROWS}>{children}</KvView>
    <KvView style={STYLES.mark}>
      <Icon
        name={isTicked ? 'check-circle' : 'radio-button-unchecked'}
        size={isLarge ? 'new' : 'mid_save'}
        color={isTicked ? 'verified' : 'secondary'}
      />
    </KvView>
  </KvTouchable>
);

interface State extends BaseScreenState {
  /** The uids of the ticked concepts. */
  readonly ticked: ReadonlySet<string>;
}

class ChooseQuizSubTopic extends BaseScreen<ConnectedProps<typeof mapState, typeof topicActions>, State> {
  override state: State = { ticked: new Set() };
  readonly #topic = readParams(this.props.navigation).topic;

  protected override onScreenMount() {
    this.props.fetchTopicsForLiveQuiz(this.#topic.uid);
  }

  #toggle(uids: readonly string[]) {
    this.setState(({ ticked }) => ({ ticked: toggleConcepts(ticked, uids) }));
  }

  readonly #next = () => {
    const { navigation, goalId, topics } = this.props;
    const tickedIn = ({ concepts }: QuizTopic) => concepts.filter(({ uid }) => this.state.ticked.has(uid));
    const chosen = topics.results.filter((subTopic) => tickedIn(subTopic).length > 0);
    reportSyllabusChoice(this.props, {
      uid: chosen.map(({ uid }) => uid),
      name: chosen.map(({ name }) => name),
      topologyLevel: TOPOLOGY_LEVEL_SUB_TOPIC,
    });
    openRoute(navigation, 'CreateQuiz', {
      goalId,
      subject: this.#topic,
      topics: chosen,
      concepts: chosen.flatMap(tickedIn),
    });
  };

  readonly #renderSubTopic = ({ name, concepts }: QuizTopic) => {
    const { ticked } = this.state;
    const uids = concepts.map(({ uid }) => uid);
    return (
      <KvView style={STYLES.block}>
        <TickRow isLarge isTicked={uids.every((uid) => ticked.has(uid))} onPress={() => this.#toggle(uids)}>
          <H2 text={name} style={textSize(T.fontSize16)} />
          <Span text={`${concepts.length} Concepts`} color="secondary" />
        </TickRow>
        <DashedLine
          dashLength={T.SPACING_TINY}
          dashGap={T.SPACING_TINY}
          dashColor={this.props.theme.colors.divider}
        />
        {concepts.map((concept) => (
          <TickRow
            key={concept.uid}
            isTicked={ticked.has(concept.uid)}
            onPress={() => this.#toggle([concept.uid])}
          >
            <Title text={concept.name} />
          </TickRow>
        ))}
      </KvView>
    );
  };

  protected override renderScreen() {
    const { topics, loadMore } = this.props;
    const { ticked } = this.state;
    return (
      <ScreenWrapper>
        <PaginatedList
          seperator
          id="quiz_topics"
          paginate={topics}
          extraData={ticked}
          renderItem={this.#renderSubTopic}
          loadMore={() => loadMore(this.#topic.uid)}
          renderEmpty={topics.loaded}
          emptyMsg="This topic has no sub topics yet"
        />
        <Footer>
          <QuizButton label="Next" disabled={ticked.size === 0} style={GROWS} onPress={this.#next} />
        </Footer>
      </ScreenWrapper>
    );
  }
}

const STYLES = {
  block: { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_TINY },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  mark: { width: T.SPACING_LARGE, alignItems: 'center' },
} as const;

export default connectScreen('ChooseQuizSubTopic', mapState, topicActions, ChooseQuizSubTopic);
