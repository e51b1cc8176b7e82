/** A part of a page above its topics' courses. */
export type Section = 'courses' | 'lists' | 'topCourses' | 'topics';

const WITH_LISTS = new Map<string, readonly Section[]>([
  ['Control', ['courses', 'topics']],
  ['Test1', ['lists', 'topics']],
  ['Test2', ['lists', 'topics', 'courses']],
  ['Test3', ['courses', 'topics', 'lists']],
]);

/** The parts of a page in their order, by the learner's variation and by whether the place has lists. */
export const sectionsFor = (variation: string, hasLists: boolean): readonly Section[] =>
  hasLists ? (WITH_LISTS.get(variation) ?? ['topics']) : ['courses', 'topics'];
