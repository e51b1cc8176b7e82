import {
  isRecord,
  readFlag,
  readList,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { PRACTICE_COLOR } from './level';

export const readConcept = (json: UnknownRecord) => ({
  uid: readText(json.uid),
  name: readText(optional(json).name),
  total_question_count: readNumber(json.total_question_count),
  xp: readNumber(optional(json).xp),
  /** It has enough questions to be chosen. */
  is_threshold_exceeded: readFlag(optional(json).is_threshold_exceeded),
});

/** A topic group of a goal, or a topic of a group. */
export const readTopic = (json: UnknownRecord) => ({
  ...readConcept(json),
  subtext: readOptionalText(optional(json).subtext),
  practice_session_color: readText(json.practice_session_color) || PRACTICE_COLOR,
  practice_session_icon_url: readOptionalText(json.practice_session_icon_url),
  free_question_count: readOptionalNumber(json.free_question_count),
  sub_sections: readRecords(json.sub_sections).map(readConcept),
  dataKey: readOptionalText(json.dataKey),
});

export const readTopicData = (json: UnknownRecord) => ({
  ...readConcept(json),
  practice_session_color: readText(json.practice_session_color),
  /** Set only if there is a session to resume. */
  latest_session_uid: readOptionalText(json.latest_session_uid),
  latest_session_no_of_questions: readNumber(json.latest_session_no_of_questions),
  latest_session_available_language: json.latest_session_available_language,
});

const readOption = (json: unknown) =>
  isRecord(json)
    ? {
        ...readConcept(json),
        exam_count: readNumber(optional(json).exam_count),
        dataKey: readOptionalText(json.dataKey),
      }
    : undefined;

/** What a topic group offers besides its topics. */
export const readPracticeOptions = (json: UnknownRecord) => ({
  full_syllabus_data: readOption(json.full_syllabus_data),
  pyq_data: readOption(json.pyq_data),
  incorrect_attempts_data: readOption(json.incorrect_attempts_data),
});

export const readExam = (json: UnknownRecord) => ({
  uid: readText(json.uid),
  name: readText(json.name),
  /** Ranges of one or two years. */
  year: readList(json.year).map((range) => readList(range).map((year) => readNumber(year))),
});

export const getPYQFilterKey = (topicGroup: string, examUid: string, startYear?: number, endYear?: number) =>
  [topicGroup, examUid, ...(startYear ? [startYear, endYear] : [])].join('-');

/** A daily practice problem set, with the learner's session of it. */
export function readDppCard(json: UnknownRecord) {
  const [lesson, educator] = [readRecord(json.class_details), readRecord(json.educator_details)];
  const session = readRecord(json.session_details);
  return {
    uid: readText(json.uid),
    color: readText(lesson.topic_color) || PRACTICE_COLOR,
    topicGroupName: readText(lesson.topic_group_name),
    className: readText(lesson.class_name),
    educatorName: `${readText(educator.first_name)} ${readText(educator.last_name)}`.trim(),
    avatar: readOptionalText(educator.avatar),
    sessionUid: readOptionalText(optional(session).session_uid),
    /** 0 until it is finished. */
    status: readNumber(session.status),
    questions: readNumber(session.num_questions),
    solved: readNumber(session.solved_questions),
    attempts: readOptionalText(json.total_quiz_attempts),
  };
}

export type PracticeConcept = ReturnType<typeof readConcept>;
export type PracticeTopic = ReturnType<typeof readTopic>;
export type PracticeTopicData = ReturnType<typeof readTopicData>;
export type PracticeOptions = ReturnType<typeof readPracticeOptions>;
export type PyqExam = ReturnType<typeof readExam>;
export type DppCard = ReturnType<typeof readDppCard>;
