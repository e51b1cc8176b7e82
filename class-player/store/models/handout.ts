import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
  readTexts,
  type UnknownRecord,
} from '@kovani/platform/read';
import { checkFields, optional } from '@kovani/platform/requiredFields';

export enum HandoutTypes {
  VANTOR = 1,
  BATCH = 2,
  COMPETE = 3,
  STATIC_HANDOUTS = 4,
}

/** What a static handout's call to action records. */
export enum UserActivity {
  NO_ACTION = 0,
  ENROLL = 1,
  INTEREST = 2,
  IS_LINK_PRESENT = 3,
}

export enum BATCH_STATE {
  DORMANT = 0,
  UPCOMING = 7,
  LIVE = 20,
  COMPLETED = 30,
}

/** Times are milliseconds since the epoch. */
export interface VantorHandoutRecord {
  readonly type: HandoutTypes.VANTOR;
  readonly uid: string;
  readonly name: string;
  readonly isEnrolled: boolean;
  readonly startsAt: number | undefined;
  /** In minutes. */
  readonly duration: number;
  readonly topicGroups: readonly string[];
  readonly numberOfRounds: number;
  readonly numberOfQuestions: number;
  readonly isExpired: boolean;
  readonly expiringAt: number | undefined;
  readonly state: number;
}

export interface BatchFacts {
  readonly uid: string;
  readonly name: string;
  readonly state: number;
  readonly startsAt: number | undefined;
  readonly completedAt: number | undefined;
}

export interface BatchHandoutRecord extends BatchFacts {
  readonly type: HandoutTypes.BATCH;
  readonly authors: readonly { readonly uid: string; readonly name: string; readonly liveMinutes: number }[];
  readonly subscriptionLink: string;
  readonly batchLink: string;
  readonly coverPhoto: string;
  readonly timeType: string;
  readonly languages: readonly string[];
  readonly quizzesCount: number;
  readonly lessonsCount: number;
  readonly hasSubscriptionForBatch: boolean;
  readonly isEnrolled: boolean;
  readonly isInterested: boolean;
  readonly isExpired: boolean;
}

export interface CompeteHandoutRecord {
  readonly type: HandoutTypes.COMPETE;
  readonly heading: string;
  readonly subHeading: string;
  readonly detailsBody: readonly string[];
  /** Empty when the server leaves the wording to the app. */
  readonly activeText: string;
  readonly inactiveText: string;
  readonly isInterested: boolean;
  readonly isExpired: boolean;
}

export interface HandoutCta {
  readonly activeText: string;
  readonly inactiveText: string;
  readonly type: UserActivity;
  readonly link: string;
  readonly isCrmLeadEnabled: boolean;
  /** The singular form, then the plural. */
  readonly statsText: readonly string[];
  readonly isActionPerformed: boolean;
  readonly isVisible: boolean;
  readonly segmentEventName: string;
}

export interface StaticHandoutRecord {
  readonly type: HandoutTypes.STATIC_HANDOUTS;
  readonly handoutItemSubtype: string;
  readonly bottomSheetDetails: {
    readonly heading: string;
    readonly subHeading: string;
    readonly body: readonly string[];
    readonly labelColor: string;
    readonly labelName: string;
    readonly expiryConfig: { readonly text: string; readonly expiryAt: number | undefined };
  };
  /** Keyed by "primary" and "secondary", in the server's order. */
  readonly ctaInfo: Readonly<Record<string, HandoutCta>>;
  readonly eventProperties: UnknownRecord;
  /** In seconds. Unlike a contest's, it doesn't make the handout expire. */
  readonly ttl: number;
  readonly isDismissable: boolean;
  readonly isInterested: boolean;
  readonly isExpired: boolean;
}

export type HandoutDetails =
  VantorHandoutRecord | BatchHandoutRecord | CompeteHandoutRecord | StaticHandoutRecord;

export const isVantorHandoutModel = (details: HandoutDetails): details is VantorHandoutRecord =>
  details.type === HandoutTypes.VANTOR;
export const isBatchHandoutModel = (details: HandoutDetails): details is BatchHandoutRecord =>
  details.type === HandoutTypes.BATCH;
export const isCompeteHandoutModel = (details: HandoutDetails): details is CompeteHandoutRecord =>
  details.type === HandoutTypes.COMPETE;
