/*
 * Edits one post or poll whose text lives in the drafts slice, while the component itself keeps
 * only two display flags. The route params pick the channel, the edited story and the tab, and
 * mapState turns the first two into the draft id used by the reads and writes here. On mount the
 * screen opens that draft and hands its callbacks to the header through the route params. Later
 * changes of the draft come back as props, and componentDidUpdate then tells navigation whether
 * there is something to lose.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { discardDraft, openDraft, selectDraft, writeDraft } from '@kovani/app/store/slices/drafts';
import {
  hasPollText,
  isPollComplete,
  postDraftId,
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

const readParams = paramsReader('CreatePost', {
  channelId: readText,
  editPost: readFlag,
  story: (story) => ({
    uid: readText(readPath(story, 'uid')),
    message: readText(readPath(story, 'message')),
  }),
});
/**
 * The selected tab lives in the route's content param, which #choose writes. Whatever is not
 * 'poll' counts as the post tab.
 */
const readTab = screenParamsReader({ content: readText });
const actions = { openDraft, writeDraft, discardDraft, setChannelDetails };

/**
 * A story param counts only together with editPost. Without that flag the draft id is built from
 * the channel alone and the original text is '', so a new post is compared with an empty one.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const { channelId, editPost, story } = readParams(navigation);
  const draftId = postDraftId(channelId, editPost ? story.uid : undefined);
  return {
    user: selectUser(state),
    isPoll: readTab(navigation).content === 'poll',
    isEdit: editPost,
    /** The published text. */
    original: editPost ? story.message : '',
    draftId,
    draft: selectDraft(state, draftId),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends BaseScreenState {
  readonly isAskingToDiscard?: boolean;
  /**
   * Stays true while the educator types. The render therefore combines it with a fresh
   * isPollComplete, which hides the message as soon as the poll is complete and shows it again if
   * it stops being so.
   */
  readonly isPollRefused?: boolean;
}

/** The editor of a post or a poll. Its header publishes it. */
class CreatePost extends BaseScreen<Props, State> {
  override state: State = {};
  /**
   * Going offline must not take the text field away in the middle of writing.
   */
  protected override readonly offlineView = false;

  protected override onScreenMount() {
    const { navigation, user, isEdit, draftId, original, openDraft, setChannelDetails } = this.props;
    const { channelId } = readParams(navigation);
    const channel = user?.channels.find(({ uid }) => uid === channelId);
    if (channel) setChannelDetails(channelId, channel);
    navigation.setParams({
      title: isEdit ? 'Edit Post' : 'Create Post',
      goBackModal: this._goBack,
      checkValidPost: this.#checkPoll,
    });
    // componentDidUpdate reacts only to a new draft object, so this call gives navigation its
    // first busy value even if opening leaves the draft as it was.
    this.whenResolved(openDraft(draftId, original), this.#updateBusy);
  }

  override componentDidUpdate(previous: Props) {
    // Compared by reference, so re-renders for other reasons do not report to navigation again.
    if (this.props.draft !== previous.draft) this.#updateBusy();
  }

  /**
   * An untouched draft is dropped with the screen. A changed one is left in the store when the
   * screen goes away without the discard dialog.
   */
  protected override onScreenUnmount() {
    if (!this.#hasChanges) this.props.discardDraft(this.props.draftId);
  }

  readonly #updateBusy = () => this.props.navigation.setBusy(this.#hasChanges);

  /**
   * The text is trimmed before comparing: ' \n ' in a new post becomes '', equals the original and
   * is no change. A chosen publish time alone does not count either, only text in the post or the
   * poll.
   */
  get #hasChanges(): boolean {
    const { draft, original } = this.props;
    return draft.text.trim() !== original || hasPollText(draft.questions);
  }

  /**
   * Leaves at once only if nothing would be lost. Otherwise it just opens the dialog, and #discard
   * does the leaving.
   */
  protected override goBack() {
    // Publishing closes the editor when it succeeds, and needs the text if it fails.
    if (this.props.draft.isSending) return;
    if (this.#hasChanges) this.setState({ isAskingToDiscard: true });
    else super.goBack();
  }

  readonly #write = (text: string) => this.props.writeDraft(this.props.draftId, { text });

  /**
   * Index 1 is the poll, following the order of the labels given to Tabs. The tab cannot change
   * while the draft is being sent.
   */
  readonly #choose = (tab: number) => {
    if (!this.props.draft.isSending)
      this.props.navigation.setParams({ content: tab === 1 ? 'poll' : 'post' });
  };

  /**
   * The header receives this function once, at mount, but it reads the props when called and so
   * checks the current questions. Besides answering, it sets the flag that makes PollEditor
   * explain a refusal.
   */
  readonly #checkPoll = () => {
    const isPollRefused = !isPollComplete(this.props.draft.questions);
    this.setState({ isPollRefused });
    return !isPollRefused;
  };

  /**
   * Calls the inherited goBack and not this class's own, which would find the changes again and
   * reopen the dialog.
   */
  readonly #discard = () => {
    this.setState({ isAskingToDiscard: false });
    this.props.discardDraft(this.props.draftId);
    super.goBack();
  };

  readonly #seeScheduledPosts = () => navigationHelper.gotoScheduledPosts(this.props.navigation);

  protected override renderScreen() {
    const { theme, isPoll, isEdit, draftId, draft } = this.props;
    // One lock for the text, the poll and the publish time, so that what is being sent cannot
    // change underneath.
    const isEditable = !draft.isSending;
    // An edit gets neither tabs nor a publish time, so #choose is out of reach and the post keeps
    // its kind.
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        {!isEdit && (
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
              draftId={draftId}
              editable={isEditable}
              isIncomplete={this.state.isPollRefused === true && !isPollComplete(draft.questions)}
            />
          ) : (
            <ThemedTextInput
              multiline
              focusable
              accessibilityLabel="Your post"
              placeholder="Share something with your learners"
              editable={isEditable}
              value={draft.text}
              onChangeText={this.#write}
              style={STYLES.field}
            />
          )}
          {!isEdit && (
            <PublishTime
              draftId={draftId}
              enabled={isEditable}
              onScheduledPostsPress={this.#seeScheduledPosts}
            />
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
