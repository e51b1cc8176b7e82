import { PRERECORDED_CLASS } from '@kovani/app/models/course/classStates';
import { rankOf, startOf } from '@kovani/app/models/course/courseSchedule';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { getName } from '@kovani/app/utils/generalUtils';
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readPath,
  readRecord,
  readText,
} from '@kovani/platform/read';

/** The fields that a schedule row displays. */
export type CourseItem = ReturnType<typeof readCourseItem>;

export function readCourseItem(lesson: CourseLesson) {
  const { type, value, properties } = lesson;
  const isClass = type === 'post';
  const author = [properties.author, readPath(properties, 'live_class.author')].find(isRecord);
  const session = isRecord(properties.latest_session) ? properties.latest_session : undefined;
  return {
    isClass,
    uid: readText(properties.uid),
    title: (isClass && readText(properties.name)) || readText(properties.title),
    rank: rankOf(lesson) || readNumber(readPath(properties, 'live_class.rank')),
    /** The position among all items of the course, whereas `rank` counts lessons and quizzes separately. */
    courseRank: readNumber(lesson.rank),
    startsAt: startOf(lesson),
    author: author && getName(author).trim(),
    isSaved: readFlag(lesson.is_saved ?? properties.is_saved),
    isPrerecorded: properties.class_type === PRERECORDED_CLASS,
    /** Held at a centre and not streamed. */
    isAtCentre:
      readFlag(readPath(value, 'is_offline')) && !readFlag(readPath(value, 'is_live_streaming_enabled')),

    state: readOptionalNumber(properties.state),
    secondsBeforeLive: readOptionalNumber(properties.seconds_before_live),
    /** Seconds until a test opens. */
    timeRemaining: readOptionalNumber(properties.time_remaining),
    /** Seconds until it closes. */
    quizOverIn: readOptionalNumber(properties.quiz_over_in),

    videoUrl: readText(properties.video_url),
    /** Seconds, like the next two. */
    videoDuration: readNumber(properties.video_duration),
    watchTime: readNumber(properties.watch_time),
    duration: readNumber(properties.duration),
    hasWatched: readFlag(properties.has_watched),
    hasSlides: readSlides(properties.slides_pdf).length > 0,

    session: session && { uid: readText(session.uid), score: readNumber(session.score) },
    totalScore: readNumber(properties.total_score),
    questionCount: readNumber(properties.num_questions),
    /** Status of the practice attached to the class; 0 is not started. */
    practiceStatus: readOptionalNumber(readPath(value, 'live_class.practice_dpp.status')),

    downloadState: readOptionalNumber(lesson.download_state),
    downloadProgress: readNumber(lesson.downloadProgress),
  };
}

export const WITH_ANNOTATIONS = 'With annotations';

const SLIDES = new Map([
  ['with_annotation', WITH_ANNOTATIONS],
  ['no_annotation', 'Without annotations'],
]);

/** The files of a class's slides, in the server's order. */
export const readSlides = (slides: unknown) =>
  Object.entries(readRecord(slides)).flatMap(([name, value]) => {
    const type = SLIDES.get(name);
    const url = readOptionalText(value);
    return type && url ? [{ url, type }] : [];
  });
