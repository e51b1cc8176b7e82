/*
 * Connects gateway sessions to the room's stage, one plugin for those who speak and one for those
 * who listen. A speaker joins first and then configures with an offer, which opens a link whose
 * audio goes to the stage and which hears the other speakers. A listener watches, gets an offer,
 * and answers it with `start`. Both register their cleanup in `scope`, so that links, ears and
 * event listeners end with the session.
 */
import { readFlag, readNumber, readText } from '@kovani/platform/read';
import { ROOM } from '../gateway/mediaData';
import type { MediaLink } from '../gateway/mediaEngine';
import type { GatewayPlugin } from '../gateway/plugin';
import { stageOf } from './Stage';

const refuse = (error_code: number, error: string) => ({ audiobridge: 'event', error_code, error });

export const audioBridgePlugin: GatewayPlugin = ({ classroom, engine, scope, emit, notify }) => {
  const stage = stageOf(classroom);
  // The feed this session has joined as. It is undefined before a join and after a kick, and
  // `configure` is refused then.
  let own: number | undefined;

  function join(id: number, display: string, muted: boolean): void {
    own = id;
    // Sent before `stage.join`, so the list holds those already there and not the newcomer.
    emit({ audiobridge: 'joined', room: ROOM, id, participants: stage.participants() });
    stage.join(id, display, muted);
    // After a kick `own` is undefined, so this cleanup doesn't leave a second time.
    scope.add(() => own !== undefined && stage.leave(id));
    scope.add(
      stage.onEvent.add((event, except) => {
        if (except !== id) emit(event);
        if (event.kicked !== id) return;
        // Cleared before the scope is disposed, because the cleanup above reads it.
        own = undefined;
        notify({ janus: 'hangup', reason: 'Close PC' });
        scope.dispose();
      }),
    );
  }

  function publish(feed: number, offer: string): void {
    const link = engine.answer(offer, {
      onUp: () => notify({ janus: 'webrtcup' }),
      onAudio: (packet) => stage.speak(feed, packet),
    });
    scope.add(link.close);
    // Passing `feed` keeps the speaker from hearing their own voice.
    scope.add(stage.listen({ link, feed, isOn: true }));
    link.sdp.then((sdp) => emit({ audiobridge: 'event', result: 'ok' }, { type: 'answer', sdp }));
  }

  return ({ request, room, id, display, muted }, offer) => {
    const feed = readNumber(id);
    switch (request) {
      case 'join':
        if (room !== ROOM) emit(refuse(485, `No such room (${room})`));
        else if (stage.speakers.has(feed)) emit(refuse(490, `User ID ${feed} already exists`));
        else join(feed, readText(display), readFlag(muted));
        return undefined;
      case 'configure':
        if (own === undefined) return refuse(487, "Can't configure (not in a room)");
        // The last argument keeps the event from the session that asked for the change; the others
        // are told.
        stage.mute(own, readFlag(muted), own);
        if (offer) publish(own, offer);
        return undefined;
      case 'mute':
      case 'unmute':
        stage.mute(feed, request === 'mute');
        return { audiobridge: 'success' };
      case 'kick':
        stage.leave(feed, 'kicked');
        return { audiobridge: 'success' };
      default:
        return refuse(482, `Unknown request '${request}'`);
    }
  };
};

/** The streaming plugin in an open house: the stage's sound, and its events on the data channel. */
export const audiencePlugin: GatewayPlugin = ({ classroom, engine, scope, emit, notify }) => {
  const stage = stageOf(classroom);
  // The stage holds this same object, so changing `isOn` here affects the next packet and tick
  // without listening again.
  let ear: { readonly link: MediaLink; isOn: boolean } | undefined;
  return ({ request, audio }, answer) => {
    if (request === 'watch') {
      const link = engine.offer(true, {
        onUp: () => notify({ janus: 'webrtcup' }),
        // Events are subscribed to once the data channel is up, since they are sent through it.
        onChannel: () => scope.add(stage.onEvent.add((event) => link.sendText(JSON.stringify(event)))),
      });
      link.sending.video = false;
      ear = { link, isOn: true };
      scope.add(link.close);
      scope.add(stage.listen(ear));
      link.sdp.then((sdp) => emit({ streaming: 'event' }, { type: 'offer', sdp }));
    }
    if (request === 'start') ear?.link.setAnswer(answer);
    // Only an explicit `false` turns the sound off; a `configure` without `audio` turns it on.
    if (request === 'configure' && ear) ear.isOn = audio !== false;
    return undefined;
  };
};
