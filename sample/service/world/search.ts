/*
 * Keeps one flat list of everything that can be found and answers queries from it. The list is
 * built once, when the module loads, so popularity and names are those of that moment. Each entry
 * carries its words already split by wordsOf, and search splits the query in the same way, so that
 * both sides compare alike. similarNames works apart from the list, on syllabus names only, and
 * tolerates misspellings, which search doesn't.
 */
import { type Course, programmes } from './courses';
import {
  type CourseCollection,
  courseCollections,
  type FreeCourse,
  type FreeLesson,
  freeCourses,
} from './freeContent';
import { allNodes, GOAL, goalOf, type SyllabusNode } from './goals';
import type { Language } from './languages';
import { type Educator, educators } from './people';

/** What a search finds, by kind. */
type Found =
  | { readonly kind: 'course'; readonly thing: FreeCourse }
  | { readonly kind: 'lesson'; readonly thing: FreeLesson }
  | { readonly kind: 'programme'; readonly thing: Course }
  | { readonly kind: 'educator'; readonly thing: Educator }
  | { readonly kind: 'place'; readonly thing: SyllabusNode }
  | { readonly kind: 'list'; readonly thing: CourseCollection };

export type SearchEntry = Found & {
  readonly label: string;
  readonly words: readonly string[];
  readonly language: Language | null;
  readonly goal_uid: string | null;
  /** How much it is watched or followed. */
  readonly popularity: number;
};

/**
 * Marks count as parts of a word, since Hindi vowel signs would otherwise cut words apart.
 * "Grade-10 Physics" gives "grade", "10" and "physics".
 */
const wordsOf = (text: string) =>
  text
    .toLowerCase()
    .split(/[^\p{Letter}\p{Mark}\p{Number}]+/u)
    .filter(Boolean);

function entry(
  found: Found,
  label: string,
  more: string,
  goal_uid: string | null,
  popularity: number,
  language: Language | null = null,
): SearchEntry {
  // `more` widens what finds the entry, but only the label can lift it to the top of the results.
  return { ...found, label, words: wordsOf(`${label} ${more}`), goal_uid, popularity, language };
}

const nameOf = ({ first_name, last_name }: Educator) => `${first_name} ${last_name}`;

const contentsOf = ({ name, children }: SyllabusNode) =>
  [name, ...children.map((concept) => concept.name)].join(' ');

const entries: readonly SearchEntry[] = [
  ...freeCourses.flatMap((thing) => {
    const { name, author, topic, goal, view_count, language, lessons } = thing;
    const more = `${nameOf(author)} ${topic.name} ${goal.name}`;
    // Only the course gets the names of the topic's concepts, so a search for a concept isn't
    // flooded with all its lessons. Lessons also count a hundredth of the views, which ranks them
    // below their course.
    return [
      entry({ kind: 'course', thing }, name, `${more} ${contentsOf(topic)}`, goal.uid, view_count, language),
      ...lessons.map((lesson) =>
        entry({ kind: 'lesson', thing: lesson }, lesson.title, more, goal.uid, view_count / 100, language),
      ),
    ];
  }),
  ...programmes.map((thing) => {
    const { name, authors, topic, goal, language } = thing;
    const more = `${authors.map(nameOf).join(' ')} ${contentsOf(topic)} ${goal.name}`;
    return entry({ kind: 'programme', thing }, name, more, goal.uid, 10_000, language);
  }),
  ...educators.map((thing) =>
    entry({ kind: 'educator', thing }, nameOf(thing), thing.subjects.join(' '), null, thing.followers_count),
  ),
  ...allNodes().map((thing) =>
    entry(
      { kind: 'place', thing },
      thing.name,
      '',
      goalOf(thing)?.uid ?? null,
      thing.level === GOAL ? 90_000 : 0,
    ),
  ),
  ...courseCollections.map((thing) =>
    entry({ kind: 'list', thing }, thing.name, thing.goal.name, thing.goal.uid, 500),
  ),
];

/** Finds entries in which each word of the query is the start of a word. The best match comes first. */
export function search(query: string): readonly SearchEntry[] {
  const wanted = wordsOf(query);
  // Without this, an empty query would match every entry, because `every` is true for an empty
  // list.
  if (wanted.length === 0) return [];
  // "phy mot" finds "Physics Motion" through its words, but only "physics mot" also begins the
  // label and so ranks 0. Popularity decides between equal ranks.
  const rankOf = ({ label }: SearchEntry) => (label.toLowerCase().startsWith(wanted.join(' ')) ? 0 : 1);
  return entries
    .filter(({ words }) => wanted.every((start) => words.some((word) => word.startsWith(start))))
    .toSorted((one, other) => rankOf(one) - rankOf(other) || other.popularity - one.popularity);
}

/** The edit distance between two words. */
function distance(one: string, other: string): number {
  // Holds the distances from the letters of `one` read so far to each beginning of `other`. Before
  // the first letter, that is the number of letters to add.
  let row = Array.from({ length: other.length + 1 }, (_, index) => index);
  for (const [at, letter] of [...one].entries()) {
    const next = [at + 1];
    for (const [index, otherLetter] of [...other].entries()) {
      const exchanged = (row[index] ?? 0) + (letter === otherLetter ? 0 : 1);
      // The cheapest of exchanging or keeping a letter, dropping one from `one`, and adding one
      // from `other`.
      next.push(Math.min(exchanged, (row[index + 1] ?? 0) + 1, (next[index] ?? 0) + 1));
    }
    row = next;
  }
  return row.at(-1) ?? 0;
}

/** Names of syllabus nodes that are spelt almost like the query. */
export function similarNames(query: string): readonly string[] {
  const text = query.trim().toLowerCase();
  const names = new Set(allNodes().map(({ name }) => name));
  return [...names].filter((name) => {
    const difference = distance(text, name.toLowerCase());
    // One slip is allowed for every three letters, up to three. "phisics" has seven letters and is
    // one away from "physics", so it passes; queries under three letters find nothing. An exact
    // match is left out, as it needs no suggestion.
    return difference > 0 && difference <= Math.min(3, text.length / 3);
  });
}
