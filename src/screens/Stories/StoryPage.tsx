import { StoryCard } from '@kovani/app/components/stories/StoryCard';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import type FeedStory from '@kovani/app/models/feed/FeedStory';
import type { StoryComment } from '@kovani/app/models/feed/StoryComment';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { addComment, openedStory, storyComments } from '@kovani/app/store/slices/stories';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvKeyboardAvoidingView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag, readNumber, readText } from '@kovani/platform/read';
import { createRef } from 'react';
import { CommentInput } from './CommentInput';
import { CommentRow } from './CommentRow';

/** The report type code for a comment below a post. */
const COMMENT = '12';

const readParams = paramsReader({
  storyId: required(readText),
  storyIndex: readNumber,
  focusInput: readFlag,
  hideEditOptions: readFlag,
});

const actions = {
  addComment,
  createStoryActions,
  fetchStory: openedStory.refresh,
  fetchComments: storyComments.refresh,
  loadMore: storyComments.loadMore,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { storyId } = readParams(navigation);
  return {
    user: selectUser(state),
    story: openedStory.select(state, storyId).results[0],
    comments: storyComments.select(state, storyId),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** A story with its comments, newest first. */
class StoryPage extends BaseScreen<Props> {
  /** Going offline must not discard an unsent comment. */
  protected override readonly offlineView = false;

  protected override readonly loginSource = 'Story Page';

  readonly #params = readParams(this.props.navigation);
  readonly #list = createRef<PaginatedList<StoryComment>>();
  readonly #checkSignedIn = () => this.checkSignedIn();
  readonly #storyActions = this.props.createStoryActions({
    navigation: this.props.navigation,
    source: 'Comment Screen',
    checkSignedIn: this.#checkSignedIn,
    indexOf: () => this.#params.storyIndex,
  });

  protected override onScreenMount() {
    this.#load();
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    const isDeleted = previous.story && !this.props.story;
    if (isDeleted) this.goBack();
  }

  #fetch() {
    this.props.fetchComments(this.#params.storyId);
    return this.props.fetchStory(this.#params.storyId);
  }

  readonly #load = () => this.load(this.#fetch());
  readonly #refresh = () => this.refresh(this.#fetch());
  readonly #loadMore = () => this.props.loadMore(this.#params.storyId);

  readonly #send = async (text: string) => {
    const response = await this.props.addComment({ storyId: this.#params.storyId, text });
    if (response) this.#list.current?.scrollToTop();
    return response !== undefined;
  };

  #report({ uid }: StoryComment) {
    if (this.checkSignedIn()) navigationHelper.gotoReportScreen(this.props.navigation, COMMENT, uid);
  }

  #renderStory(story: FeedStory) {
    return (
      <StoryCard
        story={story}
        actions={this.#storyActions}
        allowPostComment={false}
        {...(this.#params.hideEditOptions && { enableDelete: false })}
      />
    );
  }

  readonly #renderComment = (comment: StoryComment) => {
    const isOwn = comment.author.uid === this.props.user?.uid;
    return <CommentRow comment={comment} onReport={isOwn ? undefined : () => this.#report(comment)} />;
  };

  protected override renderScreen() {
    const { theme, story, comments } = this.props;
    if (!story) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <KvKeyboardAvoidingView
          behavior="padding"
          keyboardVerticalOffset={T.SPACING_XXLARGE}
          style={STYLES.fill}
        >
          <PaginatedList
            ref={this.#list}
            paginate={comments}
            rows={withoutRepeats(comments.results)}
            header
            renderHeader={() => this.#renderStory(story)}
            renderItem={this.#renderComment}
            loadMore={this.#loadMore}
            refreshing={this.status === 'refreshing'}
            onRefresh={this.#refresh}
            renderEmpty={comments.loaded}
            emptyMsg="No comments yet. Be the first to write one."
            contentContainerStyle={STYLES.list}
          />
          <CommentInput
            isFocusedAtFirst={this.#params.focusInput}
            checkSignedIn={this.#checkSignedIn}
            onSend={this.#send}
          />
        </KvKeyboardAvoidingView>
      </ScreenWrapper>
    );
  }
}

/** New comments shift the pages, so the next page can repeat the end of the previous one. */
const withoutRepeats = (comments: readonly StoryComment[]) => [
  ...new Map(comments.map((comment) => [comment.uid, comment])).values(),
];

const STYLES = { fill: { flex: 1 }, list: { paddingBottom: T.SPACING_SMALL } } as const;

export default connectScreen('StoryPage', mapState, actions, StoryPage);
