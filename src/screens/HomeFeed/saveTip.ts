import FeedStory from '@kovani/app/models/feed/FeedStory';
import { selectMarked } from '@kovani/app/store/marks';
import { selectCurrentGoal, selectLaunchProperties } from '@kovani/app/store/slices/user';
import { selectUserFeed } from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';

/** The kinds of stories that can be saved. */
const SAVEABLE_KINDS = { Course: 'course', List: 'list', Lesson: 'lesson' } as const;

type Content = FeedStory['content'];

const isSaveable = (
  content: Content,
): content is Extract<Content, { readonly kind: keyof typeof SAVEABLE_KINDS }> =>
  Object.hasOwn(SAVEABLE_KINDS, content.kind);

/** Undefined for a story that can't be saved. */
export const saveableNoun = (content: Content) =>
  isSaveable(content) ? SAVEABLE_KINDS[content.kind] : undefined;

/** The first story that the learner could save gets the tooltip, until it is dismissed. */
export function selectTippedStory(state: RootState): string | undefined {
  if (selectLaunchProperties(state).initial_save_tip_shown) return undefined;
  for (const item of selectUserFeed(state, selectCurrentGoal(state)?.uid ?? '').results) {
    if (!(item instanceof FeedStory) || !isSaveable(item.content)) continue;
    if (!selectMarked(state, item.content.object).isSaved) return item.uid;
  }
  return undefined;
}
