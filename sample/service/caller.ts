import { Refusal } from './endpoints/endpoint';
import type { Destination, ServerName } from './servers';
import { accessToken, type Learner, learners, profileToken } from './world/learners';

/** These servers expect the profile's token; the others expect the host app's. */
const PROFILE_SERVERS: readonly ServerName[] = [
  'experimentServer',
  'liveQuizServer',
  'supportServer',
  'supportContentServer',
  'eventServer',
];

/** Returns the learner who sent the request. Refuses a request with wrong headers. */
export function callerOf({ server, path }: Destination, headers: Headers): Learner {
  // The media proxy doesn't identify learners; its endpoints check a token in the query.
  const guest = learners.find(({ is_anonymous }) => is_anonymous);
  if (guest && server === 'classServer' && path.startsWith('proxy/')) return guest;
  if (guest && server === 'configServer') return guest;
  if (server === 'classServer') return classCallerOf(headers);
  const tokenOf = PROFILE_SERVERS.includes(server) ? profileToken : accessToken;
  const authorization = headers.get('Authorization');
  const caller = learners.find((learner) =>
    // Texts and prices are public.
    authorization === null && server === 'contentServer'
      ? learner.is_anonymous
      : authorization === `Bearer ${tokenOf(learner.uid)}`,
  );
  if (!caller) throw new Refusal(401, 'Unauthorized access');
  if (server === 'apiServer' && path.startsWith('v1/player/')) {
    checkPlayerHeaders(caller, headers);
  } else if (server !== 'eventServer' && !headers.get('X-Function-Name')) {
    throw new Refusal(400, 'The header X-Function-Name is missing');
  }
  const searchToken = headers.get('SearchToken');
  if (searchToken !== null && searchToken !== `Bearer ${profileToken(caller.uid)}`) {
    throw new Refusal(400, 'The search token is not the one of this learner');
  }
  return caller;
}

/** The class services identify a learner by the class token, or else by the player's id header. */
function classCallerOf(headers: Headers): Learner {
  const token = headers.get('X-API-TOKEN');
  const caller = learners.find(({ uid }) =>
    token ? token === profileToken(uid) : headers.get('X-ALPHA-ID') === uid,
  );
  if (!caller) throw new Refusal(401, 'Unauthorized access');
  return caller;
}

/** The class player sends the platform and the learner's id instead of `X-Function-Name`. */
function checkPlayerHeaders({ uid }: Learner, headers: Headers): void {
  if (headers.get('X-PLATFORM') !== '5') throw new Refusal(400, 'The header X-PLATFORM must be 5');
  if (headers.get('X-ALPHA-ID') !== uid) throw new Refusal(400, 'The header X-ALPHA-ID names somebody else');
}
