import { settings } from '@kovani/platform/settings';

/** Where the socket client connects in test mode, and as whom. */
export const LOCAL_ROOM = {
  socketUrl: `wss://${settings.localRoom.mediaHost}/socket`,
  chatRoomId: '21',
  learnerUid: 'LOCALLRN01',
  educatorUid: 'LOCALEDU01',
} as const;
