/*
 * Shows one menu row for each saved kind, with the number saved under one goal, and leads from a
 * row to the items of that kind. The goal's id comes from the route, and the counts come from the
 * store. Mounting reports the view, starts the load and subscribes to changes of saved content, so
 * the counts can follow what is removed on the screens above.
 */
import { saveContentAnalytics } from '@kovani/app/analytics/catalogues/saveContentAnalytics';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchSaveStats, onSavedContentChange, selectSavedCount } from '@kovani/app/store/slices/save';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvScrollView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readOptionalText, readText } from '@kovani/platform/read';
import { MenuItem } from './MenuItem';
import { namedGoal, SAVED_KINDS } from './savedKinds';

const readParams = paramsReader('SavedContent', { goalId: required(readText) });

const actions = { fetchSaveStats };

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  currentGoal: selectCurrentGoal(state),
  counts: selectSavedCount(state, readParams(navigation).goalId),
});

/** How much the learner has saved of a goal's plan, by kind. */
class SavedContentScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * Read once when the screen is created, so the load, the analytics and the links to the lists
   * share one goal id.
   */
  readonly #goalId = readParams(this.props.navigation).goalId;

  protected override onScreenMount() {
    saveContentAnalytics.sendSaveViewed(namedGoal(this.#goalId, this.props.currentGoal));
    this.loadAndKeepCurrent(this.#load);
    // The call gives several subscriptions, hence the spread.
    this.addSubscriptions(...onSavedContentChange(() => this.updatePage()));
  }

  /**
   * Both the first load and the retry button of the failure view run this, so a retry goes through
   * the same status handling.
   */
  readonly #load = () => this.load(() => this.props.fetchSaveStats(this.#goalId));

  protected override renderScreen() {
    const { navigation, counts } = this.props;
    // Counts already in the store win over the status. A reload that fails therefore leaves the
    // old rows standing, and the failure view appears only when there is nothing to show.
    if (!counts) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    return (
      <ScreenWrapper>
        <KvScrollView>
          {SAVED_KINDS.map(({ entityType, title, iconName }) => (
            <MenuItem
              key={entityType}
              showDivider
              title={title}
              detail={readOptionalText(counts[entityType])}
              iconName={iconName}
              onPress={() => openRoute(navigation, 'SavedItems', { entityType, goalId: this.#goalId })}
            />
          ))}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

export default connectScreen('SavedContent', mapState, actions, SavedContentScreen);