export const isStaticHandoutModel = (details: HandoutDetails): details is StaticHandoutRecord =>
  details.type === HandoutTypes.STATIC_HANDOUTS;

export interface HandoutRecord {
  readonly uid: string;
  readonly details: HandoutDetails;
  readonly presentedAt: number | undefined;
  readonly engagementCount: number;
  readonly isLoading: boolean;
  /** The batch that a static handout advertises. */
  readonly contentDetails: BatchFacts | undefined;
}

export interface ActivityCounts {
  readonly enrolled: number;
  readonly interested: number;
}

const BATCH_CONTENT = 1;

function readTime(value: unknown): number | undefined {
  const time = new Date(typeof value === 'number' ? value : readText(value)).getTime();
  return Number.isNaN(time) ? undefined : time;
}

function readVantor(details: UnknownRecord, now: number): VantorHandoutRecord {
  const quiz = readRecord(details.quiz_details);
  const ttl = readOptionalNumber(details.ttl);
  return {
    type: HandoutTypes.VANTOR,
    uid: readText(details.uid),
    name: readText(details.name),
    isEnrolled: readFlag(details.is_enrolled),
    startsAt: readTime(details.starts_at),
    duration: readNumber(quiz.duration),
    topicGroups: readRecords(details.topic_groups).map(({ title }) => readText(title)),
    numberOfRounds: readNumber(quiz.section),
    numberOfQuestions: readNumber(quiz.questions),
    isExpired: readFlag(optional(details).is_expired),
    expiringAt: ttl === undefined ? undefined : now + ttl * 1000,
    state: readNumber(optional(details).state),
  };
}

const readBatchFacts = (batch: UnknownRecord): BatchFacts => ({
  uid: readText(batch.uid),
  name: readText(batch.name),
  state: readNumber(batch.state),
  startsAt: readTime(batch.starts_at ?? batch.startsAt),
  completedAt: readTime(batch.completed_at ?? batch.completedAt),
});

const subscriptionLinkOf = (goalLink: string) => goalLink && `${goalLink}/subscribe`;

const readBatch = (details: UnknownRecord): BatchHandoutRecord => ({
  type: HandoutTypes.BATCH,
  ...readBatchFacts(details),
  authors: readRecords(details.authors).map((author) => ({
    uid: readText(author.uid),
    name: `${readText(author.first_name)} ${readText(author.last_name)}`.trim(),
    liveMinutes: readNumber(optional(author).live_minutes),
  })),
  subscriptionLink: subscriptionLinkOf(readText(readPath(optional(details), 'goal.permalink'))),
  batchLink: readText(optional(details).permalink),
  coverPhoto: readText(optional(details).cover_photo),
  timeType: readText(readPath(optional(details), 'time_type.text')),
  languages: readRecords(details.languages).map(({ label }) => readText(label)),
  quizzesCount: readNumber(details.quizzes_count),
  lessonsCount: readNumber(details.lessons_count),
  hasSubscriptionForBatch: readFlag(details.has_subscription_for_batch),
  isEnrolled: readFlag(details.is_enrolled),
  isInterested: readFlag(optional(details).is_interested),
  isExpired: readFlag(optional(details).is_expired),
});

function readCompete(details: UnknownRecord): CompeteHandoutRecord {
  const sheet = readRecord(details.bottom_sheet_details);
  const { activeText, inactiveText } = readCta(readPath(optional(details), 'cta_info.primary'));
  return {
    type: HandoutTypes.COMPETE,
    heading: readText(sheet.heading),
    subHeading: readText(sheet.sub_heading),
    detailsBody: readTexts(sheet.body),
    activeText,
    inactiveText,
    isInterested: readFlag(optional(details).is_interested),
    isExpired: readFlag(details.is_expired),
  };
}

function readCta(value: unknown): HandoutCta {
  const required = readRecord(value);
  const cta = optional(required);
  return {
    activeText: readText(required.active_text),
    inactiveText: readText(cta.inactive_text),
    type: readNumber(required.type),
    link: readText(cta.link),
    isCrmLeadEnabled: readFlag(cta.is_crm_lead_enabled),
    statsText: readTexts(cta.stats_text),
    isActionPerformed: readFlag(cta.is_activity_recorded),
    isVisible: readFlag(cta.is_visible),
    segmentEventName: readText(cta.segment_event_name),
  };
}

