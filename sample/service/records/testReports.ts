/*
 * Works out how an attempt at a test compares with the other standings, and shapes the result into
 * leaderboard rows and two forms of report. Both reports mark the test's questions against the
 * choices kept in the session and take rank and percentile from the ranking. The questions are
 * then cut into sections or subjects, and these into topics; a part is marked anew with the same
 * choices, so no figure of a part is stored.
 */
import { iso } from '../world/clock';
import { type Marks, mark, type Standing, standingsOf } from '../world/marking';
import { type Question, questionsOf, topicUidOf } from '../world/questions';
import type { ScheduleItem } from '../world/schedule';
import type { TestSession } from '../world/testSessions';
import { personRecord } from './people';
import { groupsOf } from './tests';
import type { Viewer } from './viewer';

/** The leaderboard, and where the attempt stands in it. */
export function ranking({ state }: Viewer, test: ScheduleItem, isLive: boolean, session?: TestSession) {
  const own = session && {
    person: state.learner,
    marks: mark(questionsOf(test), session.choices),
    seconds: session.seconds,
  };
  const standings = standingsOf(test, isLive, own);
  // The search compares by identity, so standingsOf must put this very object into its list: a
  // copy would give rank 0. Ranks count from 1, and 0 also stands for having no attempt.
  const rank = own ? standings.indexOf(own) + 1 : 0;
  // The share of the other standings that lie behind, in percent with two decimals. Rank 3 of 8
  // gives 10,000 × 5 / 7, rounded to 7143 and divided to 71.43; the first gets 100 and the last 0.
  const percentile = Math.round((10_000 * (standings.length - rank)) / (standings.length - 1)) / 100;
  return { standings, own, rank, percentile };
}

export const standingRecord = (viewer: Viewer, { person, marks, seconds }: Standing, rank: number) => ({
  rank,
  score: marks.score,
  correct_count: marks.correct,
  time_taken: seconds,
  time_taken_in_ms: seconds * 1000,
  user: personRecord(viewer, person),
});

/**
 * The result becomes the uid of a part, so the prefix marks the keys that were made from a
 * subject.
 */
const groupKey = ({ section, subject }: Question) => section?.uid ?? `SUB-${subject}`;

/** The questions by section (by subject in a test without sections) and, within each, by topic. */
export const outlineOf = (questions: readonly Question[]) =>
  groupsOf(questions, groupKey).map(([uid, members]) => ({
    uid,
    title: members[0]?.subject ?? '',
    questions: members,
    topics: groupsOf(members, ({ topic }) => topic).map(([title, inTopic]) => ({
      uid: topicUidOf({ topic: title }),
      title,
      questions: inTopic,
    })),
  }));

/**
 * The shape that sections and topics share, so that the same helpers work on both levels of the
 * outline.
 */
type Part = { readonly uid: string; readonly title: string; readonly questions: readonly Question[] };

/**
 * An estimate: the attempt's time is spread evenly over the questions. Of 3600 seconds for 60
 * questions, a part with 15 gets 900. Through rounding, the parts may not add up exactly to the
 * whole.
 */
const secondsFor = (test: ScheduleItem, session: TestSession, { questions }: Part) =>
  Math.round((session.seconds * questions.length) / test.num_questions);

const sessionFigures = ({ gained, lost, missed, accuracy, score }: Marks) => ({
  session_positive_score_sum: gained,
  session_negative_score_sum: lost,
  session_unanswered_score_sum: missed,
  session_accuracy: accuracy,
  total_score: score,
});

/**
 * Adds up one bell-shaped bump per score. A score that lies a fifth of the width away from x
 * contributes exp(-1), about 0.37, and one at x itself contributes 1.
 */
function bellCurve(scores: readonly number[]) {
  const [min_score, max_score] = [Math.min(...scores), Math.max(...scores)];
  // If the scores are equal, the width would be 0 and the density would divide by it; with 1, the
  // axis runs from 40 to 41 for scores of 40.
  const width = Math.max(1, max_score - min_score);
  // 41 points make 40 steps, so both ends are on the axis: scores from 0 to 80 give 0, 2, 4 and so
  // on up to 80.
  const x_axis = Array.from({ length: 41 }, (_, index) => min_score + (width * index) / 40);
  const density = (x: number) =>
    scores.reduce(
      (sum, score) => sum + Math.exp(-(((x - score) * 5) / width) * (((x - score) * 5) / width)),
      0,
    );
  return { x_axis, y_axis: x_axis.map((x) => density(x) / scores.length), min_score, max_score };
}

