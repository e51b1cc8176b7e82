/*
 * Turns untyped server responses about contests into readonly records. The readers pass their
 * input through `readRecord` or `readRecords` and then pick fields one by one, so that a missing
 * part ends as a default, undefined or an empty list. Upcoming and past contests share the fields
 * that `readBasics` picks, and `readBadges` serves both past contests and the earnings of one
 * contest. Numbers that stay optional let a caller tell an unknown value from a real 0.
 */
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

interface ContestBasics {
  readonly uid: string;
  readonly name: string;
  readonly starts_at: string;
  /** `uid` is the live quiz that runs the contest, `duration` is in minutes and `section` counts the rounds. */
  readonly quiz_details: {
    readonly uid: string;
    /**
     * `secondsToEnd` multiplies this by 60 and takes a missing duration as endless, so such a
     * contest never counts as over.
     */
    readonly duration?: number;
    readonly section?: number;
    readonly questions?: number;
  };
  readonly authorAvatars: readonly string[];
}

/**
 * The avatars follow the order of the authors, and an author without an image leaves an empty text
 * in the list.
 */
function readBasics(record: UnknownRecord): ContestBasics {
  const quiz = readRecord(record.quiz_details);
  return {
    uid: readText(record.uid),
    name: readText(record.name),
    starts_at: readText(record.starts_at),
    quiz_details: {
      uid: readText(quiz.uid),
      duration: readOptionalNumber(quiz.duration),
      section: readOptionalNumber(quiz.section),
      questions: readOptionalNumber(quiz.questions),
    },
    authorAvatars: readRecords(record.authors).map(({ avatar }) => readText(avatar)),
  };
}

export interface UpcomingContest extends ContestBasics {
  readonly code: string;
  readonly goal: { readonly uid: string; readonly name: string };
  /** Seconds before the start from which it can be joined. */
  readonly duration_for_join_cta?: number;
  /** Only an explicit 0 makes the contest free. */
  readonly enroll_credits?: number;
  readonly is_enrolled: boolean;
  /**
   * Never read from the response, which is why it starts as false. Once a changed record has it
   * true, `contestActionLabel` answers "Enrolling", even inside the join window.
   */
  readonly is_enrolling: boolean;
}

/** A goal without a next contest gets an empty record, or one with just a message. */
export function readUpcomingContest(response: unknown, goalUid = ''): UpcomingContest | null {
  const record = readRecord(response);
  // The uid decides, because an empty record and one with only a message are records too.
  if (!readText(optional(record).uid)) return null;
  // With `||` below, an empty goal uid falls back on `goalUid`: a contest without a goal that was
  // requested for "G1" is stored under "G1".
  const goal = readRecord(record.goal);
  return {
    ...readBasics(record),
    code: readText(record.code),
    goal: { uid: readText(goal.uid) || goalUid, name: readText(goal.name) },
    duration_for_join_cta: readOptionalNumber(record.duration_for_join_cta),
    enroll_credits: readOptionalNumber(record.enroll_credits),
    is_enrolled: readFlag(optional(record).is_enrolled),
    is_enrolling: false,
  };
}

export interface ContestBadge {
  readonly icon: string;
  readonly name: string;
  readonly description: string;
  readonly count: number;
}

export const readBadges = (value: unknown): readonly ContestBadge[] =>
  readRecords(value).map((badge) => ({
    icon: readText(badge.icon),
    name: readText(badge.name),
    description: readText(badge.description),
    count: readNumber(optional(badge).count, 1),
  }));

export interface PastContest extends ContestBasics {
  readonly is_result_available: boolean;
  readonly has_attempted: boolean;
  readonly rating?: number;
  readonly rank?: number;
  readonly badges: readonly ContestBadge[];
}

/**
 * `??` takes only null and undefined as a missing flag, so an explicit false still means that no
 * result is available.
 */
export const readPastContest = (record: UnknownRecord): PastContest => ({
  ...readBasics(record),
  // Without the flag, the results page tells.
  is_result_available: readFlag(record.is_result_available ?? true),
  has_attempted: readFlag(record.has_attempted),
  rating: readOptionalNumber(record.rating),
  rank: readOptionalNumber(record.rank),
  badges: readBadges(record.badges),
});

/** What one contest earned. */
export interface BadgesAndRating {
  /**
   * Undefined if the response has no rating record, which differs from a change of 0.
   */
  readonly rating?: { readonly rating: number; readonly change: number };
  readonly badges: readonly ContestBadge[];
}

