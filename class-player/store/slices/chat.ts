import { byName } from '@kovani/class-player/utils/byName';
import { readRecords } from '@kovani/platform/read';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';
import { type ChatMessageRecord, ChatMessageTypes, ChatMessageUtil } from '../models/chatMessage';
import { type ActiveGroup, type Emoji, EmojiGroupUtil, GROUP_ARR, readEmoji } from '../models/emoji';

export const ChatActionTypes = byName(
  'SET_EMOJIS',
  'APPEND_CHAT_MESSAGE',
  'ADD_CHAT_MESSAGES',
  'DROP_UNSENT_MESSAGE',
  'UPDATE_ACTIVE_GROUP',
  'RESET_ACTIVE_GROUP',
  'RESYNC_CHAT',
  'REMOVE_MESSAGES_OF_USER',
  'SET_MESSAGE_SUGGESTIONS',
  'SET_IS_CHAT_FEATURE_FLAG_ENABLED',
  'SET_IS_EMOJI_VIEW_ACTIVE',
  'SET_SHOW_MESSAGE_SUGGESTIONS',
  'SET_IS_EMOJIS_ACTIVE_VIEW_VISIBLE',
  'SET_IS_MESSAGES_SEND_LIMIT_EXCEEDED',
  'SET_PAGINATED_CHAT_FETCHED',
  'UPDATE_CHAT',
);

interface ChatSettings {
  readonly hasAcceptedGuidelines: boolean;
  readonly chatDisabledByEducator: boolean;
  readonly areEmojisDisabled: boolean;
  readonly pinnedMessage: ChatMessageRecord | undefined;
  /** Since the last connect, the room of a live class has sent its history, or that it has none. */
  readonly isHistoryKnown: boolean;
  readonly messageBeingReported: ChatMessageRecord | null;
  /** The message being written. */
  readonly draftText: string;

  // A recording
  /** Only messages up to this server time show; undefined where the chat doesn't follow the video. */
  readonly syncedUntil: number | undefined;
  readonly showLoadMore: boolean;
  readonly isLoadingMore: boolean;
}

interface ChatState extends ChatSettings {
  /** Oldest first. */
  readonly messages: readonly ChatMessageRecord[];
  readonly unsentMessages: readonly ChatMessageRecord[];
  /** How many of the learner's texts the room has confirmed. */
  readonly sentCount: number;
  readonly emojis: readonly Emoji[];
  readonly activeGroups: readonly ActiveGroup[];
  readonly messageSuggestions: readonly string[];
  readonly isChatFeatureFlagEnabled: boolean;
  /** The emoji picker is open. */
  readonly isEmojiViewActive: boolean;
  readonly showMessageSuggestions: boolean;
  /** The running emoji counts show. */
  readonly isEmojisActiveViewVisible: boolean;
  readonly isMessagesSendLimitExceeded: boolean;
  /** When a learner who exceeded the limit may write again. */
  readonly blockedUntil: number;
  readonly isPaginatedChatDataFetched: boolean;
}

export const chatInitialState: ChatState = {
  messages: [],
  unsentMessages: [],
  sentCount: 0,
  emojis: GROUP_ARR,
  activeGroups: EmojiGroupUtil.getDefaultActiveGroupList(GROUP_ARR),
  messageSuggestions: [],
  isChatFeatureFlagEnabled: true,
  hasAcceptedGuidelines: false,
  chatDisabledByEducator: false,
  areEmojisDisabled: false,
  pinnedMessage: undefined,
  isHistoryKnown: false,
  messageBeingReported: null,
  draftText: '',
  isEmojiViewActive: false,
  showMessageSuggestions: false,
  isEmojisActiveViewVisible: false,
  isMessagesSendLimitExceeded: false,
  isPaginatedChatDataFetched: false,
  blockedUntil: 0,
  syncedUntil: undefined,
  showLoadMore: false,
  isLoadingMore: false,
};

