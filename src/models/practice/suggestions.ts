import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { isIdentified } from '../isIdentified';

/** A topic to practise next. */
export type PracticeSuggestion = ReturnType<typeof readPracticeSuggestion>;

export const readPracticeSuggestions = (records: readonly UnknownRecord[]): readonly PracticeSuggestion[] =>
  records.map(readPracticeSuggestion).filter((suggestion) => suggestion.isBanner || isIdentified(suggestion));

export function readPracticeSuggestion(record: UnknownRecord) {
  const session = readRecord(record.latest_session);
  return {
    uid: readText(record.uid),
    name: readText(record.name),
    /** Stands for the banner that leads to all topics. */
    isBanner: optional(record).type === 'Banner',
    concepts: readRecords(record.concepts).map(({ name }) => readText(name)),
    topologyUids: readRecords(record.practice_topologies).map(({ uid }) => readText(uid)),
    questionsCount: readOptionalNumber(record.questions_count),
    color: readText(record.practice_session_color) || '#1BBAC5',
    iconUrl: readOptionalText(record.practice_session_icon_url),
    isPersonalised: readFlag(record.is_personalised),
    latest_session_uid: readOptionalText(session.uid),
    latest_session_no_of_questions: readNumber(session.no_of_questions),
    latest_session_available_language: session.available_language,
  };
}
