import { isUserBanned, isWatchingOnMultipleScreens } from '@kovani/class-player/session/classKind';
import type { ClassState } from '@kovani/class-player/store/classState';

/** What lies under the open tab. Offline, the chat's input stays: texts wait for the connection. */
export function footerKind(state: ClassState) {
  const { sidebarActiveView: view, firstSubscription } = state.sidebar;
  if (view === 'DOUBTS') return isUserBanned(state) ? 'BANNED' : undefined;
  if (!state.screen.isChatEnabled || (view !== 'CHAT' && view !== 'RAISE_HAND')) return undefined;
  if (state.classData.isReplay) return 'REPLAY';
  if (isWatchingOnMultipleScreens(state)) return 'KICKED';
  if (view === 'RAISE_HAND') return 'RAISE_HAND';
  if (isUserBanned(state)) return 'BANNED';
  return firstSubscription ? 'INPUT' : undefined;
}
