/*
 * Builds what a profile page, its milestones, an educator's practice sets and a goal's leaderboard
 * show. The viewer's own figures come from viewer.state; those of other people are drawn through
 * choices, keyed by a text that holds their uid. Each profile starts from personRecord, and
 * overviewRecord lays defaults, then an educator's details, then the special cases over it, so the
 * order of its spreads decides which value wins. For the leaderboard, leaderboardRows ranks plain
 * persons first and leaderRecord turns each row into its final form.
 */
import { DAY, iso } from '../world/clock';
import { courses } from '../world/courses';
import type { Goal } from '../world/goals';
import { ENGLISH } from '../world/languages';
import { type Milestone, milestones } from '../world/milestones';
import { classmates, type Educator, educators, type Person } from '../world/people';
import { choices } from '../world/random';
import { daysSinceReached, secondsInLast, streakDaysOf } from '../world/watching';
import { personRecord } from './people';
import { picture, type Viewer } from './viewer';

const hatPicture = (viewer: Viewer, { id }: Milestone) => picture(viewer, 'hats', String(id));

/** Somebody's minutes of learning so far, and how many days ago they reached a number of them. */
function learningOf({ state }: Viewer, { uid }: Person) {
  if (uid === state.learner.uid) {
    return {
      total: Math.floor(secondsInLast(state) / 60),
      daysSince: (minutes: number) => daysSinceReached(state, minutes),
    };
  }
  // Drawn once per call, so the total and the dates worked out from it belong together.
  const chosen = choices(`hats of ${uid}`);
  const [days, total] = [chosen.integer(60, 700), chosen.integer(200, 12_000)];
  return {
    total,
    // Assumes an even pace: with 100 days and a total of 1000, the mark of 250 minutes was passed
    // 75 days ago and that of 1000 today. A mark beyond the total gives undefined.
    daysSince: (minutes: number) => (minutes > total ? undefined : Math.round(days * (1 - minutes / total))),
  };
}

/** What somebody has reached, latest first, and what comes next. */
export function milestoneRecords(viewer: Viewer, person: Person) {
  const { total, daysSince } = learningOf(viewer, person);
  const { state, world } = viewer;
  // An entry has either a milestone key or a next_milestone key, and the return below sorts them
  // by which one is present.
  const entries = milestones.map((milestone) => {
    const icon = hatPicture(viewer, milestone);
    const { id, name, hat_name, description, minutes } = milestone;
    const record = {
      ...{ id, name, hat_name, description },
      title: `You earned the ${hat_name}!`,
      image: icon,
      icon,
      hat_icon: icon,
      share_text: `I reached ${name} on Kovani`,
    };
    const daysAgo = daysSince(minutes);
    // Zero is a valid answer, meaning today, so the test has to be for undefined and not for
    // falsiness.
    if (daysAgo === undefined) {
      // With 150 of 600 minutes, progress is 0.25 and remaining_time 450.
      return { next_milestone: record, progress: total / minutes, remaining_time: minutes - total };
    }
    // Dedications and unread marks belong to the viewer; for other people a milestone counts as
    // read and has no dedication.
    const isOwn = person.uid === state.learner.uid;
    // The state keys these by text, so the id is converted, here and for the unread mark below.
    const dedication = isOwn ? state.dedications.get(String(id)) : undefined;
    // The dedication names its educator by username; if none matches, dedicate is null even though
    // a text exists.
    const educator = educators.find(({ username }) => username === dedication?.educator);
    // Days are counted back from when the clock began, not from now, so the date doesn't drift
    // while time passes.
    return {
      milestone: record,
      read: !isOwn || !state.newMilestones.has(String(id)),
      created_at: iso(world.clock.began - daysAgo * DAY),
      dedicate:
        dedication && educator ? { text: dedication.text, educator: personRecord(viewer, educator) } : null,
      hat_url: icon,
    };
  });
  // Relies on milestones being listed from the highest number of minutes down: with 1000, 600 and
  // 300 and a total of 500, the last unreached entry is 600, the nearest one.
  return {
    achieved: entries.filter((entry) => 'milestone' in entry),
    next: entries.findLast((entry) => 'next_milestone' in entry) ?? null,
  };
}

