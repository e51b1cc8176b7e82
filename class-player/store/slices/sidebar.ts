/*
 * Remembers which sidebar view is open and how the chat room connection stands. The two are
 * written by separate actions, so a change of view leaves the connection fields alone and the
 * reverse. A store reset returns both to their start.
 */
import { byName } from '@kovani/class-player/utils/byName';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';

export const SidebarActionTypes = byName('SET_SIDEBAR_ACTIVE_VIEW', 'UPDATE_ROOM');

export const ViewOptions = byName(
  'NONE',
  'CHAT',
  'RAISE_HAND',
  'LEARNER_NOTES',
  'DOUBTS',
  'SLIDES',
  'HANDOUTS',
);

export type ViewOption = keyof typeof ViewOptions;

/** How the class is connected to its chat room. */
interface RoomState {
  /** The socket is subscribed right now. */
  readonly isSocketSubscribed: boolean;
  /** The socket has been subscribed at least once. */
  readonly firstSubscription: boolean;
  /** The connection failed or was lost, and is tried again. */
  readonly isReconnecting: boolean;
}

interface SidebarState extends RoomState {
  readonly sidebarActiveView: ViewOption;
  /**
   * Follows the last view that was set. It starts false although the chat is the first view, so it
   * tells a chat opened by an action from one shown by default.
   */
  readonly isSideBarChatClicked: boolean;
}

export const sidebarInitialState: SidebarState = {
  sidebarActiveView: ViewOptions.CHAT,
  isSideBarChatClicked: false,
  isSocketSubscribed: false,
  firstSubscription: false,
  isReconnecting: false,
};

export const setSidebarActiveView = (sidebarActiveView: ViewOption) => ({
  type: SidebarActionTypes.SET_SIDEBAR_ACTIVE_VIEW,
  sidebarActiveView,
});

/**
 * Takes any subset of the room fields, so related ones can change in a single dispatch.
 */
export const updateRoom = (changes: Partial<RoomState>) => ({
  type: SidebarActionTypes.UPDATE_ROOM,
  changes,
});

type SidebarAction = CommonAction | ReturnType<typeof setSidebarActiveView | typeof updateRoom>;

export function sidebarReducer(
  state: SidebarState = sidebarInitialState,
  action: SidebarAction,
): SidebarState {
  switch (action.type) {
    case SidebarActionTypes.SET_SIDEBAR_ACTIVE_VIEW: {
      const { sidebarActiveView } = action;
      return withFields(state, {
        sidebarActiveView,
        isSideBarChatClicked: sidebarActiveView === ViewOptions.CHAT,
      });
    }
    case SidebarActionTypes.UPDATE_ROOM:
      return withFields(state, action.changes);
    case CommonActionTypes.RESET_STORE:
      return sidebarInitialState;
    default:
      return state;
  }
}
