import { Listeners, type Stop } from '@kovani/class-player/utils/Listeners';
import type { UnknownRecord } from '@kovani/platform/read';
import { perClass } from '../Classroom';
import { EDUCATOR_FEED } from '../gateway/mediaData';
import type { MediaLink } from '../gateway/mediaEngine';
import { countMicrophone } from '../gateway/plugins';
import { educatorsOf, isHosted, nameOf } from './openHouses';

/** A speaker keeps the floor for this long after a sound. */
const PAUSE_MS = 1000;
const TICK_MS = 250;
/** A scripted speaker talks for three of every four seconds. */
const isScriptTalking = () => Date.now() % 4000 < 3000;

interface Speaker {
  readonly id: number;
  readonly display: string;
  muted: boolean;
  talking: boolean;
  /** Absent for a scripted speaker, whose voice is the educator's loop. */
  readonly microphone?: { packets: number; soundPackets: number; lastSoundAt: number };
}

/** Somebody who hears the room: the audience, or a speaker, who doesn't hear their own feed. */
interface Ear {
  readonly link: MediaLink;
  readonly feed?: number;
  isOn: boolean;
}

/** The audio bridge of one room. It has no codec to mix with, so each ear gets one speaker at a time. */
class Stage {
  /** `except` is the feed that caused the event, which the bridge doesn't notify. */
  readonly onEvent = new Listeners<[event: UnknownRecord, except?: number]>();
  readonly speakers = new Map<number, Speaker>();
  readonly ears = new Set<Ear>();
  /** Set where a real gateway stands in for this one. */
  listElsewhere?: () => Promise<unknown>;
  #ticker: ReturnType<typeof setInterval> | undefined;

  participants(): readonly UnknownRecord[] {
    return [...this.speakers.values()].map(({ microphone: _, ...entry }) => entry);
  }

  join(id: number, display: string, muted: boolean, isScripted = false): void {
    const entry = { id, display, muted, talking: false };
    this.speakers.set(
      id,
      isScripted ? entry : { ...entry, microphone: { packets: 0, soundPackets: 0, lastSoundAt: 0 } },
    );
    this.onEvent.emit({ audiobridge: 'joined', participants: [entry] }, id);
  }

  leave(id: number, how: 'leaving' | 'kicked' = 'leaving'): void {
    if (this.speakers.delete(id)) this.onEvent.emit({ audiobridge: 'event', [how]: id });
  }

  mute(id: number, muted: boolean, except?: number): void {
    const speaker = this.speakers.get(id);
    if (!speaker || speaker.muted === muted) return;
    speaker.muted = muted;
    this.onEvent.emit(
      { audiobridge: 'event', participants: [{ id, display: speaker.display, muted }] },
      except,
    );
  }

  listen(ear: Ear): Stop {
    this.ears.add(ear);
    this.#ticker ??= setInterval(() => this.#tick(), TICK_MS);
    this.#tick();
    return () => {
      this.ears.delete(ear);
      if (this.ears.size > 0) return;
      clearInterval(this.#ticker);
      this.#ticker = undefined;
    };
  }

  speak(id: number, packet: Uint8Array): void {
    const { microphone } = this.speakers.get(id) ?? {};
    if (!microphone) return;
    const { soundPackets } = microphone;
    countMicrophone(microphone, packet);
    if (microphone.soundPackets > soundPackets) microphone.lastSoundAt = Date.now();
    for (const ear of this.ears) if (this.#heardBy(ear)?.id === id) ear.link.relayAudio?.(packet);
  }

  /** Real speakers go before scripted ones. */
  #heardBy({ feed, isOn }: Ear): Speaker | undefined {
    const audible = [...this.speakers.values()].filter(({ id, muted }) => isOn && id !== feed && !muted);
    return (
      audible.find(({ microphone, talking }) => microphone && talking) ??
      audible.find(({ microphone }) => !microphone)
    );
  }

  #tick(): void {
    for (const speaker of this.speakers.values()) {
      const { id, microphone, muted } = speaker;
      const talking =
        !muted && (microphone ? Date.now() - microphone.lastSoundAt < PAUSE_MS : isScriptTalking());
      if (talking === speaker.talking) continue;
      speaker.talking = talking;
      this.onEvent.emit({ audiobridge: talking ? 'talking' : 'stopped-talking', id });
    }
    for (const ear of this.ears) {
      const speaker = this.#heardBy(ear);
      ear.link.sending.audio = speaker !== undefined && !speaker.microphone;
    }
  }
}

export const stageOf = perClass((classroom) => {
  const stage = new Stage();
  if (isHosted(classroom.uid)) return stage;
  educatorsOf(classroom.uid).forEach((educator, index) => {
    stage.join(
      EDUCATOR_FEED + index,
      JSON.stringify({ name: nameOf(educator), uid: educator.uid }),
      index > 0,
      true,
    );
  });
  return stage;
});
