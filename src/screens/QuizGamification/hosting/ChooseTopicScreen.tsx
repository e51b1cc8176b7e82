import { TOPOLOGY_LEVEL_TOPIC } from '@kovani/app/analytics/catalogues/quizAnalytics';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { QuizTopic } from '@kovani/app/store/slices/liveQuiz/lists';
import type { RootState } from '@kovani/app/store/store';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import { reportSyllabusChoice, selectSyllabusChoice, topicActions } from './syllabusChoice';

const readParams = paramsReader('ChooseTopicScreen', { goalId: required(readText) });

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { goalId } = readParams(navigation);
  return selectSyllabusChoice(state, goalId, goalId);
}

class ChooseTopicScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof topicActions>> {
  protected override onScreenMount() {
    this.props.fetchTopicsForLiveQuiz(this.props.goalId);
  }

  #choose({ uid, name }: QuizTopic) {
    reportSyllabusChoice(this.props, { uid, name, topologyLevel: TOPOLOGY_LEVEL_TOPIC });
    navigationHelper.gotoChooseQuizSubTopic(this.props.navigation, this.props.goalId, { uid, name });
  }

  readonly #renderTopic = (topic: QuizTopic) => {
    const styles = sheets(this.props.theme);
    return (
      <KvTouchable role="button" style={styles.card} onPress={() => this.#choose(topic)}>
        <KvView style={[styles.strip, { backgroundColor: topic.color ?? T.COLOR_BLUE_BTN }]} />
        <KvView style={styles.texts}>
          <H3 text={topic.name} />
          <Span text={`${topic.subTopicCount} Sub Topics`} color="secondary" />
        </KvView>
        <Icon name="chevron-right" />
      </KvTouchable>
    );
  };

  protected override renderScreen() {
    const { topics, goalId, loadMore } = this.props;
    return (
      <ScreenWrapper>
        <PaginatedList
          id="quiz_topics"
          paginate={topics}
          renderItem={this.#renderTopic}
          loadMore={() => loadMore(goalId)}
          renderEmpty={topics.loaded}
          emptyMsg="There are no topics to host a quiz on yet"
        />
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    overflow: 'hidden',
    marginHorizontal: T.SPACING_SMALL,
    marginTop: T.SPACING_XSMALL,
    paddingRight: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
  },
  strip: { alignSelf: 'stretch', width: T.SPACING_MINIMUM },
  texts: { flex: 1, gap: T.SPACING_DWARF, padding: T.SPACING_SMALL },
}));

export default connectScreen('ChooseTopicScreen', mapState, topicActions, ChooseTopicScreen);
