import { readPath, type UnknownRecord } from '../utils/read';

/**
 * What the app knows beyond its store: the learner and goal of this moment, and the servers' answers as
 * they came. Analytics events are filled from here.
 */

const ANSWERS_KEPT = 200;
const SCREENS_KEPT = 50;

let appData: UnknownRecord = {};
const answers: ReadonlyMap<string, unknown>[] = [];
const screens = new Map<string, UnknownRecord>();

export function storeAppContextData(data: UnknownRecord): void {
  appData = { ...appData, ...data };
}

/** The value at a key or a dotted path, such as "currentGoal.uid". */
export const getAppContextDataForKey = (path: string) => readPath(appData, path);

export const getCompleteAppData = () => ({ ...appData });

/** Keeps the labelled objects of one answer by their data keys; the oldest answers are forgotten. */
export function storeEventResponse(objects: ReadonlyMap<string, unknown>): void {
  answers.push(objects);
  if (answers.length > ANSWERS_KEPT) answers.shift();
}

export const getEventReponseForDataKey = (dataKey: string) =>
  answers.findLast((objects) => objects.has(dataKey))?.get(dataKey) ?? null;

export const getFullEventResponse = (): UnknownRecord =>
  Object.fromEntries(answers.flatMap((objects) => [...objects]));

/** Short names of some addresses, the first that fits; any other address is its own name. */
const answerNames: readonly (readonly [RegExp, string])[] = [
  [/v1\/subscriptions\/refer-prompt\//, 'subscription_refer_prompt'],
  [/v1\/kzelra\/subscription\/goal_static_card\//, 'goal_static_card'],
  [/v1\/kzelra\/subscription_faqs\/learn_more\//, 'faq_learn_more'],
  [/v2\/subscriptions\//, 'goal_subscription'],
  [/v2\/kzelra\/subscription\/goals\//, 'zelra_goals'],
  [/v1\/gamification\/learner\/xp\/level_details\//, 'practice_level_details'],
  [/v1\/user\/\S+\/live_classes_stats\//, 'zelra_educator_profile'],
  [/v1\/kzelra\/programmes\/\S+\/details\//, 'zelra_course_details'],
];

/** Keeps an answer for the screen that asked for it. */
export function storeScreenContextResponse(screenKey: string, address: string, answer: unknown): void {
  const place = address.split('?')[0];
  if (!place) return;
  const name = answerNames.find(([pattern]) => pattern.test(place))?.[1] ?? place;
  const earlier = screens.get(screenKey);
  // A screen that still loads something moves to the end, so that the longest idle one is forgotten.
  screens.delete(screenKey);
  screens.set(screenKey, { ...earlier, [name]: answer });
  const [oldest] = screens.keys();
  if (screens.size > SCREENS_KEPT && oldest !== undefined) screens.delete(oldest);
}

export const getScreenReponseForScreenKey = (screenKey: string) => screens.get(screenKey) ?? null;

/** Forgets everything, as after a change of learner. */
export function clearAppContext(): void {
  appData = {};
  answers.length = 0;
  screens.clear();
}