export function readBadgesAndRating(response: unknown): BadgesAndRating {
  const { rating, badges } = readRecord(response);
  return {
    rating: isRecord(rating)
      ? { rating: readNumber(rating.rating), change: readNumber(rating.change) }
      : undefined,
    badges: readBadges(badges),
  };
}

export interface RatingPoint {
  /** In milliseconds. */
  readonly date: number;
  readonly value: number;
}

export interface ContestRating {
  readonly currentRating: number;
  readonly highestRating?: number;
  readonly last30DaysChange?: number;
  /** Over the last `days`. */
  readonly ratingChange?: number;
  /**
   * The window of `ratingChange`; 30 if the server doesn't say.
   */
  readonly days: number;
  readonly rank?: number;
  /** Oldest first. */
  readonly graph: readonly RatingPoint[];
}

export function readContestRating(response: unknown): ContestRating {
  const record = readRecord(response);
  return {
    // Without a rating, a learner is on the lowest level.
    currentRating: readNumber(record.current_rating),
    highestRating: readOptionalNumber(record.highest_rating),
    last30DaysChange: readOptionalNumber(record.last_30_days_change),
    ratingChange: readOptionalNumber(record.rating_change),
    days: readNumber(record.days, 30),
    rank: readOptionalNumber(record.rank),
    graph: readRecords(record.graph).flatMap(({ epoch, rating }) => {
      // A point needs both numbers. The comparison with undefined keeps a rating of 0, and the
      // epoch in seconds becomes milliseconds: 1,700,000,000 turns into 1,700,000,000,000. The
      // points aren't sorted here, so their order is the server's.
      const [seconds, value] = [readOptionalNumber(epoch), readOptionalNumber(rating)];
      return seconds === undefined || value === undefined ? [] : { date: seconds * 1000, value };
    }),
  };
}

/**
 * The block types that `readContestDetails` lets through. `ContestDetailBlock.type` is derived
 * from this list, so a further type has to be added here.
 */
const DETAIL_TYPES = ['rewards', 'format', 'syllabus', 'educators'] as const;

export interface ContestDetailBlock {
  readonly type: (typeof DETAIL_TYPES)[number];
  readonly heading: string;
  /** An educator's `header` is the name. */
  readonly items: readonly { readonly header: string; readonly content: string; readonly avatar: string }[];
}

export const readContestDetails = (response: unknown): readonly ContestDetailBlock[] =>
  readRecords(response).flatMap((block) => {
    // `find` returns the matching literal, which gives `type` its narrow type without a cast. A
    // block of an unknown type is dropped.
    const type = DETAIL_TYPES.find((known) => known === block.type);
    if (!type) return [];
    const items = readRecords(block.values).map((value) => {
      // Educators have a name in place of the texts.
      const { header, content, avatar, first_name, last_name } = optional(value);
      // `trim` removes the space that a missing first or last name would leave: "Asha" without a
      // last name stays "Asha".
      return {
        header:
          type === 'educators' ? `${readText(first_name)} ${readText(last_name)}`.trim() : readText(header),
        content: readText(content),
        avatar: readText(avatar),
      };
    });
    return [{ type, heading: readText(block.main_header), items }];
  });

function readHighlight(value: unknown) {
  const { appImage, app_data } = readRecord(value);
  const { title, subtitle } = readRecord(app_data);
  return { image: readText(appImage), title: readText(title), subtitle: readText(subtitle) };
}

/** The content server's texts and images for a goal's contest pages. */
export function readContestTexts(response: unknown) {
  // The header and the banner are undefined if they weren't sent, whereas the landing badge is
  // always an object, perhaps with empty texts. `remainingHighlights` is a single record, so it is
  // wrapped in a list to be appended after the other highlights.
  const { appHeader, appBanner, landingBadge, highlights, remainingHighlights } = readRecord(response);
  return {
    appHeader: isRecord(appHeader)
      ? {
          image: readText(appHeader.image),
          title: readText(appHeader.title),
          actionText: readText(appHeader.actionText),
          info: readRecords(appHeader.info).map(({ icon, text }) => ({
            icon: readText(icon),
            text: readText(text),
          })),
        }
      : undefined,
    appBanner: isRecord(appBanner)
      ? {
          title: readText(appBanner.title),
          description: readText(appBanner.description),
          actionText: readText(appBanner.actionText),
          image: readText(appBanner.image),
          badgeImage: readText(appBanner.badgeImage),
        }
      : undefined,
    landingBadge: readHighlight(landingBadge),
    highlights: [...readRecords(highlights), ...readRecords([remainingHighlights])].map(readHighlight),
  };
}

export type ContestTexts = ReturnType<typeof readContestTexts>;
