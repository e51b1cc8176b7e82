/*
 * Reads a neighbouring session of a course from a nested or a flat record, and picks the time at
 * which it starts. readSession lifts a few fields to the top and keeps the whole inner record in
 * properties, with the commonly used fields normalised. sessionStartTime then relies on those
 * normalised fields and on the type.
 */
import {
  isRecord,
  readNumber,
  readOptionalNumber,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** A course's next or previous class or test. */
export interface ProgrammeSession {
  /** "post" is a class, "quiz" a test. */
  readonly type: string;
  readonly rank: number;
  readonly content_type_item_rank: number | undefined;
  readonly name: string;
  readonly title: string;
  /** The full server record, which is needed to open the item. */
  readonly properties: SessionProperties;
}

interface SessionProperties extends UnknownRecord {
  readonly uid: string;
  readonly name: string;
  readonly title: string;
  readonly live_at: string;
  readonly start_time: string;
  /** Seconds. */
  readonly duration: number;
  readonly video_duration: number;
  readonly attendance: number;
  readonly content_type_item_rank: number | undefined;
}

export function readSession(value: unknown): ProgrammeSession | null {
  if (!isRecord(value)) return null;
  const extras = optional(value);
  // The details come from properties, else from value, else from the record itself when it is
  // flat.
  const required = [extras.properties, extras.value].find(isRecord) ?? value;
  const properties = optional(required);
  // For the lifted fields the outer record wins, even with a rank of 0 or an empty name, because
  // ?? skips only null and undefined. In properties the spread has to stay first, or raw values
  // would overwrite the normalised ones.
  return {
    type: readText(extras.type) || 'post',
    rank: readNumber(extras.rank ?? properties.rank),
    content_type_item_rank: readOptionalNumber(
      extras.content_type_item_rank ?? properties.content_type_item_rank,
    ),
    name: readText(extras.name ?? properties.name),
    title: readText(extras.title ?? properties.title),
    properties: {
      ...required,
      uid: readText(properties.uid),
      name: readText(properties.name),
      title: readText(properties.title),
      live_at: readText(properties.live_at),
      start_time: readText(properties.start_time),
      duration: readNumber(properties.duration),
      video_duration: readNumber(properties.video_duration),
      attendance: readNumber(properties.attendance),
      content_type_item_rank: readOptionalNumber(properties.content_type_item_rank),
    },
  };
}

/** When the class goes live or the test opens. */
export function sessionStartTime(session: ProgrammeSession | null): string | undefined {
  // A null session leaves both undefined. Each kind prefers its own field and falls back to the
  // other, and an empty text ends as undefined.
  const { live_at, start_time } = session?.properties ?? {};
  return (session?.type === 'quiz' ? start_time || live_at : live_at || start_time) || undefined;
}
