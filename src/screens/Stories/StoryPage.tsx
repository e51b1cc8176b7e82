/*
 * Shows one story above its comments and lets the reader write, send and reply. The `storyId` of
 * the route drives everything: `mapState` selects the story and the comments by it, and the class
 * fetches, pages and sends with it. Fetched data comes back through the store as new props, while
 * `status` from the base screen tells loading, failure and refreshing apart. Mounting, retrying
 * and pulling to refresh share one fetch.
 */
import { StoryCard } from '@kovani/app/components/stories/StoryCard';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import type StoryComment from '@kovani/app/models/feed/StoryComment';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { sendDraft } from '@kovani/app/store/slices/drafts';
import { addComment, openedStory, storyComments } from '@kovani/app/store/slices/stories';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { readFlag, readNumber, readText } from '@kovani/platform/read';
import { Discussion } from './Discussion';

/**
 * One reader serves both route names, since both open this page. Only `storyId` is wrapped in
 * `required`.
 */
const readParams = paramsReader(['StoryComments', 'UpdatesStoryComments'], {
  storyId: required(readText),
  storyIndex: readNumber,
  // Passed through unread, because it is merely handed on to `gotoStoryComment`.
  channel: (channel) => channel,
  focusInput: readFlag,
  hideEditOptions: readFlag,
});

const actions = {
  sendDraft,
  createStoryActions,
  fetchStory: openedStory.refresh,
  fetchComments: storyComments.refresh,
  loadMore: storyComments.loadMore,
};

/**
 * `results[0]` is undefined before the story has arrived and again after it is deleted.
 * `renderScreen` and `componentDidUpdate` both depend on that.
 */
function mapState(state: RootState, { navigation }: ScreenProps) {
  const { storyId } = readParams(navigation);
  return {
    user: selectUser(state),
    story: openedStory.select(state, storyId).results[0],
    comments: storyComments.select(state, storyId),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** A story with its comments. */
class StoryPage extends BaseScreen<Props> {
  /** Going offline must not close the field for a comment. */
  protected override readonly offlineView = false;

  protected override readonly loginSource = 'Story Page';

  /**
   * Class fields are initialised from top to bottom, so the params must stay above the draft id,
   * and `#checkSignedIn` above the actions that take it.
   */
  readonly #params = readParams(this.props.navigation);
  readonly #draftId = `comment on ${this.#params.storyId}`;
  readonly #checkSignedIn = () => this.checkSignedIn();
  readonly #storyActions = this.props.createStoryActions({
    navigation: this.props.navigation,
    source: 'Comment Screen',
    checkSignedIn: this.#checkSignedIn,
    // The place comes from the route, as this page holds a single story and has no list to search.
    indexOf: () => this.#params.storyIndex,
  });

  protected override onScreenMount() {
    this.#load();
  }

  /**
   * Closes the page when a story that was there disappears. A story that has not loaded yet has no
   * previous value, so the first renders don't close anything.
   */
  override componentDidUpdate(previous: Readonly<Props>) {
    const isDeleted = previous.story && !this.props.story;
    if (isDeleted) this.goBack();
  }

  /**
   * Only the promise of the story is returned, so `load` and `refresh` are not given that of the
   * comments. A failed comment request therefore leaves the story on the page.
   */
  #fetch() {
    this.props.fetchComments(this.#params.storyId);
    return this.props.fetchStory(this.#params.storyId);
  }

  readonly #load = () => this.load(() => this.#fetch());
  readonly #refresh = () => this.refresh(() => this.#fetch());
  readonly #loadMore = () => this.props.loadMore(this.#params.storyId);

  /**
   * Resolves to false when `sendDraft` gives undefined and to true for any other result. The draft
   * id contains the story's id, which keeps unfinished comments on two stories apart.
   */
  readonly #send = async (text: string) => {
    const comment = { storyId: this.#params.storyId, text, author: this.props.user?.uid };
    return (await this.props.sendDraft(this.#draftId, addComment(comment))) !== undefined;
  };

  readonly #openReplies = (comment: StoryComment, focusInput: boolean) =>
    navigationHelper.gotoStoryComment(this.props.navigation, this.#params.channel, comment, focusInput);

  protected override renderScreen() {
    const { story, comments } = this.props;
    // The story is checked before the status, so one that is already loaded stays visible even if
    // a later refresh fails.
    if (!story) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    return (
      <Discussion
        navigation={this.props.navigation}
        comments={comments}
        renderHeader={() => (
          <StoryCard
            story={story}
            actions={this.#storyActions}
            allowPostComment={false}
            hideEditOptions={this.#params.hideEditOptions}
          />
        )}
        emptyMsg="No comments yet. Be the first to write one."
        draftId={this.#draftId}
        inputLabel="Add a comment"
        isInputFocused={this.#params.focusInput}
        loadMore={this.#loadMore}
        refreshing={this.status === 'refreshing'}
        onRefresh={this.#refresh}
        checkSignedIn={this.#checkSignedIn}
        onSend={this.#send}
        onReply={this.#openReplies}
      />
    );
  }
}

export default connectScreen('StoryPage', mapState, actions, StoryPage);
