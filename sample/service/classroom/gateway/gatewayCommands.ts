/*
 * Maps command names to what they do to a class's gateway: faults in the event stream, notices,
 * the educator's absence and changes to the stream data. Each fault in `FAULTS` yields a command,
 * such as `loseEvent`.
 */
import { readFlag, readNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { Classroom } from '../Classroom';
import { STREAM_DELAY_MS, streamOf } from '../livePlaylists';
import { broadcastOf, FAULTS } from './broadcast';
import { streamDataChanges } from './mediaData';
import { audienceOf } from './plugins';

type Command = (classroom: Classroom, details: UnknownRecord) => unknown;

export const gatewayCommands: Readonly<Record<string, Command>> = {
  ...Object.fromEntries(
    FAULTS.map((fault): [string, Command] => [
      `${fault}Event`,
      (classroom) => broadcastOf(classroom).plan(fault),
    ]),
  ),
  // Without `away` the educator leaves; `"away": false` brings them back.
  educatorAway: (classroom, { away = true }) => broadcastOf(classroom).setEducatorAway(readFlag(away)),
  slowLink(classroom, { times }) {
    for (let left = readNumber(times, 1); left > 0; left--) {
      broadcastOf(classroom).onNotice.emit({ janus: 'slowlink', uplink: false, lost: 12 });
    }
  },
  openInOtherTab: (classroom) =>
    broadcastOf(classroom).onNotice.emit({ janus: 'event', plugindata: { data: { reason: 'kicked' } } }),
  streamData(classroom, { fields }) {
    // Replaces the whole set, so fields from an earlier command no longer apply.
    streamDataChanges(classroom).fields = readRecord(fields);
  },
  /** For learners who join from now on. */
  stream(classroom, { behind }) {
    // `behind` is in seconds. The default is divided by 1000 so that the multiplication restores
    // it.
    const delay = 1000 * readNumber(behind, STREAM_DELAY_MS / 1000);
    Object.assign(streamOf(classroom), { isUsed: true, delay });
  },
  audience(classroom) {
    const { listeners, microphones } = audienceOf(classroom);
    return {
      listeners: [...listeners].map(({ sending }) => sending),
      microphones: [...microphones.values()],
    };
  },
};
