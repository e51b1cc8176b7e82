import type {
  LinkEvents,
  MediaEngine,
  MediaLink,
} from '../../../sample/service/classroom/gateway/mediaEngine';

/** The phone's end of a connection to the gateway. */
export interface PhoneEnd {
  onText(text: string): void;
}

interface Link {
  readonly events: LinkEvents;
  phone?: PhoneEnd;
}

const PREFIX = 'link ';

/**
 * Connects the sample's gateway to the phone's WebRTC module in memory. A session description is only the name of a
 * link.
 */
export function createMediaEngine() {
  const links: Link[] = [];

  function open(events: LinkEvents): MediaLink {
    const link: Link = { events };
    return {
      sdp: Promise.resolve(PREFIX + (links.push(link) - 1)),
      sending: { audio: true, video: true },
      setAnswer: () => events.onUp(),
      sendText: (text) => link.phone?.onText(text),
      close() {},
    };
  }
  const engine: MediaEngine = { offer: (_, events) => open(events), answer: (_, events) => open(events) };

  return {
    engine,
    /** Accepts the gateway's description. Returns undefined if it is none. */
    connect(sdp: string, phone: PhoneEnd): LinkEvents | undefined {
      const link = sdp.startsWith(PREFIX) ? links[Number(sdp.slice(PREFIX.length))] : undefined;
      if (link) link.phone = phone;
      return link?.events;
    },
  };
}
