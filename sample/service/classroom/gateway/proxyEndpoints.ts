/*
 * Answers HTTP requests for who is on air and for the broadcast's past texts, after classroomIn()
 * has turned the token into a class or refused with 401 for an unknown token and 504 for a cut
 * class.
 */
import { type ApiRequest, type Endpoint, get, Refusal } from '../../endpoints/endpoint';
import { isOpenHouse } from '../open-house/openHouses';
import { stageOf } from '../open-house/Stage';
import { broadcastOf } from './broadcast';
import { classroomOfToken, EDUCATOR_FEED } from './mediaData';

function classroomIn({ world, value }: ApiRequest) {
  const classroom = classroomOfToken(world, 'proxy', value('token'));
  if (!classroom) throw new Refusal(401, 'The proxy token is not valid');
  if (classroom.isCut) throw new Refusal(504, 'The class is out of reach');
  return classroom;
}

const asPlugin = (data: object) => ({ plugindata: { plugin: 'janus.plugin.videoroom', data } });

export const proxyEndpoints: readonly Endpoint[] = [
  get('proxy/v1/api/educator_status/?token=:token', async (request) => {
    const classroom = classroomIn(request);
    if (isOpenHouse(classroom.uid)) {
      const stage = stageOf(classroom);
      return asPlugin({ participants: (await stage.listElsewhere?.()) ?? stage.participants() });
    }
    return asPlugin({
      participants: [{ id: String(EDUCATOR_FEED), publisher: Number(broadcastOf(classroom).isPublishing) }],
    });
  }),
  get('proxy/v1/api/history/?token=:token&offset=:offset&limit=:limit', (request) => {
    const broadcast = broadcastOf(classroomIn(request));
    const { count } = broadcast;
    const offset = Number(request.value('offset'));
    // With a count of 120, offset 100 and limit 50, end is 120, so the list holds texts 101 to 120
    // and has_more is false. An offset past the count gives a negative length, which Array.from
    // treats as zero.
    const end = Math.min(count, offset + Number(request.value('limit')));
    const list = Array.from({ length: end - offset }, (_, index) => ({
      data: broadcast.textOf(offset + index + 1),
    }));
    return asPlugin({ list, has_more: end < count });
  }),
];