export function newReport(viewer: Viewer, test: ScheduleItem, session: TestSession) {
  const questions = questionsOf(test);
  const marks = mark(questions, session.choices);
  const { standings, rank, percentile } = ranking(viewer, test, session.isLive, session);
  // Read by position, so this relies on the order of the standings. The shift halves and rounds
  // down: of 7 standings it takes index 3, of 8 index 4. The attempt's own marks fill in for a
  // missing entry.
  const [topper = marks, median = marks] = [standings[0]?.marks, standings[standings.length >> 1]?.marks];
  const outline = outlineOf(questions);
  // Topics without a single choice are left out of the learner's details, but their total marks
  // still appear in the details of the quiz.
  const isTouched = (part: Part) => part.questions.some(({ uid }) => session.choices.has(uid));
  const figures = (part: Part) => {
    const { gained, lost, missed } = mark(part.questions, session.choices);
    return {
      key: part.uid,
      positive_score_sum: gained,
      actual_positive_score_sum: gained,
      negative_score_sum: lost,
      unanswered_score_sum: missed,
      time_taken: secondsFor(test, session, part),
    };
  };
  // Takes the field's name first and returns the function for map, because sections, topic groups
  // and topics carry their titles under different names.
  const total = (titleField: string) => (part: Part) => ({
    key: part.uid,
    [titleField]: [{ key: part.title }],
    total_marks: mark(part.questions, session.choices).total,
  });
  // The start is in milliseconds and the duration in seconds, hence the factor. Whether the first
  // question has a section decides for the whole test which of the two fields of total marks is
  // present.
  return {
    submitted_at: iso(session.started + session.seconds * 1000),
    user_details: {
      ...sessionFigures(marks),
      rank,
      session_percentile: percentile,
      section_wise_info: outline.map(figures),
      topic_wise_info: outline.map(({ uid, topics }) => ({
        key: uid,
        topics: topics.filter(isTouched).map(figures),
      })),
    },
    quiz_details: {
      total_marks: marks.total,
      ...(questions[0]?.section
        ? { section_wise_total_marks: outline.map(total('section_title')) }
        : { topic_group_wise_total_marks: outline.map(total('topic_group_name')) }),
      topic_wise_total_marks: outline.map(({ uid, topics }) => ({
        key: uid,
        topics: topics.map(total('topic_title')),
      })),
    },
    topper_details: sessionFigures(topper),
    median_details: {
      median_total_score: median.score,
      median_positive_score: median.gained,
      median_negative_score: median.lost,
      median_unanswered_score: median.missed,
      median_accuracy_score: median.accuracy,
    },
    bell_curve_data: bellCurve(standings.map((each) => each.marks.score)),
    // A rank in the exam follows only from a test of all its subjects.
    ...(outline.length > 2 && { rankPredictor: true }),
  };
}

/** The older form of report, for the whole attempt or one section. */
export function olderReport(viewer: Viewer, test: ScheduleItem, session: TestSession, sectionUid = '') {
  const questions = questionsOf(test).filter(({ section }) => !sectionUid || section?.uid === sectionUid);
  // These stay figures of the whole test when one section is asked for; the counts and topics
  // below cover that section's questions.
  const { standings, rank, percentile } = ranking(viewer, test, session.isLive, session);
  const outline = outlineOf(questions);
  const topics = outline.flatMap((group) =>
    group.topics.map((topic) => ({ ...topic, section: group.title })),
  );
  // Accuracy is sent as a whole percentage here, 0.756 as 76, whereas the newer report passes the
  // fraction on unchanged.
  const counts = (members: readonly Question[]) => {
    const { score, total, correct, incorrect, skipped, accuracy } = mark(members, session.choices);
    return {
      score,
      total_score: total,
      correct_count: correct,
      incorrect_count: incorrect,
      skipped_count: skipped,
      accuracy: Math.round(accuracy * 100),
    };
  };
  // The total covers the chosen questions, while the list drops topics in which no marks were lost
  // or missed.
  const marksInfo = (name: 'lost' | 'missed') => ({
    total: mark(questions, session.choices)[name],
    topology_wise: topics
      .map((topic) => ({
        topology_title: topic.title,
        section_title: topic.section,
        marks: mark(topic.questions, session.choices)[name],
      }))
      .filter(({ marks }) => marks > 0),
  });
  // Sorted with the longest first, because the report reads the two ends of the list. A single
  // topic is both, and without topics both are undefined.
  const times = topics
    .map((topic) => ({ name: topic.title, time: secondsFor(test, session, topic) }))
    .sort((one, other) => other.time - one.time);
  const section = questions[0]?.section;
  return {
    ...counts(questions),
    show_analytics: true,
    is_live: session.isLive,
    rank,
    percentile,
    ...(sectionUid && section && { section: { uid: section.uid, title: section.title } }),
    topper_session_info: { score: standings[0]?.marks.score, correct_count: standings[0]?.marks.correct },
    section_wise_info: section
      ? outline.map(({ uid, title, questions: members }) => ({ section: { uid, title }, ...counts(members) }))
      : [],
    topology_wise_info: topics.map((topic) => ({ title: topic.title, ...counts(topic.questions) })),
    negative_marks_info: marksInfo('lost'),
    missed_marks_info: marksInfo('missed'),
    timing_info: {
      avg_time_per_question: Math.round(session.seconds / test.num_questions),
      most_time: times[0],
      least_time: times.at(-1),
    },
  };
}
