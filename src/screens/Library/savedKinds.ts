import {
  ENTITY_TYPE_LESSON,
  ENTITY_TYPE_QUESTION,
  ENTITY_TYPE_TEST,
  type SavedEntity,
} from '@kovani/app/store/slices/save';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';

interface Goal {
  readonly uid: string;
  readonly name?: string;
}

/** For analytics: the goal that a page was opened with. Its name is known while the learner is in it. */
export const namedGoal = (uid: string, current: Goal | null): Goal =>
  current?.uid === uid ? current : { uid };

interface SavedKind {
  readonly entityType: SavedEntity;
  readonly title: string;
  readonly iconName: KvGlyph;
}

/** What a learner saves of a plan, as the messages after saving name it. */
export const SAVED_KINDS: readonly SavedKind[] = [
  { entityType: ENTITY_TYPE_LESSON, title: 'Sessions', iconName: 'play-circle' },
  { entityType: ENTITY_TYPE_TEST, title: 'Tests', iconName: 'notes-list' },
  { entityType: ENTITY_TYPE_QUESTION, title: 'Questions', iconName: 'help-outline' },
];

/** Sessions for a type that this version doesn't know. */
export const readSavedEntity = (value: unknown): SavedEntity =>
  SAVED_KINDS.find(({ entityType }) => entityType === Number(value))?.entityType ?? ENTITY_TYPE_LESSON;

export const titleOf = (type: SavedEntity) =>
  SAVED_KINDS.find(({ entityType }) => entityType === type)?.title ?? '';
