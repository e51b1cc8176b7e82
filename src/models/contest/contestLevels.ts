import { readOptionalNumber, readRecord, readRecords, readText } from '@kovani/platform/read';

export interface RatingLevel {
  /** The lowest rating of the level. */
  readonly threshold_value: number;
  readonly label: string;
  readonly badge_image: string;
  readonly locked_badge_image: string;
  /** "#" and six hexadecimal digits. */
  readonly color: string;
  readonly text_color: string;
}

export interface RatingLevels {
  /** By rising threshold. */
  readonly levels: readonly RatingLevel[];
  readonly demo_block: { readonly title: string; readonly subtitle: string; readonly description: string };
}

export function readRatingLevels(response: unknown): RatingLevels {
  const { levels, demo_block } = readRecord(response);
  const { title, subtitle, description } = readRecord(demo_block);
  return {
    levels: readRecords(levels).flatMap((level) => {
      const threshold = readOptionalNumber(level.threshold_value);
      if (threshold === undefined) return [];
      return {
        threshold_value: Math.trunc(threshold),
        label: readText(level.label),
        badge_image: readText(level.badge_image),
        locked_badge_image: readText(level.locked_badge_image),
        color: readText(level.color),
        text_color: readText(level.text_color),
      };
    }),
    demo_block: { title: readText(title), subtitle: readText(subtitle), description: readText(description) },
  };
}

/** The last level whose threshold the rating has reached; -1 below the first. */
export const reachedLevelIndex = (rating: number, levels: readonly RatingLevel[]) =>
  levels.findLastIndex(({ threshold_value }) => threshold_value <= rating);

/** For showing a learner to others. Unrated learners, and those below the first level, get empty texts. */
export function getVantorBadgeAndLevelAndColor(rating = 0, levels: readonly RatingLevel[] = []) {
  const level = rating > 0 ? levels[reachedLevelIndex(rating, levels)] : undefined;
  return { badge: level?.badge_image ?? '', level: level?.label ?? '', color: level?.color ?? '' };
}

export interface LevelDetails {
  readonly previous?: RatingLevel;
  readonly current: RatingLevel;
  readonly next?: RatingLevel;
  /** 0 at the top level. */
  readonly nextLevelRatingDiff: number;
}

/** For a learner's own progress. Everybody is at least on the first level; null only without levels. */
export function getLevelDetails(rating = 0, levels: readonly RatingLevel[] = []): LevelDetails | null {
  const index = Math.max(0, reachedLevelIndex(rating, levels));
  const [previous, current, next] = [levels[index - 1], levels[index], levels[index + 1]];
  if (!current) return null;
  return { previous, current, next, nextLevelRatingDiff: next ? next.threshold_value - rating : 0 };
}
