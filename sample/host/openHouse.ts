import { type OpenHouseModule, sendHostEvent } from '@kovani/platform/host';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { educatorsOf, isHost, OPEN_HOUSES, titleOf } from '../service/classroom/open-house/openHouses';
import type { Viewer } from '../service/records/viewer';
import { accessToken } from '../service/world/learners';
import { closeLayer, leaveLayer, openPage, phone } from './phoneState';

/** What the host adds to the launch properties of an open house. `room` names it. */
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

/** The layer gives up the screen. A room goes on behind the host's own screens; anything else ends. */
export function onLayerLeft(): void {
  if (phone.current().launch.flowtype !== 'openhouse') leaveLayer();
  else openPage({ title: 'The open house goes on', details: [], onLeave: () => sendHostEvent('Maximize') });
}