/** The hats that learners gave to an educator. */
export const dedicationRecords = (viewer: Viewer, { uid }: Person) =>
  milestones.slice(1, 3).map((milestone) => {
    const icon = hatPicture(viewer, milestone);
    const { id, name, hat_name } = milestone;
    const hat = { milestone_registry_id: id, name, hat_name, hat_icon: icon, icon };
    return { hat, count: choices(`${uid} ${id}`).integer(1, 400) };
  });

/** Kinds of educator that differ from the usual, by username. */
const SPECIAL_EDUCATORS: Readonly<Record<string, object>> = {
  vikramrathore: { is_platform_educator: true },
  priyankadas: { is_ex_educator: true },
  imranshaikh: { educator_type: 4 },
  josephkurien: { educator_type: 1, dedications: [] },
  nalini90: { educator_type: 4 },
};

function aboutRecord(viewer: Viewer, { uid, subjects, avg_rating }: Educator) {
  const chosen = choices(`about ${uid}`);
  const credential = (title: string, currently_related = false) => ({ title, currently_related });
  // Matched by uid here, where personRecord and overviewRecord compare the objects themselves.
  const taught = courses.filter(({ authors }) => authors.some((author) => author.uid === uid));
  // One course in another language is enough to add Hindi. The set keeps a subject from appearing
  // twice when a topic has the same name, and a draw of 953 becomes 95.3 upvotes.
  return {
    credentials: [
      { type: 1, value: [credential('Kovani', true), credential('Sarvodaya Vidyalaya, Lajpat Nagar')] },
      {
        type: 2,
        value: [
          credential(chosen.one(['University of Madras', 'Banaras Hindu University', 'Jadavpur University'])),
        ],
      },
      { type: 3, value: [credential(chosen.one(['Pune', 'Lucknow', 'Thiruvananthapuram']), true)] },
    ],
    languages: taught.some(({ language }) => language !== ENGLISH) ? ['English', 'Hindi'] : ['English'],
    knows_about: [...new Set([...subjects, ...taught.map(({ topic }) => topic.name)])],
    become_educator_at: iso(viewer.world.clock.at({ day: -chosen.integer(500, 2500), hour: 11 })),
    upvotes: chosen.integer(880, 990) / 10,
    overall_rating: avg_rating,
  };
}

/** Whom somebody follows. */
export const followingsOf = ({ state }: Viewer, { uid }: Person): readonly Person[] =>
  uid === state.learner.uid
    ? educators.filter(({ username }) => state.followedEducators.has(username))
    : choices(`follows ${uid}`).some(educators, 12);

/** What a profile begins with. */
export function overviewRecord(viewer: Viewer, person: Person) {
  const record = personRecord(viewer, person);
  // Found by identity; for anybody else it is undefined, which leaves dedications empty and adds
  // no educator details.
  const educator = educators.find((one) => one === person);
  const isSelf = person.uid === viewer.state.learner.uid;
  // The first course by this person supplies the goal, level_info and leaderboard entry; without
  // one they are null or empty.
  const course = courses.find(({ authors }) => authors.some((author) => author === person));
  const goal = course?.goal;
  // The last spread wins, so a special case can change educator_type or empty the dedications.
  // lesson_views stays a fraction, while LESSON_VIEWS is rounded: 1000 minutes give 142.857… and
  // 143.
  return {
    ...record,
    self_avatar: record.avatar,
    is_ex_educator: false,
    is_platform_educator: false,
    educator_type: 2,
    followers: record.followers_count,
    follows_count: followingsOf(viewer, person).length,
    has_zelra_subscription: isSelf && viewer.state.learner.subscriptions.length > 0,
    lesson_views: record.live_minutes / 7,
    statistics: {
      TOTAL_WATCH_TIME_MINUTES: record.live_minutes * 41,
      LAST_MONTH_WATCH_TIME: record.live_minutes,
      LESSON_VIEWS: Math.round(record.live_minutes / 7),
      THIS_MONTH_LESSON_VIEWS: Math.round(record.live_minutes / 190),
    },
    dedications: educator ? dedicationRecords(viewer, person) : [],
    level_info: goal ? { current_level_id: 2, goal: { uid: goal.uid, name: goal.name } } : null,
    leaderboard_meta_info: course
      ? {
          goal_uid: course.goal.uid,
          topic_group: { uid: course.topic_group.uid },
          rank: choices(person.uid).integer(1, 40),
        }
      : {},
    channels: person.is_educator ? [{ uid: person.uid }] : [],
    ...(educator && aboutRecord(viewer, educator)),
    ...SPECIAL_EDUCATORS[person.username],
  };
}

