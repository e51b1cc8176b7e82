import { readPath, type UnknownRecord } from '@kovani/platform/read';

/** Context for analytics events, kept outside the store: the current learner and goal, and raw responses. */

const MAX_RESPONSES = 200;
const SCREENS_KEPT = 50;

let appData: UnknownRecord = {};
const responses = new Map<string, readonly object[]>();
const screens = new Map<string, UnknownRecord>();

export function storeAppContextData(data: UnknownRecord): void {
  appData = { ...appData, ...data };
}

/** The value at a key or a dotted path, such as "currentGoal.uid". */
export const getAppContextDataForKey = (path: string) => readPath(appData, path);

export const getCompleteAppData = () => ({ ...appData });

/**
 * Caches the objects of one response, evicting the oldest responses. Each object's data key is the response's
 * label followed by its index.
 */
export function storeEventResponse(label: string, objects: readonly object[]): void {
  responses.set(label, objects);
  forgetOldest(responses, MAX_RESPONSES);
}

export const getResponseLabels = (): readonly string[] => [...responses.keys()];

export const hasEventResponse = (label: string) => responses.has(label);

export function getEventReponseForDataKey(dataKey: string): object | null {
  const [, label = '', place] = /^(.*__)(\d+)$/s.exec(dataKey) ?? [];
  return responses.get(label)?.[Number(place)] ?? null;
}

export const getFullEventResponse = (): UnknownRecord =>
  Object.fromEntries(
    [...responses].flatMap(([label, objects]) => objects.map((object, place) => [label + place, object])),
  );

function forgetOldest(kept: Map<string, unknown>, most: number): void {
  const [oldest] = kept.keys();
  if (kept.size > most && oldest !== undefined) kept.delete(oldest);
}

/** Short names for some URLs; the first match wins. Any other URL is its own name. */
const responseNames: readonly (readonly [RegExp, string])[] = [
  [/v1\/subscriptions\/refer-prompt\//, 'subscription_refer_prompt'],
  [/v1\/kzelra\/subscription\/goal_static_card\//, 'goal_static_card'],
  [/v1\/kzelra\/subscription_faqs\/learn_more\//, 'faq_learn_more'],
  [/v2\/subscriptions\//, 'goal_subscription'],
  [/v2\/kzelra\/subscription\/goals\//, 'zelra_goals'],
  [/v1\/gamification\/learner\/xp\/level_details\//, 'practice_level_details'],
  [/v1\/user\/\S+\/live_classes_stats\//, 'zelra_educator_profile'],
  [/v1\/kzelra\/programmes\/\S+\/details\//, 'zelra_course_details'],
];

/** Caches a response for the screen that requested it. */
export function storeScreenContextResponse(screenKey: string, url: string, response: unknown): void {
  const place = url.split('?')[0];
  if (!place) return;
  const name = responseNames.find(([pattern]) => pattern.test(place))?.[1] ?? place;
  const earlier = screens.get(screenKey);
  // Re-insert the screen, so that the least recently used one is evicted first.
  screens.delete(screenKey);
  screens.set(screenKey, { ...earlier, [name]: response });
  forgetOldest(screens, SCREENS_KEPT);
}

export const getScreenReponseForScreenKey = (screenKey: string) => screens.get(screenKey) ?? null;

/** Call when the learner changes. */
export function clearAppContext(): void {
  appData = {};
  responses.clear();
  screens.clear();
}