function readStatic(details: UnknownRecord): StaticHandoutRecord {
  const extras = optional(details);
  const sheet = readRecord(details.bottom_sheet_details);
  const expiry = readRecord(optional(sheet).expiry_config);
  const ctas = Object.entries(readRecord(details.cta_info)).filter(([, cta]) => isRecord(cta));
  return {
    type: HandoutTypes.STATIC_HANDOUTS,
    handoutItemSubtype: readText(details.handout_item_subtype),
    bottomSheetDetails: {
      heading: readText(sheet.heading),
      subHeading: readText(sheet.sub_heading),
      body: readTexts(sheet.body),
      labelColor: readText(sheet.label_color),
      labelName: readText(sheet.label_name),
      expiryConfig: { text: readText(expiry.text), expiryAt: readTime(expiry.expiry_at) },
    },
    ctaInfo: Object.fromEntries(ctas.map(([key, cta]) => [key, readCta(cta)])),
    eventProperties: readRecord(extras.event_properties),
    ttl: readNumber(extras.ttl),
    isDismissable: readFlag(extras.is_dismissible ?? true),
    isInterested: readFlag(details.is_interested),
    isExpired: readFlag(extras.is_expired),
  };
}

const READERS: Readonly<Record<number, (details: UnknownRecord, now: number) => HandoutDetails>> = {
  [HandoutTypes.VANTOR]: readVantor,
  [HandoutTypes.BATCH]: readBatch,
  [HandoutTypes.COMPETE]: readCompete,
  [HandoutTypes.STATIC_HANDOUTS]: readStatic,
};

export const readActivityCounts = (counts: UnknownRecord): ActivityCounts => ({
  enrolled: readNumber(counts.enroll_count),
  interested: readNumber(counts.interested_count),
});

/** Parses the service's list. Hidden items and unknown kinds are dropped; `unreadable` names broken ones. */
export function getHandouts(items: unknown, now: number) {
  checkFields('handouts', items, (list) => getHandouts(list, now));
  const handouts: HandoutRecord[] = [];
  const unreadable: string[] = [];
  for (const item of readRecords(items)) {
    const read = READERS[readNumber(item.object_type)];
    if (!read || !readFlag(optional(item).is_visibile_to_learner ?? true)) continue;
    const uid = readText(item.uid);
    if (!uid || !isRecord(item.object_details)) {
      unreadable.push(uid);
      continue;
    }
    const details = read(item.object_details, now);
    const hasBatch = optional(item).handout_content_type === BATCH_CONTENT;
    handouts.push({
      uid,
      details,
      presentedAt: readTime(item.presented_at),
      engagementCount: getEngagementCount(details, readActivityCounts(readRecord(item.user_activity_count))),
      isLoading: false,
      contentDetails: hasBatch ? readBatchFacts(readRecord(item.content_details)) : undefined,
    });
  }
  return { handouts, unreadable };
}

/** The first visible call to action of a static handout. */
export function getVisibleCta(details: HandoutDetails): (HandoutCta & { readonly key: string }) | undefined {
  if (!isStaticHandoutModel(details)) return undefined;
  const entry = Object.entries(details.ctaInfo).find(([, cta]) => cta.isVisible);
  return entry && { ...entry[1], key: entry[0] };
}

/** How many learners took the handout's action. */
export function getEngagementCount(
  details: HandoutDetails,
  { enrolled, interested }: ActivityCounts,
): number {
  if (isVantorHandoutModel(details)) return enrolled;
  if (!isStaticHandoutModel(details)) return interested;
  const type = getVisibleCta(details)?.type;
  if (type === UserActivity.ENROLL) return enrolled;
  return type === UserActivity.INTEREST ? interested : 0;
}

/** Whether the learner can close its sheet. Otherwise it stays until the educator goes on. */
export const isClosableHandout = ({ details }: HandoutRecord): boolean =>
  !isStaticHandoutModel(details) || details.isDismissable;

export function hasHandoutExpired({ details }: HandoutRecord, now = Date.now()): boolean {
  const limit = isVantorHandoutModel(details) ? details.expiringAt : undefined;
  return details.isExpired || (limit !== undefined && now >= limit);
}
