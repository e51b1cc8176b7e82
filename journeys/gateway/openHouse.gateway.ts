/*
 * Takes the shared open house journey through the audio bridge of a real Janus server, with both
 * address fields set to its WebSocket port.
 */
import { it } from 'vitest';
import { streamDataChanges } from '../../sample/service/classroom/gateway/mediaData';
import { goThroughOpenHouse } from '../openHouse';
import { broadcastStage } from './educator';
import { PORTS, startJanus } from './janusServer';

it('runs an open house on the audio bridge', async () => {
  await startJanus();
  const server = `127.0.0.1:${PORTS.socket}`;
  await goThroughOpenHouse((classroom) => {
    streamDataChanges(classroom).fields = { server, kube_domain: server };
    return broadcastStage(classroom);
  });
});
