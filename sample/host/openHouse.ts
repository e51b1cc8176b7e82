import { type OpenHouseModule, sendHostEvent } from '@kovani/platform/host';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { educatorsOf, isHost, OPEN_HOUSES, titleOf } from '../service/classroom/open-house/openHouses';
import type { Viewer } from '../service/records/viewer';
import { accessToken } from '../service/world/learners';
import { closeLayer, leaveLayer, openPage, phone } from './phoneState';

/** The launch properties that the host adds for an open house. `room` is the room's uid. */
export function openHouseProperties({ state: { learner } }: Viewer, { room }: UnknownRecord): UnknownRecord {
  const uid = readText(room, OPEN_HOUSES.scripted);
  return {
    user: JSON.stringify({ uid: learner.uid, role: isHost(uid, learner) ? 'publisher' : 'listener' }),
    lessonData: JSON.stringify({
      uid,
      title: titleOf(uid),
      duration: 45,
      goalUid: learner.goal_uids[0],
      educator: educatorsOf(uid),
    }),
    accessToken: accessToken(learner.uid),
    shouldAddAuth: true,
  };
}

export const openHouseModule: OpenHouseModule = {
  proceedIfOpenHouseNotRunning: async () => true,
  endSession() {},
  onOpenHouseStarted() {},
  onOpenHouseStopped: closeLayer,
};

/** The app leaves the screen. An open house keeps running behind the host's screens; anything else ends. */
export function onLayerLeft(): void {
  if (phone.current().launch.flowtype !== 'openhouse') leaveLayer();
  else openPage({ title: 'The open house goes on', details: [], onLeave: () => sendHostEvent('Maximize') });
}
