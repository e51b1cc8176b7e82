import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  closeEditor,
  editPost,
  hasPollText,
  isPollComplete,
  openEditor,
  setChannelDetails,
} from '@kovani/app/store/slices/educatorFeed';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import {
  KvKeyboardAvoidingView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag, readPath, readText } from '@kovani/platform/read';
import { PollEditor } from './PollEditor';
import { PublishTime } from './PublishTime';
import { forgetPost, loadPost, savePost } from './storedPost';

const readParams = paramsReader('CreatePost', {
  channelId: readText,
  content: readText,
  editPost: readFlag,
  story: (story) => ({
    uid: readText(readPath(story, 'uid')),
    message: readText(readPath(story, 'message')),
  }),
});
const actions = { openEditor, closeEditor, editPost, setChannelDetails };
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  isPoll: readParams(navigation).content === 'poll',
  post: state.educatorFeed.post,
  questions: state.educatorFeed.questions,
  scheduleTime: state.educatorFeed.scheduleTime,
  posting: state.educatorFeed.posting,
});

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly isAskingToDiscard?: boolean;
  readonly isPollRefused?: boolean;
}

/** The editor of a post or a poll. Its header publishes it. */
class CreatePost extends BaseScreen<Props, State> {
  override state: State = {};
  protected override readonly offlineView = false;

  readonly #isEdit = readParams(this.props.navigation).editPost;
  readonly #original = this.#isEdit ? readParams(this.props.navigation).story.message : '';
  readonly #storyUid = this.#isEdit ? readParams(this.props.navigation).story.uid : undefined;

  protected override onScreenMount() {
    const { navigation, user, openEditor, setChannelDetails } = this.props;
    const { channelId } = readParams(navigation);
    const channel = user?.channels.find(({ uid }) => uid === channelId);
    if (channel) setChannelDetails(channelId, channel);
    openEditor(this.#original);
    navigation.setParams({
      title: this.#isEdit ? 'Edit Post' : 'Create Post',
      goBackModal: this._goBack,
      checkValidPost: this.#checkPoll,
    });
    this.whenResolved(loadPost(this.#storyUid), (stored) => {
      if (stored && !this.#hasChanges) this.props.editPost(stored);
    });
  }

  override componentDidUpdate(previous: Props) {
    const { navigation, post, questions, scheduleTime } = this.props;
    const isChanged =
      post !== previous.post || questions !== previous.questions || scheduleTime !== previous.scheduleTime;
    // While another editor is open above this one, the store has that one's text.
    if (!isChanged || !navigation.isFocused()) return;
    navigation.setBusy(this.#hasChanges);
    if (this.#hasChanges) savePost(this.#storyUid, { post, questions, scheduleTime });
    else forgetPost(this.#storyUid);
  }

  protected override onScreenUnmount() {
    this.props.closeEditor();
  }

  get #hasChanges(): boolean {
    const { post, questions } = this.props;
    return post.trim() !== this.#original || hasPollText(questions);
  }

  protected override goBack() {
    // Publishing closes the editor when it succeeds, and needs the text if it fails.
    if (this.props.posting) return;
    if (this.#hasChanges) this.setState({ isAskingToDiscard: true });
    else super.goBack();
  }

  readonly #write = (post: string) => this.props.editPost({ post });

  readonly #choose = (tab: number) => {
    if (!this.props.posting) this.props.navigation.setParams({ content: tab === 1 ? 'poll' : 'post' });
  };

  readonly #checkPoll = () => {
    const isPollRefused = !isPollComplete(this.props.questions);
    this.setState({ isPollRefused });
    return !isPollRefused;
  };

  readonly #discard = () => {
    this.setState({ isAskingToDiscard: false });
    forgetPost(this.#storyUid);
    super.goBack();
  };

  readonly #seeScheduledPosts = () => navigationHelper.gotoScheduledPosts(this.props.navigation);

  protected override renderScreen() {
    const { theme, isPoll, post, questions, posting } = this.props;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        {!this.#isEdit && (
          <Tabs
            tabs={['Post', 'Poll']}
            active={isPoll ? 1 : 0}
            onPress={this.#choose}
            showTabsContent={false}
          />
        )}
        <KvKeyboardAvoidingView>
          {isPoll ? (
            <PollEditor
              editable={!posting}
              isIncomplete={this.state.isPollRefused === true && !isPollComplete(questions)}
            />
          ) : (
            <ThemedTextInput
              multiline
              focusable
              accessibilityLabel="Your post"
              placeholder="Share something with your learners"
              editable={!posting}
              value={post}
              onChangeText={this.#write}
              style={STYLES.field}
            />
          )}
          {!this.#isEdit && (
            <PublishTime enabled={!posting} onScheduledPostsPress={this.#seeScheduledPosts} />
          )}
        </KvKeyboardAvoidingView>
        {this.state.isAskingToDiscard && (
          <ConfirmModal
            headerMessage="Discard this post?"
            message="What you wrote will be lost."
            buttonText="Discard"
            cancelText="Keep writing"
            actionConfirmation={this.#discard}
            setModalVisible={() => this.setState({ isAskingToDiscard: false })}
          />
        )}
      </ScreenWrapper>
    );
  }
}

const STYLES = {
  field: {
    flex: 1,
    outlineWidth: 0,
    outlineStyle: 'solid',
    padding: T.SPACING_SMALL,
    paddingLeft: T.SPACING_SMALL,
    fontSize: T.TITLE_SIZE,
    lineHeight: T.TITLE_LINE_HEIGHT,
  },
} as const;

export default connectScreen('CreatePost', mapState, actions, CreatePost);
