/*
 * Describes the classes and tests of a course's schedule, each as a full record, a schedule entry
 * or a short card. itemRecord picks testRecord or classRecord by the item's type, and both take
 * their times from one helper, so the begin, end and countdown agree. The phase of an item, worked
 * out from the clock, decides which of a class's fields are filled. Reading a test is not purely a
 * read: testRecord first passes its sessions to closeIfOverdue.
 */
import { iso } from '../world/clock';
import { PROGRAMME_TYPES } from '../world/courses';
import { secondsWatched } from '../world/learnerState';
import { mark, totalMarksOf } from '../world/marking';
import { practiceSessions, setSessionUid } from '../world/practice';
import { questionsOf } from '../world/questions';
import { endOf, hasRecording, phaseOf, type ScheduleItem } from '../world/schedule';
import { testPlans } from '../world/testPlans';
import { closeIfOverdue } from '../world/testSessions';
import { personRecord } from './people';
import { links, picture, type Viewer } from './viewer';

/** The state of a class as the server numbers it. */
const CLASS_STATES = { toCome: 0, cancelled: 0, live: 10, over: 20 } as const;

function times({ world: { clock } }: Viewer, item: ScheduleItem) {
  const begins = clock.at(item.begins);
  // begins and ends are in milliseconds, until in whole seconds. It rounds up, so 1200 ms left
  // give 2, and it stays at 0 once the item has begun.
  return {
    begins,
    ends: endOf(item, clock),
    until: Math.max(0, Math.ceil((begins - clock.now()) / 1000)),
  };
}

/** A past class that was streamed as a plain video. */
export const LOW_LATENCY_RECORDING = 'CLS0010002';

const isLowLatency = ({ uid, course }: ScheduleItem) => course.is_special || uid === LOW_LATENCY_RECORDING;

/** The recording's URL, which is the same for every learner. */
const recordingOf = ({ urls }: Viewer, item: ScheduleItem) =>
  `${urls.imageServer}/recordings/${item.uid}/output.m3u8`;

/** When and where a class takes place, and what is left of it. */
function classTimes(viewer: Viewer, item: ScheduleItem) {
  const { clock } = viewer.world;
  const { begins, ends, until } = times(viewer, item);
  const phase = phaseOf(item, clock);
  // An item marked as recorded has its video whatever the phase; for the others hasRecording
  // decides.
  const isRecorded = item.is_recorded || hasRecording(item, clock);
  // started_at and finished_at are the scheduled times, shown once the phase has got that far. A
  // cancelled class has the same state number as one to come, so the number alone can't tell them
  // apart. class_type follows is_recorded alone: a live class with a recording keeps type 1.
  return {
    live_at: iso(begins),
    started_at: phase === 'live' || phase === 'over' ? iso(begins) : null,
    finished_at: phase === 'over' ? iso(ends) : null,
    state: CLASS_STATES[phase],
    is_live: phase === 'live',
    seconds_before_live: until,
    video_url: isRecorded ? recordingOf(viewer, item) : null,
    video_duration: isRecorded ? item.seconds : null,
    duration: item.seconds,
    live_class_url: links(viewer, 'class', item.uid).permalink,
    class_type: item.is_recorded ? 2 : 1,
    rank: item.rank,
    attendance: phase === 'live' ? 1240 : 0,
  };
}

/** A class as its own page and the player receive it. */
export function classRecord(viewer: Viewer, item: ScheduleItem) {
  const { course } = item;
  // Watching counts once the class is over. has_watched below compares for equality, so a single
  // missing second leaves it false.
  const watched = phaseOf(item, viewer.world.clock) === 'over' ? secondsWatched(viewer.state, item) : 0;
  const slides = `${viewer.urls.imageServer}/slides/${item.uid}.pdf`;
  // Keeps the first author alone, for the class and its programme alike.
  const [author] = course.authors.map((person) => personRecord(viewer, person));
  const cover = course.has_cover ? picture(viewer, 'covers', course.uid) : null;
  // The slides stay null until the class is over. created_at isn't stored but set 20 days before
  // the beginning, with the day given as 86,400,000 ms.
  return {
    uid: item.uid,
    type: 'post',
    name: item.title,
    title: item.title,
    slug: course.topic.slug,
    description: `${item.title}, from ${course.name}`,
    created_at: iso(times(viewer, item).begins - 20 * 86_400_000),
    week: item.week,
    content_type_item_rank: item.number,
    author,
    is_special: course.is_special,
    for_zelra: true,
    is_offline: course.is_held_at_centre,
    is_live_streaming_enabled: false,
    is_enrolled: viewer.state.enrolled.has(course.uid),
    is_saved: viewer.state.saved.has(item.uid),
    is_reviewed: false,
    has_watched: watched === item.seconds,
    watch_time: watched,
    watch_mins: Math.floor(watched / 60),
    slides_pdf:
      phaseOf(item, viewer.world.clock) === 'over'
        ? { with_annotation: slides, no_annotation: slides }
        : null,
    llhls: { is_enabled: isLowLatency(item) },
    cover_photo: cover,
    goal: { uid: course.goal.uid, name: course.goal.name },
    ...classTimes(viewer, item),
    ...links(viewer, 'class', course.topic.slug, item.uid),
    programme: {
      uid: course.uid,
      name: course.name,
      programme_type: course.programme_type,
      is_special: course.is_special,
      goal: { uid: course.goal.uid, name: course.goal.name },
      author,
      cover_photo: cover,
    },
  };
}

