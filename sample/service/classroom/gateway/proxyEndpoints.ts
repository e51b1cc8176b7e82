import { type Ask, type Endpoint, get, Refusal } from '../../endpoints/endpoint';
import { isOpenHouse } from '../open-house/openHouses';
import { stageOf } from '../open-house/Stage';
import { broadcastOf } from './broadcast';
import { classroomOfToken, EDUCATOR_FEED } from './mediaData';

function classroomIn({ world, value }: Ask) {
  const classroom = classroomOfToken(world, 'proxy', value('token'));
  if (!classroom) throw new Refusal(401, 'The proxy token is not valid');
  if (classroom.isCut) throw new Refusal(504, 'The class is out of reach');
  return classroom;
}

const asPlugin = (data: object) => ({ plugindata: { plugin: 'janus.plugin.videoroom', data } });

export const proxyEndpoints: readonly Endpoint[] = [
  get('proxy/v1/api/educator_status/?token=:token', async (ask) => {
    const classroom = classroomIn(ask);
    if (isOpenHouse(classroom.uid)) {
      const stage = stageOf(classroom);
      return asPlugin({ participants: (await stage.listElsewhere?.()) ?? stage.participants() });
    }
    return asPlugin({
      participants: [{ id: String(EDUCATOR_FEED), publisher: Number(broadcastOf(classroom).isPublishing) }],
    });
  }),
  get('proxy/v1/api/history/?token=:token&offset=:offset&limit=:limit', (ask) => {
    const broadcast = broadcastOf(classroomIn(ask));
    const { count } = broadcast;
    const offset = Number(ask.value('offset'));
    const end = Math.min(count, offset + Number(ask.value('limit')));
    const list = Array.from({ length: end - offset }, (_, index) => ({
      data: broadcast.textOf(offset + index + 1),
    }));
    return asPlugin({ list, has_more: end < count });
  }),
];
