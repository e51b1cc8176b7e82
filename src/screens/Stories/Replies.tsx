/*
 * Shows one comment above its replies and lets the learner add another, leaving the layout to
 * Discussion. The comment itself comes from the route, while the replies live in the store under
 * the comment's id. Replies that came along with the route fill the list first, and a refresh
 * follows in any case. A new reply is sent through the drafts slice, under a draft id made from
 * the comment's id.
 */
import StoryComment from '@kovani/app/models/feed/StoryComment';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { sendDraft } from '@kovani/app/store/slices/drafts';
import { addReply, commentReplies } from '@kovani/app/store/slices/stories';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag, readText } from '@kovani/platform/read';
import { CommentRow } from './CommentRow';
import { Discussion } from './Discussion';

/**
 * The comment may arrive as a model instance, which is kept, or as plain data, from which an
 * instance is built.
 */
const readParams = paramsReader('Replies', {
  commentId: required(readText),
  comment: required((comment) => (comment instanceof StoryComment ? comment : new StoryComment(comment))),
  focusInput: readFlag,
  /** Shown until the list is loaded. */
  replies: (replies) => (Array.isArray(replies) ? replies : undefined),
});

const actions = {
  sendDraft,
  receiveReplies: commentReplies.receive,
  refreshReplies: commentReplies.refresh,
  loadMore: commentReplies.loadMore,
};

/**
 * Reads the params itself because it runs outside the screen instance and has no access to
 * #params.
 */
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  user: selectUser(state),
  replies: commentReplies.select(state, readParams(navigation).commentId),
});

/** A comment with its replies. */
class Replies extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /** Going offline must not close the field for a reply. */
  protected override readonly offlineView = false;

  protected override readonly loginSource = 'Story Page';

  /**
   * Must stay above #draftId, since fields are initialised in order and that one reads it.
   */
  readonly #params = readParams(this.props.navigation);
  /**
   * Contains the comment's id, so unsent replies to different comments do not mix: comment 42
   * gives 'reply to 42'.
   */
  readonly #draftId = `reply to ${this.#params.commentId}`;
  readonly #checkSignedIn = () => this.checkSignedIn();

  /**
   * The given replies have to be received before the refresh starts, or they could overwrite newer
   * ones. An empty array is received too, and only a param that is no array is skipped.
   */
  protected override onScreenMount() {
    const { commentId, replies } = this.#params;
    if (replies) this.props.receiveReplies(replies, commentId);
    this.load(() => this.props.refreshReplies(commentId));
  }

  readonly #refresh = () => this.refresh(() => this.props.refreshReplies(this.#params.commentId));
  readonly #loadMore = () => this.props.loadMore(this.#params.commentId);

  /**
   * sendDraft resolving to undefined counts as not posted. Discussion gets false in that case and
   * does not scroll.
   */
  readonly #send = async (text: string) => {
    const reply = { commentId: this.#params.commentId, text, author: this.props.user?.uid };
    return (await this.props.sendDraft(this.#draftId, addReply(reply))) !== undefined;
  };

  /**
   * This row gets neither a report nor a reply action, unlike those that Discussion can give its
   * list.
   */
  readonly #renderComment = () => (
    <KvView style={STYLES.comment}>
      <CommentRow comment={this.#params.comment} />
      <Divider style={STYLES.divider} />
    </KvView>
  );

  /**
   * No onReply is passed, so a reply cannot be replied to in turn.
   */
  protected override renderScreen() {
    return (
      <Discussion
        navigation={this.props.navigation}
        comments={this.props.replies}
        renderHeader={this.#renderComment}
        emptyMsg="No replies yet"
        draftId={this.#draftId}
        inputLabel="Add a reply"
        isInputFocused={this.#params.focusInput}
        loadMore={this.#loadMore}
        refreshing={this.status === 'refreshing'}
        onRefresh={this.#refresh}
        checkSignedIn={this.#checkSignedIn}
        onSend={this.#send}
      />
    );
  }
}

const STYLES = {
  comment: { marginBottom: T.SPACING_TINY },
  divider: { marginTop: T.SPACING_SMALL },
} as const;

export default connectScreen('Replies', mapState, actions, Replies);
