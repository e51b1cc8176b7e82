/*
 * Turns audio-bridge messages into a map of speakers keyed by feed id. Entries are merged into a
 * copy of the map, which then replaces the old one before onChange is called, so a map handed out
 * earlier doesn't change under its holder.
 */
import type {
  Person,
  StageParticipant,
  StageParticipants,
} from '@kovani/class-player/store/models/openHouse';
import { readName } from '@kovani/class-player/utils/people';
import {
  parseJson,
  readFlag,
  readNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

/** The display value under which a speaker joins the audio bridge. */
export const getEncodedName = ({ name, uid, avatar }: Person): string =>
  JSON.stringify({ name, uid, avatar });

/**
 * Fields missing from the entry are taken from the held participant. For a held speaker, { id: 7,
 * muted: true } keeps the name, uid and avatar and sets talking to false.
 */
function readParticipant(entry: UnknownRecord, held: StageParticipant | undefined): StageParticipant {
  const display = readRecord(parseJson(entry.display) ?? held);
  const muted = readFlag(entry.muted ?? held?.muted);
  return {
    id: readNumber(entry.id),
    uid: readText(display.uid),
    name: readName(display.name),
    avatar: readText(display.avatar),
    muted,
    // The bridge reports no "stopped-talking" for somebody who is muted in mid-sentence.
    talking: !muted && readFlag(entry.talking ?? held?.talking),
  };
}

/** Keeps the list of those on the stage from the audio bridge's events. */
export class AudioBridgeEventHandler {
  #participants: StageParticipants = new Map();
  #isSessionEnded = false;

  constructor(private readonly onChange: () => void) {}

  getParticipants(): StageParticipants {
    return this.#participants;
  }

  isSessionEnded(): boolean {
    return this.#isSessionEnded;
  }

  getFeedFromUid(uid: string): number | undefined {
    return [...this.#participants.values()].find((participant) => participant.uid === uid)?.id;
  }

  handleMessage(message: UnknownRecord): void {
    const { audiobridge: kind, id, leaving, kicked } = message;
    if (kind === undefined) return;
    // A history starts from an empty map, so speakers it doesn't list are dropped and no old
    // values are merged in.
    const next = new Map(kind === 'history' ? [] : this.#participants);
    const put = (entry: UnknownRecord) =>
      next.set(readNumber(entry.id), readParticipant(entry, next.get(readNumber(entry.id))));
    const entries = readRecords(message.participants);
    for (const entry of entries) put(entry);
    // Speech of a feed that isn't listed is ignored, as it would add a participant without a name.
    const isSpeech = (kind === 'talking' || kind === 'stopped-talking') && next.has(readNumber(id));
    if (isSpeech) put({ id, talking: kind === 'talking' });
    // With neither leaving nor kicked, NaN serves as a key that matches nobody.
    const hasLeft = next.delete(readNumber(leaving ?? kicked, Number.NaN));
    if (kind === 'destroyed') this.#isSessionEnded = true;
    else if (kind !== 'history' && entries.length === 0 && !isSpeech && !hasLeft) return;
    this.#participants = next;
    this.onChange();
  }
}
