/*
 * Shows the saved items of one kind under one goal, and lets the learner open or remove them. The
 * route gives the goal and the kind, which together pick the list in the store that is selected,
 * updated and extended. SavedItemList does the drawing and calls back into this screen for plan
 * items, removals and further pages. Removals go through the store, whose changes of saved content
 * make the screen update.
 */
import { saveContentAnalytics } from '@kovani/app/analytics/catalogues/saveContentAnalytics';
import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  changeSavedContent,
  ENTITY_TYPE_QUESTION,
  onSavedContentChange,
  type SavedItem,
  savedContent,
} from '@kovani/app/store/slices/save';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { LiveClassCard } from '@kovani/app/ui-components/composite/LiveClassCard/LiveClassCard';
import { SaveItemButton } from '@kovani/app/ui-components/composite/ZelraCourseItemCard/ItemButtons';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { textIn } from '@kovani/app/utils/pickLanguage';
import { readText } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { openPlanItem } from './openItem';
import { SavedItemList } from './SavedItemList';
import { namedGoal, readSavedEntity, titleOf } from './savedKinds';

/**
 * Both params are required, and entityType has to pass readSavedEntity, so the code below can use
 * them without checks of its own.
 */
const readParams = paramsReader('SavedItems', {
  entityType: required(readSavedEntity),
  goalId: required(readText),
});

const actions = { changeSavedContent, loadMore: savedContent.loadMore, update: savedContent.update };

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { goalId, entityType } = readParams(navigation);
  // The arguments after the state must match those given to update and loadMore below. Otherwise
  // the screen would load one list and draw another.
  return { currentGoal: selectCurrentGoal(state), saved: savedContent.select(state, goalId, entityType, '') };
}

/** The saved sessions, tests or questions of a goal. */
class SavedItemsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly #params = readParams(this.props.navigation);
  /**
   * Class fields are set in the order they are written, so this one has to stay below #params,
   * which it reads.
   */
  readonly #title = titleOf(this.#params.entityType);

  /**
   * A getter rather than a field, because currentGoal comes from the store and can change after
   * the screen was created.
   */
  get #goal() {
    return namedGoal(this.#params.goalId, this.props.currentGoal);
  }

  protected override onScreenMount() {
    const { goalId, entityType } = this.#params;
    saveContentAnalytics.sendSaveFolderViewed(this.#goal, this.#title);
    this.loadAndKeepCurrent(() => this.props.update(goalId, entityType, ''));
    this.addSubscriptions(...onSavedContentChange(() => this.updatePage()));
  }

  readonly #loadMore = () => this.props.loadMore(this.#params.goalId, this.#params.entityType, '');

  readonly #remove = async (item: SavedItem) => {
    const { entityType } = this.#params;
    // Questions and plan items keep their wording in different places: a question's is picked from
    // its content by language, a plan item's is its title.
    const title = item instanceof QuizQuestion ? textIn(item.content) : item.title;
    // The `false` asks for the item to be no longer saved. The same call serves questions and plan
    // items, since both have a uid and the screen knows the kind.
    const response = await this.props.changeSavedContent(
      { uid: item.uid, entityType, title },
      false,
      this.#goal,
    );
    // The toast waits for the response, so a removal that brings none isn't announced. With the
    // title "Tests" it reads "Removed from your saved tests".
    if (response) showToast(`Removed from your saved ${this.#title.toLowerCase()}`);
  };

  readonly #open = (item: ProgrammeItem) => {
    // Set before leaving, so that the list is updated when the learner comes back from the item.
    this.updateOnReturn();
    openPlanItem(this.props.navigation, item, this.#params.goalId);
  };

  /**
   * The button is drawn as saved in each row, because this list holds only saved items, and
   * pressing it therefore means removal. It sits beside the card and not in it, which keeps its
   * press apart from the one that opens the item. The educator is hidden when the author has no
   * name.
   */
  readonly #renderPlanItem = (item: ProgrammeItem) => (
    <KvView style={STYLES.row}>
      <KvView style={STYLES.card}>
        <LiveClassCard
          liveClass={item}
          showClassScheduleTime={false}
          showCourse={item.programme !== null}
          hideEducator={!item.author.name}
          onPress={this.#open}
        />
      </KvView>
      <SaveItemButton isSaved rank={item.rank} onPress={() => this.#remove(item)} />
    </KvView>
  );

  protected override renderScreen() {
    // The list gets renderEmpty from saved.loaded, so "No saved tests yet" can't flash up while
    // the first page is still on its way.
    const { saved, theme } = this.props;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <SavedItemList
          navigation={this.props.navigation}
          list={{
            seperator: true,
            paginate: saved,
            loadMore: this.#loadMore,
            renderEmpty: saved.loaded,
            emptyMsg: `No saved ${this.#title.toLowerCase()} yet`,
          }}
          hasQuestions={this.#params.entityType === ENTITY_TYPE_QUESTION}
          renderPlanItem={this.#renderPlanItem}
          onRemove={this.#remove}
        />
      </ScreenWrapper>
    );
  }
}

/**
 * The card takes the width that the save button leaves free.
 */
const STYLES = {
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: T.SPACING_TINY },
  card: { flex: 1 },
} as const;

export default connectScreen('SavedItems', mapState, actions, SavedItemsScreen);