/** A quiz or test as the schedule and its own page show it. */
export function testRecord(viewer: Viewer, item: ScheduleItem) {
  const { clock } = viewer.world;
  const { begins, ends, until } = times(viewer, item);
  // Turned round so that the session added last comes first, which latest_session and
  // user_active_session rely on. The filter has made a new array, so the state keeps its order.
  const sessions = [...viewer.state.sessions.values()]
    .filter(({ quiz_uid }) => quiz_uid === item.uid)
    .reverse();
  // Has to run before the split into finished and active, so that a session closed here no longer
  // appears as the active one.
  for (const session of sessions) closeIfOverdue(item, session, clock);
  const finished = sessions.filter((session) => session.finished);
  // Scores are marked afresh from the stored choices on each call.
  const previous_sessions = finished.map((session) => ({
    uid: session.uid,
    quiz_uid: item.uid,
    start_time: iso(session.started),
    score: mark(questionsOf(item), session.choices).score,
    total_marks: totalMarksOf(item),
    is_es_analytics:
      item.course.programme_type === PROGRAMME_TYPES.testSeries && !testPlans[item.uid]?.hasOlderReports,
  }));
  // quiz_over_in turns negative after the end, whereas the two countdowns to the start stop at 0.
  return {
    uid: item.uid,
    title: item.title,
    name: item.title,
    slug: item.course.topic.slug,
    start_time: iso(begins),
    seconds_before_live: until,
    time_remaining: until,
    quiz_over_in: Math.ceil((ends - clock.now()) / 1000),
    duration: item.seconds,
    is_live: phaseOf(item, clock) === 'live',
    num_questions: item.num_questions,
    total_score: totalMarksOf(item),
    user_active_session: sessions.find((session) => !session.finished)?.uid ?? null,
    previous_sessions,
    latest_session: previous_sessions[0] ?? null,
    has_attempted: finished.length > 0,
    is_saved: viewer.state.saved.has(item.uid),
    goal_uid: item.course.goal.uid,
    goal_name: item.course.goal.name,
    collection: { uid: item.course.uid, name: item.course.name, for_zelra: true },
    ...links(viewer, 'test', item.course.topic.slug, item.uid),
  };
}

/** An entry of a course's schedule. */
export function itemRecord(viewer: Viewer, item: ScheduleItem) {
  const place = placeInCourse(viewer, item);
  if (item.type === 'quiz') return { ...place, value: testRecord(viewer, item) };
  // Takes llhls out of the value, since an entry carries the same flag as is_llhls_enabled.
  const { llhls: _, ...value } = classRecord(viewer, item);
  // Repeats the times that the value already has, and is where the exercises after a class are
  // added.
  const live_class = { uid: item.uid, ...classTimes(viewer, item), ...practice(viewer, item) };
  return { ...place, is_llhls_enabled: isLowLatency(item), value: { ...value, live_class } };
}

/** The class or test that a course's card names as its next or last one. */
export function sessionRecord(viewer: Viewer, item: ScheduleItem) {
  // A quiz gets four plain fields instead of a testRecord, so a card neither marks nor closes any
  // session.
  return {
    ...placeInCourse(viewer, item),
    name: item.title,
    title: item.title,
    properties:
      item.type === 'quiz'
        ? {
            uid: item.uid,
            title: item.title,
            start_time: iso(times(viewer, item).begins),
            duration: item.seconds,
          }
        : { uid: item.uid, name: item.title, ...classTimes(viewer, item) },
  };
}

const placeInCourse = ({ state }: Viewer, { type, rank, number, week, uid }: ScheduleItem) => ({
  type,
  rank,
  content_type_item_rank: number,
  week,
  is_saved: state.saved.has(uid),
});

/** After every second class there are exercises that its educator chose. */
function practice({ state, world }: Viewer, item: ScheduleItem) {
  // Ranks 2 and 4 can have exercises, 3 can't. The empty object adds no keys when spread into
  // live_class.
  if (item.rank % 2 !== 0 || phaseOf(item, world.clock) !== 'over') return {};
  // Swaps the first three characters: CLS0010002 becomes DPP0010002.
  const uid = `DPP${item.uid.slice(3)}`;
  // A set that was never begun has no session and gets status 0, like an unfinished one.
  return {
    practice_dpp: { uid, status: practiceSessions(state).get(setSessionUid(uid))?.isFinished ? 1 : 0 },
  };
}
