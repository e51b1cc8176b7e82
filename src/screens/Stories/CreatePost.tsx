import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { editPost } from '@kovani/app/store/slices/educatorFeed';
import type { RootState } from '@kovani/app/store/store';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { ConfirmModal } from '@kovani/app/ui-components/overlays/ConfirmModal';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readFlag, readPath, readText } from '@kovani/platform/read';

const readParams = paramsReader({
  editPost: readFlag,
  story: (story) => readText(readPath(story, 'message')),
});
const actions = { editPost };
const mapState = ({ educatorFeed: { post, posting } }: RootState) => ({ post, posting });

interface State extends BaseScreenState {
  readonly isAskingToDiscard?: boolean;
}

/** The editor of a text post. Its header publishes it. */
class CreatePost extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  protected override readonly offlineView = false;

  readonly #params = readParams(this.props.navigation);
  readonly #original = this.#params.editPost ? this.#params.story : '';

  protected override onScreenMount() {
    this.#write(this.#original);
    this.handleBackKey();
    this.props.navigation.setParams({
      title: this.#params.editPost ? 'Edit Post' : 'Create Post',
      goBackModal: this._goBack,
    });
  }

  protected override goBack() {
    const { post, posting } = this.props;
    // Publishing closes the editor when it succeeds, and needs the text if it fails.
    if (posting) return;
    if (post.trim() === this.#original) super.goBack();
    else this.setState({ isAskingToDiscard: true });
  }

  readonly #write = (post: string) => this.props.editPost({ post });

  readonly #discard = () => {
    this.setState({ isAskingToDiscard: false });
    this.#write('');
    super.goBack();
  };

  protected override renderScreen() {
    const { theme, post, posting } = this.props;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <ThemedTextInput
          multiline
          focusable
          accessibilityLabel="Your post"
          placeholder="Share something with your learners"
          editable={!posting}
          value={post}
          onChangeText={this.#write}
          style={FIELD}
        />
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

const FIELD = {
  flex: 1,
  outlineWidth: 0,
  outlineStyle: 'solid',
  padding: T.SPACING_SMALL,
  paddingLeft: T.SPACING_SMALL,
  fontSize: T.TITLE_SIZE,
  lineHeight: T.TITLE_LINE_HEIGHT,
} as const;

export default connectScreen('CreatePost', mapState, actions, CreatePost);
