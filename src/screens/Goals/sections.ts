/** A section above the per-topic courses. */
export type Section = 'courses' | 'lists' | 'preferences' | 'topCourses' | 'topics';

const WITH_LISTS = new Map<string, readonly Section[]>([
  ['Control', ['courses', 'topics']],
  ['Test1', ['lists', 'topics']],
  ['Test2', ['lists', 'topics', 'courses']],
  ['Test3', ['courses', 'topics', 'lists']],
]);

/** The order of sections, given the experiment variation and whether the node has lists. */
export const sectionsFor = (variation: string, hasLists: boolean): readonly Section[] =>
  hasLists ? (WITH_LISTS.get(variation) ?? ['topics']) : ['courses', 'topics'];
