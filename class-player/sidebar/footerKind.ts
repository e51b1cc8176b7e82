import {
  isClassOver,
  isUserBanned,
  isWatchingOnMultipleScreens,
} from '@kovani/class-player/session/classKind';
import type { ClassState } from '@kovani/class-player/store/classState';

/** Stands in for the composer of a learner who may not ask. */
function doubtsFooter(state: ClassState) {
  const { isLive, canUserInteract, canUserInteractState } = state.classData;
  if (isUserBanned(state)) return 'BANNED';
  return isLive && !canUserInteract && canUserInteractState !== 'DEFAULT' ? 'DOUBTS_LOCKED' : undefined;
}

/** The footer of the open tab. Offline, the chat's input stays: texts wait for the connection. */
export function footerKind(state: ClassState) {
  if (isClassOver(state)) return undefined;
  const { sidebarActiveView: view, firstSubscription } = state.sidebar;
  if (view === 'DOUBTS') return doubtsFooter(state);
  if (!state.screen.isChatEnabled || (view !== 'CHAT' && view !== 'RAISE_HAND')) return undefined;
  if (state.classData.isReplay) return 'REPLAY';
  if (isWatchingOnMultipleScreens(state)) return 'KICKED';
  if (view === 'RAISE_HAND') return 'RAISE_HAND';
  if (isUserBanned(state)) return 'BANNED';
  return firstSubscription ? 'INPUT' : undefined;
}
