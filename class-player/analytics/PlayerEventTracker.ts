/*
 * Adds the details of the session and the class to player events and passes them to the host. The
 * public methods choose an event's outer name and end in `#send`, which looks up the network type
 * before it hands the event over. They return without waiting for that, so callers don't learn
 * when an event has left.
 */
import { currentNetwork } from '@kovani/platform/network/connectivity';
import type { UnknownRecord } from '@kovani/platform/read';
import { sendEsEvent } from '@kovani/platform/telemetry/hostAnalytics';
import { MIXPANEL_EVENTS, MIXPANEL_PROPERTIES } from './names/trackerNames';

const ANDROID = 5;

interface Session {
  readonly educatorId: string;
  readonly lessonId: string;
  readonly userId: string;
  readonly courseId: string;
  readonly isLive: boolean;
  readonly isDownloaded: boolean;
  /** When the learner opened the class, in milliseconds. */
  readonly openedAt: number;
}

/** Reports one class's events to the host app's analytics. */
export class PlayerEventTracker {
  readonly #session: Session;
  #classId = '';

  constructor(session: Session) {
    this.#session = session;
  }

  /**
   * Applies to events sent from now on; one that is still waiting for its network type keeps the
   * earlier id.
   */
  setClassId(classId: string): void {
    this.#classId = classId;
  }

  sendEvent(eventName: string, properties: UnknownRecord = {}): void {
    this.#send('Zelra Player Event', eventName, properties);
  }

  sendZelraEvent(eventName: string, properties: UnknownRecord = {}): void {
    this.#send('Zelra Events', eventName, properties);
  }

  sendErrorEvent(properties: UnknownRecord): void {
    const message = properties[MIXPANEL_PROPERTIES.MESSAGE];
    this.sendEvent(MIXPANEL_EVENTS.ERROR, { ...properties, 'Download Function Name': message });
  }

  sendPlayerControlEvent(properties: UnknownRecord): void {
    this.sendEvent(MIXPANEL_EVENTS.PLAYER_CONTROL, properties);
  }

  /**
   * The event is put together before the `await`, so its time and class id are those of the call,
   * however long the network lookup takes. For a class opened at 1,000 and an event at 4,500,
   * `Time Taken` is 3,500. The caller's properties come last and can replace any of the standard
   * ones.
   */
  async #send(name: string, eventName: string, properties: UnknownRecord): Promise<void> {
    const { educatorId, lessonId, userId, courseId, isLive, isDownloaded, openedAt } = this.#session;
    const now = Date.now();
    const event = {
      name,
      'Event Name': eventName,
      'Educator Id': educatorId,
      'Lesson Id': lessonId,
      'User Id': userId,
      'Course Id': courseId,
      'Class Id': this.#classId,
      'Is Live': isLive,
      'Is Downloaded': isDownloaded,
      'Time Taken': now - openedAt,
      Time: now,
      Platform: ANDROID,
      'User Type': 'SUBSCRIBER',
      ...properties,
    };
    // A failed lookup must not lose the event, which then goes out with the type `unknown`.
    const network = await currentNetwork().catch(() => undefined);
    sendEsEvent({ ...event, 'Network Type': network?.type ?? 'unknown' });
  }
}
