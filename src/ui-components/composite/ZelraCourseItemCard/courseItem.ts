import {
  isClassLive,
  LIVE_FROM_SECONDS,
  PRERECORDED_CLASS,
  secondsBefore,
  wasNeverStarted,
} from '@kovani/app/models/course/classStates';
import { rankOf, startOf } from '@kovani/app/models/course/courseSchedule';
import { ageOf } from '@kovani/app/models/requestTime';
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

/** A class is "soon" from ten minutes before its start. Only a test is ever "over". */
type ItemPhase = 'toCome' | 'soon' | 'begun' | 'over';

/** Where the item stands now. Its record holds counts and flags from when it was requested. */
export function readMoment(lesson: CourseLesson) {
  const { properties } = lesson;
  const startsAt = startOf(lesson);
  const age = ageOf({ dataKey: readText(properties.dataKey) });
  const secondsBeforeLive = readOptionalNumber(properties.seconds_before_live);
  const secondsLeft = secondsBefore(startsAt, secondsBeforeLive);
  if (lesson.type !== 'post') {
    const secondsOpen = readOptionalNumber(properties.quiz_over_in);
    const isOver = secondsOpen !== undefined && secondsOpen * 1000 <= age;
    const phase: ItemPhase = secondsLeft ? 'toCome' : isOver ? 'over' : 'begun';
    return { phase, isLive: phase === 'begun' && secondsOpen !== undefined, isCancelled: false };
  }
  const state = readOptionalNumber(properties.state);
  const videoUrl = readText(properties.video_url);
  return {
    phase: phaseOfClass(secondsLeft),
    isLive: isClassLive({ state, startsAt, secondsBeforeLive, videoUrl, age }),
    isCancelled: wasNeverStarted(state, startsAt, { age }),
  };
}

function phaseOfClass(secondsLeft: number | undefined): ItemPhase | undefined {
  if (!secondsLeft) return secondsLeft === 0 ? 'begun' : undefined;
  return secondsLeft > LIVE_FROM_SECONDS ? 'toCome' : 'soon';
}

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

    ...readMoment(lesson),
    state: readOptionalNumber(properties.state),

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
