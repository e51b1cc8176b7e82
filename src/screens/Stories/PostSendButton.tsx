/*
 * Publishes the draft that the editor on the same route is writing. Both sides find it by the same
 * draft id, so the button needs no text handed to it and also sees when sending is under way.
 * After a successful publish it either moves the editor to the part still unpublished or discards
 * the draft and leaves.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import { discardDraft, selectDraft } from '@kovani/app/store/slices/drafts';
import { getUnpublished, postDraftId, publishPoll, publishPost } from '@kovani/app/store/slices/educatorFeed';
import { LEGACY_COLORS } from '@kovani/app/theme/tokens';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readPath, readText } from '@kovani/platform/read';
import { ActivityIndicator } from 'react-native';

interface Props {
  readonly channelId: string;
  readonly navigation: Navigation;
  /** Whether the composed poll is complete. */
  readonly checkValidPost?: () => boolean;
  readonly content?: 'post' | 'poll';
  /** For a light header. */
  readonly black?: boolean;
}

/** Publishes the editor's post or poll. The editor then closes, or stays open for the other if that is written, too. */
export function PostSendButton({ channelId, navigation, checkValidPost, content = 'post', black }: Props) {
  const dispatch = useRootDispatch();
  const { editPost, story } = navigation.state.params;
  // Has to follow the same rule as the editor's mapState, or the two would work on different
  // drafts. An undefined uid means a new post.
  const editedUid = editPost ? readText(readPath(story, 'uid')) : undefined;
  const draftId = postDraftId(channelId, editedUid);
  const { isSending } = useRootSelector((state) => selectDraft(state, draftId));
  const { colors } = useKvTheme();
  const color = black ? colors.black : colors.whitePure;

  async function send() {
    const isPoll = content === 'poll';
    // A poll also stays unsent when no check was passed in, since undefined counts as a refusal.
    if (isPoll && !checkValidPost?.()) return;
    // After a failure the draft and the editor stay as they are, ready for another press.
    if (!(await dispatch(isPoll ? publishPoll(channelId) : publishPost(channelId, editedUid)))) return;
    // If a post went out while a poll is written too, this yields 'poll', and the param switches
    // the editor's tab.
    const unpublished = dispatch(getUnpublished(draftId));
    if (unpublished) {
      navigation.setParams({ content: unpublished });
      return;
    }
    // Comes only once nothing is left to publish, because the draft holds both the post and the
    // poll.
    dispatch(discardDraft(draftId));
    navigationHelper.handleBackListeners({ navigation });
  }

  return (
    <KvTouchable
      accessibilityLabel="Publish"
      accessibilityState={{ busy: isSending }}
      activeOpacity={LEGACY_COLORS.OPACITY}
      onPress={send}
      style={TOUCH_AREA}
    >
      {isSending ? <ActivityIndicator color={color} /> : <Icon kvIcon name="send" color={color} />}
    </KvTouchable>
  );
}

const TOUCH_AREA = {
  minHeight: T.SPACING_XXLARGE,
  paddingHorizontal: T.SPACING_SMALL,
  justifyContent: 'center',
} as const;