/** Takes the server's list; without any, the default emojis apply. */
export function setEmojis(list: unknown) {
  const emojis = readRecords(list).map(readEmoji);
  return { type: ChatActionTypes.SET_EMOJIS, emojis: emojis.length > 0 ? emojis : GROUP_ARR };
}
/** Shows the learner's own text until the room's copy of it arrives. */
export const appendChatMessage = (message: ChatMessageRecord) => ({
  type: ChatActionTypes.APPEND_CHAT_MESSAGE,
  message,
});
export const dropUnsentMessage = (id: string) => ({ type: ChatActionTypes.DROP_UNSENT_MESSAGE, id });
/** `isAnnounced`: the room has just taken the messages, as opposed to a page of its history. */
export const addChatMessages = (
  messages: readonly ChatMessageRecord[],
  { canAddSystemMessage = false, isAnnounced = false } = {},
) => ({
  type: ChatActionTypes.ADD_CHAT_MESSAGES,
  messages,
  canAddSystemMessage,
  isAnnounced,
});
export const updateActiveGroup = (emoji: Emoji, shouldHighlight: boolean) => ({
  type: ChatActionTypes.UPDATE_ACTIVE_GROUP,
  emoji,
  shouldHighlight,
});
export const resetActiveGroup = () => ({ type: ChatActionTypes.RESET_ACTIVE_GROUP });
export const resyncChat = () => ({ type: ChatActionTypes.RESYNC_CHAT });
export const removeMessagesOfUser = (userId: string) => ({
  type: ChatActionTypes.REMOVE_MESSAGES_OF_USER,
  userId,
});
export const setMessageSuggestions = (messageSuggestions: readonly string[]) => ({
  type: ChatActionTypes.SET_MESSAGE_SUGGESTIONS,
  messageSuggestions,
});
export const setIsChatFeatureFlagEnabled = (isChatFeatureFlagEnabled: boolean) => ({
  type: ChatActionTypes.SET_IS_CHAT_FEATURE_FLAG_ENABLED,
  isChatFeatureFlagEnabled,
});
export const setIsEmojiViewActive = (isEmojiViewActive: boolean) => ({
  type: ChatActionTypes.SET_IS_EMOJI_VIEW_ACTIVE,
  isEmojiViewActive,
});
export const setShowMessageSuggestions = (showMessageSuggestions: boolean) => ({
  type: ChatActionTypes.SET_SHOW_MESSAGE_SUGGESTIONS,
  showMessageSuggestions,
});
export const setIsEmojisActiveViewVisible = (isEmojisActiveViewVisible: boolean) => ({
  type: ChatActionTypes.SET_IS_EMOJIS_ACTIVE_VIEW_VISIBLE,
  isEmojisActiveViewVisible,
});
export const setIsMessagesSendLimitExceeded = (isMessagesSendLimitExceeded: boolean, blockedUntil = 0) => ({
  type: ChatActionTypes.SET_IS_MESSAGES_SEND_LIMIT_EXCEEDED,
  isMessagesSendLimitExceeded,
  blockedUntil,
});
export const setIsPaginatedChatFetched = () => ({
  type: ChatActionTypes.SET_PAGINATED_CHAT_FETCHED,
  isPaginatedChatDataFetched: true,
});
export const updateChat = (changes: Partial<ChatSettings>) => ({
  type: ChatActionTypes.UPDATE_CHAT,
  changes,
});

type ChatAction =
  | CommonAction
  | ReturnType<
      | typeof setEmojis
      | typeof appendChatMessage
      | typeof dropUnsentMessage
      | typeof addChatMessages
      | typeof updateActiveGroup
      | typeof resetActiveGroup
      | typeof resyncChat
      | typeof removeMessagesOfUser
      | typeof setMessageSuggestions
      | typeof setIsChatFeatureFlagEnabled
      | typeof setIsEmojiViewActive
      | typeof setShowMessageSuggestions
      | typeof setIsEmojisActiveViewVisible
      | typeof setIsMessagesSendLimitExceeded
      | typeof setIsPaginatedChatFetched
      | typeof updateChat
    >;

