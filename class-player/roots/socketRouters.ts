/*
 * Decides which features hear a store's socket. The returned function looks up the session type in
 * the state, and a session without chat gets no routers.
 */
import { createChatRouter } from '@kovani/class-player/chat/chatRouter';
import { doubtsRouter } from '@kovani/class-player/doubts/doubtsRouter';
import type { SocketRouter } from '@kovani/class-player/socket/socketRouter';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { SessionType } from '@kovani/class-player/store/slices/classData';

const SESSIONS_WITH_CHAT: readonly SessionType[] = [
  'LIVE_CLASS',
  'LIVE_OFFLINE_CENTRE_CLASS',
  'REPLAY_CLASS',
  'REPLAY_OFFLINE_CENTRE_CLASS',
];

/** The features that read one store's socket. */
export function createSocketRouters() {
  // Each call makes a new chat router, while `doubtsRouter` is one object that all stores share.
  const routers: readonly SocketRouter<ClassState>[] = [createChatRouter(), doubtsRouter];
  return ({ classData }: ClassState) => (SESSIONS_WITH_CHAT.includes(classData.sessionType) ? routers : []);
}
