import { type Ask, type Endpoint, get, Refusal } from '../../endpoints/endpoint';
import { broadcastOf } from './broadcast';
import { classroomOfToken, EDUCATOR_FEED } from './mediaData';

function broadcastIn({ world, value }: Ask) {
  const classroom = classroomOfToken(world, 'proxy', value('token'));
  if (!classroom) throw new Refusal(401, 'The proxy token is not valid');
  if (classroom.isCut) throw new Refusal(504, 'The class is out of reach');
  return broadcastOf(classroom);
}

const asPlugin = (data: object) => ({ plugindata: { plugin: 'janus.plugin.videoroom', data } });

export const proxyEndpoints: readonly Endpoint[] = [
  get('proxy/v1/api/educator_status/?token=:token', (ask) =>
    asPlugin({
      participants: [{ id: String(EDUCATOR_FEED), publisher: Number(broadcastIn(ask).isPublishing) }],
    }),
  ),
  get('proxy/v1/api/history/?token=:token&offset=:offset&limit=:limit', (ask) => {
    const broadcast = broadcastIn(ask);
    const { count } = broadcast;
    const offset = Number(ask.value('offset'));
    const end = Math.min(count, offset + Number(ask.value('limit')));
    const list = Array.from({ length: end - offset }, (_, index) => ({
      data: broadcast.textOf(offset + index + 1),
    }));
    return asPlugin({ list, has_more: end < count });
  }),
];
