import { cachedByRecord } from '@kovani/app/models/modelOf';
import {
  readNumber,
  readOptionalText,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

function readDppSet({ value }: UnknownRecord) {
  const details = readRecord(readPath(value, 'class_details'));
  const session = readRecord(readPath(value, 'session_details'));
  return {
    uid: readText(readPath(value, 'uid') ?? session.session_uid),
    title: readText(details.class_name),
    subject: readText(details.topic_group_name),
    color: readOptionalText(details.topic_color),
    courseName: readText(readPath(value, 'course_name')),
    avatar: readText(readPath(value, 'educator_details.avatar')),
    hasSession: Boolean(session.session_uid),
    /** 0 until the set is finished. */
    status: readNumber(session.status),
    questions: readNumber(session.num_questions),
    solved: readNumber(session.solved_questions),
  };
}

export type DppSet = ReturnType<typeof readDppSet>;

/** An educator's daily practice sets for one goal. */
export const dppSectionOf = cachedByRecord((record) => ({
  id: readText(record.id),
  name: readText(record.name),
  dpp: readRecords(record.dpp).map(readDppSet),
}));

type Progress = Pick<DppSet, 'hasSession' | 'status' | 'questions' | 'solved'>;

export function dppProgressText({ hasSession, status, questions, solved }: Progress): string {
  if (solved === questions) return `${questions} questions completed`;
  return hasSession && status === 0 && solved > 0
    ? `${solved} of ${questions} questions attempted`
    : `${questions} questions`;
}

export function dppButton({ hasSession, questions, solved }: Progress, isFreeUser: boolean) {
  if (isFreeUser) return { label: 'View plans', type: 'fill' } as const;
  if (!hasSession) return { label: 'Start', type: 'fill' } as const;
  return { label: solved === questions ? 'View' : 'Resume', type: 'hollow' } as const;
}