/**
 * Each new text of the learner's confirms one unsent copy. An announced one confirms the oldest even if the room
 * changed its wording. An unsent text has the time of the message before it.
 */
function withoutConfirmed(
  { unsentMessages, messages }: ChatState,
  batch: readonly ChatMessageRecord[],
  isAnnounced: boolean,
) {
  if (unsentMessages.length === 0) return unsentMessages;
  let unsent = unsentMessages;
  for (const { type, sender, text, timetoken } of ChatMessageUtil.newMessages(batch, messages)) {
    if (!sender.isSelf || type !== ChatMessageTypes.TEXT) continue;
    const copy = unsent.find((own) => own.text === text && own.timetoken < timetoken);
    const confirmed = copy ?? (isAnnounced ? unsent[0] : undefined);
    if (confirmed) unsent = unsent.filter((own) => own !== confirmed);
  }
  return unsent;
}

export function chatReducer(state: ChatState = chatInitialState, action: ChatAction): ChatState {
  switch (action.type) {
    case ChatActionTypes.SET_EMOJIS: {
      const emojis = EmojiGroupUtil.rearrangeEmojis(action.emojis);
      return { ...state, emojis, activeGroups: EmojiGroupUtil.getDefaultActiveGroupList(emojis) };
    }
    case ChatActionTypes.APPEND_CHAT_MESSAGE:
      return { ...state, unsentMessages: [...state.unsentMessages, action.message] };
    case ChatActionTypes.DROP_UNSENT_MESSAGE:
      return { ...state, unsentMessages: state.unsentMessages.filter(({ id }) => id !== action.id) };
    case ChatActionTypes.ADD_CHAT_MESSAGES: {
      const unsentMessages = withoutConfirmed(state, action.messages, action.isAnnounced);
      return withFields(state, {
        messages: ChatMessageUtil.addChatMessages(
          action.messages,
          state.messages,
          action.canAddSystemMessage,
        ),
        unsentMessages,
        sentCount: state.sentCount + state.unsentMessages.length - unsentMessages.length,
      });
    }
    case ChatActionTypes.UPDATE_ACTIVE_GROUP:
      return withFields(state, {
        activeGroups: EmojiGroupUtil.updateActiveGroup(
          action.emoji,
          action.shouldHighlight,
          state.activeGroups,
        ),
      });
    case ChatActionTypes.RESET_ACTIVE_GROUP:
      return { ...state, activeGroups: EmojiGroupUtil.getDefaultActiveGroupList(state.emojis) };
    case ChatActionTypes.RESYNC_CHAT:
      return withFields(state, { messages: chatInitialState.messages });
    case ChatActionTypes.REMOVE_MESSAGES_OF_USER:
      return { ...state, messages: ChatMessageUtil.removeMessagesOfUser(state.messages, action.userId) };
    case ChatActionTypes.SET_MESSAGE_SUGGESTIONS:
    case ChatActionTypes.SET_IS_EMOJI_VIEW_ACTIVE:
    case ChatActionTypes.SET_SHOW_MESSAGE_SUGGESTIONS:
    case ChatActionTypes.SET_IS_EMOJIS_ACTIVE_VIEW_VISIBLE:
    case ChatActionTypes.SET_IS_MESSAGES_SEND_LIMIT_EXCEEDED:
    case ChatActionTypes.SET_PAGINATED_CHAT_FETCHED:
    case ChatActionTypes.SET_IS_CHAT_FEATURE_FLAG_ENABLED: {
      const { type: _, ...field } = action;
      return withFields(state, field);
    }
    case ChatActionTypes.UPDATE_CHAT:
      return withFields(state, action.changes);
    case CommonActionTypes.RESET_STORE:
      return chatInitialState;
    default:
      return state;
  }
}