/**
 * The learners of a goal by the minutes that they watched in the given days. The viewer learns for the first of
 * their goals alone.
 */
export function leaderboardRows({ state }: Viewer, goal: Goal, days: number) {
  const { learner } = state;
  // Zero for a goal other than the first, which keeps the viewer out of the list below. Fewer days
  // than one count as one.
  const own = {
    person: learner,
    total_watch_time: goal.uid === learner.goal_uids[0] ? secondsInLast(state, Math.max(1, days)) : 0,
    streak: { days: streakDaysOf(state) },
    has_zelra_subscription: learner.subscriptions.length > 0,
  };
  const others = classmates.map((person: Person) => {
    const chosen = choices(`${person.uid} in ${goal.uid}`);
    // The factor grows more slowly than the days and never falls below 1: a draw of 1000 stays
    // 1000 for one day and becomes 4550 for seven.
    return {
      person,
      total_watch_time: Math.round(chosen.integer(300, 12_000) * Math.max(1, days * 0.65)),
      streak: { days: chosen.integer(0, 60) },
      has_zelra_subscription: choices(person.uid).likely(0.6),
    };
  });
  // Ranks are given after sorting, so they run 1, 2, 3 without sharing a place; on a tie the
  // viewer comes after the classmates.
  return [...others, ...(own.total_watch_time > 0 ? [own] : [])]
    .toSorted((one, other) => other.total_watch_time - one.total_watch_time)
    .map((row, index) => ({ ...row, rank: index + 1 }));
}

export const leaderRecord = (
  viewer: Viewer,
  { person, ...row }: ReturnType<typeof leaderboardRows>[number],
) => ({ ...row, user: personRecord(viewer, person) });

/** An educator's practice set as the learner stands in it: new, begun or finished. */
export function practiceSetRecord(viewer: Viewer, educator: Educator, index: number) {
  const course = courses.find(({ authors }) => authors.includes(educator));
  // Cycles with the index: 0 is new, 1 begun, 2 finished, 3 new again.
  const solved_questions = [0, 4, 10][index % 3] ?? 0;
  // The set and its session share the educator's uid without its first three characters, plus the
  // index. Numbering for display starts at 1, so index 0 is "Set 1".
  return {
    uid: `DPP${educator.uid.slice(3)}${index}`,
    class_details: {
      class_name: `${course?.topic.children[0]?.name ?? educator.subjects[0]}: Set ${index + 1}`,
      topic_group_name: course?.topic_group.name ?? educator.subjects[0],
      topic_color: course?.topic_group.color ?? '#4b64a8',
    },
    session_details: {
      session_uid: solved_questions > 0 ? `DPS${educator.uid.slice(3)}${index}` : null,
      status: solved_questions < 10 ? 0 : 1,
      num_questions: 10,
      solved_questions,
    },
    educator_details: { avatar: picture(viewer, 'avatars', educator.uid) },
    course_name: course?.name ?? null,
  };
}
