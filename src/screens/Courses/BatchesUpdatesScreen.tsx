import type BatchModel from '@kovani/app/models/course/BatchModel';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchBatch } from '@kovani/app/store/slices/courseUpdates';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { readText } from '@kovani/platform/read';
import { UpdateList } from './UpdateList';
import { createUpdateActions } from './updateActions';

const readParams = paramsReader('BatchesUpdatesScreen', { uid: required(readText) });
const actions = { createUpdateActions, fetchBatch };
const mapState = (state: RootState) => ({ user: selectUser(state) });

interface State extends BaseScreenState {
  readonly batch?: BatchModel;
}

/** The educators' announcements to the learners of a batch. */
class BatchesUpdatesScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};

  readonly #updateActions = this.props.createUpdateActions({
    navigation: this.props.navigation,
    source: 'Batch Updates Page',
    checkSignedIn: () => this.checkSignedIn(),
    getContent: () => this.state.batch,
  });

  protected override onScreenMount() {
    this.#load();
  }

  readonly #load = () =>
    this.load(
      () => this.props.fetchBatch(readParams(this.props.navigation).uid),
      ({ data }) => this.setState({ batch: data }),
    );

  protected override renderScreen() {
    const { batch } = this.state;
    if (!batch) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    return (
      <UpdateList
        channelUid={batch.channel?.uid}
        actions={this.#updateActions}
        emptyMsg="Nothing new in this batch yet"
      />
    );
  }
}

export default connectScreen('BatchesUpdatesScreen', mapState, actions, BatchesUpdatesScreen);
