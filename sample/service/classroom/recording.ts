import { type Endpoint, get } from '../endpoints/endpoint';
import type { World } from '../world';
import { findScheduleItem } from '../world/schedule';
import { classroomOf } from './Classroom';
import { clipEvents, eventsBetween, LESSON_LENGTH } from './script';

/** In milliseconds. A doubt clip without its own script plays the lesson's first minute. */
const CLIP_LENGTH = 60_000;
const FIRST_RANGE = 120_000;

/** When the recordings were made, by the educator's clock. */
const RECORDED_AT = Date.UTC(2026, 0, 12, 10, 30);

/** A class that was ended by command is as long as it ran, so that notes taken in it keep their position. */
function lengthOf(world: World, lessonId: string): number {
  if (/clip|doubt/i.test(lessonId)) return CLIP_LENGTH;
  const taught = world.clock.endedClasses.has(lessonId) ? classroomOf(world, lessonId).elapsed : 0;
  return LESSON_LENGTH * Math.max(1, Math.ceil(taught / LESSON_LENGTH));
}

export function recordingMeta(lessonId: string, length = LESSON_LENGTH) {
  const stream = `lesson-raw/${lessonId}/vod-${length / 1000}`;
  const resolutions = ['480p', '360p', '240p'];
  return {
    class_type: findScheduleItem(lessonId)?.is_recorded ? 2 : 1,
    range: { [FIRST_RANGE * 1000]: { data_file: 'first.json' } },
    data_file_name: 'data.json',
    hls_location: `${stream}/master.m3u8`,
    hls_supported_formats: resolutions.map((resolution) => ({
      resolution,
      cloud_path: `${stream}/${resolution}.m3u8`,
    })),
    supported_formats: resolutions.map((resolution) => ({ resolution, file: `output-${resolution}.mp4` })),
    video_file: { file: 'output.mp4' },
    mp4_audio_file: { file: 'audio.mp4' },
  };
}

/** A list of events per minute, with `data` shortened to `d`. */
export function eventFile(length = LESSON_LENGTH, startedAt = RECORDED_AT) {
  return Array.from({ length: length / 60_000 }, (_, minute) =>
    eventsBetween(startedAt, minute * 60_000 - 1, (minute + 1) * 60_000 - 1).map(({ data, ...event }) => ({
      ...event,
      d: data,
    })),
  );
}

export const recordingEndpoints: readonly Endpoint[] = [
  get('data/lesson-raw/:lesson/meta.json', ({ value, world }) =>
    recordingMeta(value('lesson'), lengthOf(world, value('lesson'))),
  ),
  get('data/lesson-raw/:lesson/data/first.json', ({ value, world }) =>
    eventFile(
      Math.min(FIRST_RANGE, lengthOf(world, value('lesson'))),
      classroomOf(world, value('lesson')).startedAt,
    ),
  ),
  get('data/lesson-raw/:lesson/data.json', ({ value, world }) => {
    const clip = clipEvents(RECORDED_AT, value('lesson'));
    return clip
      ? [clip]
      : eventFile(lengthOf(world, value('lesson')), classroomOf(world, value('lesson')).startedAt);
  }),
];
