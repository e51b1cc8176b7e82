/*
 * Names the events of a socket's setup, subscription, messages and connection changes.
 */
import { byName } from '@kovani/class-player/utils/byName';

export const SocketEventsName = byName(
  'SOCKET_INIT',
  'SOCKET_SUB',
  'SOCKET_INFO_MSG',
  'SOCKET_CONNECTION_SUCCESSFUL',
  'SOCKET_CONNECTION_CLOSE',
  'SOCKET_CONNECTION_FAILURE',
);
