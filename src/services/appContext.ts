import { readPath, type UnknownRecord } from '@kovani/platform/read';

/**
 * What the app knows beyond its store: the learner and goal of this moment, and the servers' answers as
 * they came. Analytics events are filled from here.
 */

const ANSWERS_KEPT = 200;
const SCREENS_KEPT = 50;

let appData: UnknownRecord = {};
const answers = new Map<string, readonly object[]>();
const screens = new Map<string, UnknownRecord>();

export function storeAppContextData(data: UnknownRecord): void {
  appData = { ...appData, ...data };
}

/** The value at a key or a dotted path, such as "currentGoal.uid". */
export const getAppContextDataForKey = (path: string) => readPath(appData, path);

export const getCompleteAppData = () => ({ ...appData });

/**
 * Keeps the objects of one answer. The data key of each is the answer's label followed by its place in the
 * list. The oldest answers are forgotten.
 */
export function storeEventResponse(label: string, objects: readonly object[]): void {
  answers.set(label, objects);
  forgetOldest(answers, ANSWERS_KEPT);
}

export function getEventReponseForDataKey(dataKey: string): object | null {
  const [, label = '', place] = /^(.*__)(\d+)$/s.exec(dataKey) ?? [];
  return answers.get(label)?.[Number(place)] ?? null;
}

export const getFullEventResponse = (): UnknownRecord =>
  Object.fromEntries(
    [...answers].flatMap(([label, objects]) => objects.map((object, place) => [label + place, object])),
  );

function forgetOldest(kept: Map<string, unknown>, most: number): void {
  const [oldest] = kept.keys();
  if (kept.size > most && oldest !== undefined) kept.delete(oldest);
}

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
  forgetOldest(screens, SCREENS_KEPT);
}

export const getScreenReponseForScreenKey = (screenKey: string) => screens.get(screenKey) ?? null;

/** Forgets everything, as after a change of learner. */
export function clearAppContext(): void {
  appData = {};
  answers.clear();
  screens.clear();
}
