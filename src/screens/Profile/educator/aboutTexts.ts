/*
 * Turns a user profile into ready-made texts and figures for display, without drawing anything.
 * Rows and figures are built as lists in which a missing value gives an empty list, so it drops
 * out and callers need no checks of their own.
 */
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { cutText } from '@kovani/platform/text/characters';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';

export interface AboutRow {
  readonly icon: KvGlyph;
  /** Each line's lead words and its emphasised value. */
  readonly lines: readonly (readonly [lead: string, value: string])[];
}

/**
 * The order here is the order on screen, which is why type 3 comes last. The lead depends on
 * whether an entry is current; type 4 has no lead, and type 3 uses the same one in both cases.
 */
const CREDENTIALS = [
  { type: 1, icon: 'work', now: 'Works at ', before: 'Worked at ' },
  { type: 2, icon: 'dedications', now: 'Studies at ', before: 'Studied at ' },
  { type: 4, icon: 'star-circle-outline', now: '', before: '' },
  { type: 3, icon: 'location', now: 'Lives in ', before: 'Lives in ' },
] as const;

/**
 * Three names give "A, B and C", two give "A and B", and a single name stays as it is.
 */
const listText = (names: readonly string[]) =>
  names.length > 1 ? `${names.slice(0, -1).join(', ')} and ${names.at(-1)}` : names.join('');

export function aboutRows({ credentials = [], educatorSince, languages }: UserProfile): readonly AboutRow[] {
  const since = DateTimeUtils.formatDateMonthYear(educatorSince, 'full');
  // Each known type first gets a row, even with no entries. Only the first group of a type is
  // read, and groups of a type not in CREDENTIALS are ignored. A past entry of type 1 becomes
  // "Worked at " plus its title.
  const rows: AboutRow[] = [
    ...CREDENTIALS.map(({ type, icon, now, before }) => ({
      icon,
      lines: (credentials.find((group) => group.type === type)?.entries ?? []).map(
        ({ title, isCurrent }) => [isCurrent ? now : before, title] as const,
      ),
    })),
    { icon: 'credit', lines: educatorSince ? [['Kovani Educator since ', since]] : [] },
    { icon: 'language', lines: languages.length > 0 ? [['Knows ', listText(languages)]] : [] },
  ];
  // Removes the rows left without lines, so an icon never stands alone.
  return rows.filter(({ lines }) => lines.length > 0);
}

/**
 * The limit applies to the joined text, separators included: "Algebra" and "Sets" make 13
 * characters and stay whole.
 */
export function topicsText(topics: readonly string[], showFullTopics: boolean): string {
  const text = topics.join(', ');
  return showFullTopics || text.length <= 90 ? text : `${cutText(text, 100)}...show more`;
}

/** Educators of this type hold no live classes. */
const RECORDED_ONLY_TYPE = 1;

/**
 * Without statistics the list is empty, even if the profile has ratings.
 */
export function insights({ statistics, educatorType, upvotes, overallRating }: UserProfile) {
  if (!statistics) return [];
  const { commas, round } = formatUtils;
  // Returns a list of one or none for spreading. Only undefined is skipped, so a figure of 0 is
  // still shown.
  const figure = (value: number | undefined, label: string) =>
    value === undefined ? [] : [{ value: commas(value), label }];
  // Upvotes are rounded to a whole percentage, so 91.6 reads "92%". Unlike the figures above, an
  // overall rating of 0 is left out.
  return [
    ...figure(statistics.watchMinutes, 'Total watch mins'),
    ...figure(statistics.recentWatchMinutes, 'Watch mins (last 30 days)'),
    ...figure(statistics.lessonViews, 'Lesson views (lifetime)'),
    ...figure(statistics.recentLessonViews, 'Lesson views (last 30 days)'),
    ...(educatorType === RECORDED_ONLY_TYPE || upvotes === undefined
      ? []
      : [{ value: `${Math.round(upvotes)}%`, label: 'Live class rating' }]),
    ...(overallRating > 0 ? [{ value: `${round(overallRating, 1)}/5`, label: 'Overall rating' }] : []),
  ];
}
