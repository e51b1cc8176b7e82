/*
 * Saves and unsaves classes, tests and questions, and holds the loaded lists of saved items and
 * the counts by goal. changeSavedContent is the full path: it sends one of the two requests and,
 * once that has succeeded, publishes the event for the content's type and reports to analytics. A
 * successful removal also takes the item out of a loaded list, while a new save appears there only
 * when the list is loaded again. The counts change only when fetchSaveStats succeeds.
 */
import { saveContentAnalytics } from '@kovani/app/analytics/catalogues/saveContentAnalytics';
import ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import {
  saveCountsPath,
  savedContentPath,
  savePath,
  unsavePath,
} from '@kovani/app/services/endpoints/library';
import {
  EVENT_BUS_REFRESH_SAVED_LESSONS_LIST,
  EVENT_BUS_REFRESH_SAVED_QUESTIONS_LIST,
  EVENT_BUS_REFRESH_SAVED_TESTS_LIST,
  eventBus,
} from '@kovani/app/services/eventBus';
import { readNumber, readOptionalNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';
import { type ListFlags, mapRows, pagedList } from '../lists/pagedList';
import type { SuccessAction, Thunk } from '../requestAction';
import { type ByKey, entryOf, reducerOf, withEntry } from '../sliceTools';

/** Types of saveable content, with the server's ids. */
export const ENTITY_TYPE_LESSON = 1 as const;
export const ENTITY_TYPE_TEST = 2 as const;
export const ENTITY_TYPE_QUESTION = 3 as const;
export type SavedEntity = typeof ENTITY_TYPE_LESSON | typeof ENTITY_TYPE_TEST | typeof ENTITY_TYPE_QUESTION;

interface SaveBody {
  readonly object_uid: string;
  readonly entity_type: SavedEntity;
}

/**
 * Both directions share the body and differ in type, path and flag. The optimistic part names the
 * item by its uid and gives the flag's new and former value: a save has value true and previous
 * false. The former value is taken as the opposite of the new one, not read from the state.
 */
const saveRequest = (type: string, url: () => string, isSaved: boolean) =>
  defineRequest(type, {
    url,
    body: (content: SaveBody) => content,
    confirm: 'unnecessary',
    optimistic: ({ object_uid }) => ({
      subject: object_uid,
      flag: 'isSaved',
      value: isSaved,
      previous: !isSaved,
    }),
  });

export const addToSavedList = saveRequest('live/ADD_TO_SAVE', savePath, true);
export const removeFromSavedList = saveRequest('live/REMOVE_FROM_SAVE', unsavePath, false);

/**
 * Keyed by entity type, so changeSavedContent finds the event by lookup; a new member of
 * SavedEntity needs an entry here too.
 */
const refreshEvents = {
  [ENTITY_TYPE_LESSON]: EVENT_BUS_REFRESH_SAVED_LESSONS_LIST,
  [ENTITY_TYPE_TEST]: EVENT_BUS_REFRESH_SAVED_TESTS_LIST,
  [ENTITY_TYPE_QUESTION]: EVENT_BUS_REFRESH_SAVED_QUESTIONS_LIST,
} as const;

interface SavedContent {
  readonly uid: string;
  readonly entityType: SavedEntity;
  readonly title: string;
}

/** Saves or unsaves a class, test or question, then notifies open lists and analytics. */
export const changeSavedContent =
  (
    { uid, entityType, title }: SavedContent,
    isSaved: boolean,
    goal: { readonly uid?: string; readonly name?: string } | null,
  ): Thunk<Promise<SuccessAction | undefined>> =>
  async (dispatch) => {
    const body = { object_uid: uid, entity_type: entityType };
    const response = await dispatch(isSaved ? addToSavedList(body) : removeFromSavedList(body));
    // A failed request resolves with undefined. Returning here keeps lists from refreshing and
    // analytics from counting a change that was refused.
    if (!response) return undefined;
    eventBus.publish(refreshEvents[entityType]);
    const { sendSaveContent, sendUnsaveContent } = saveContentAnalytics;
    (isSaved ? sendSaveContent : sendUnsaveContent)(goal, entityType, uid, title);
    return response;
  };

/** Calls back after each save and each removal. */
export const onSavedContentChange = (listener: () => void) =>
  Object.values(refreshEvents).map((event) => eventBus.subscribe(event, listener));

/** Loads the goal's saved counts by content type. */
export const fetchSaveStats = defineRequest('live/FETCH_SAVE_STATS', {
  url: (goalUid: string) => saveCountsPath(goalUid),
  read(response): SavedCounts {
    const { lessons, tests, questions } = readRecord(response);
    return {
      [ENTITY_TYPE_LESSON]: readOptionalNumber(lessons),
      [ENTITY_TYPE_TEST]: readOptionalNumber(tests),
      [ENTITY_TYPE_QUESTION]: readOptionalNumber(questions),
    };
  },
});

export type SavedItem = ProgrammeItem | QuizQuestion;

/**
 * Type 3 becomes a QuizQuestion built from the value's own fields; the others become a
 * ProgrammeItem, named 'Test' for type 2 and 'Lesson' for the rest. is_saved is set to true
 * whatever the row says, because the rows come from the saved list.
 */
function readSavedItem({ entity_type, value }: UnknownRecord): SavedItem | undefined {
  const type = readNumber(entity_type);
  const item =
    type === ENTITY_TYPE_QUESTION
      ? new QuizQuestion({ ...readRecord(value), is_saved: true })
      : new ProgrammeItem({ type: type === ENTITY_TYPE_TEST ? 'Test' : 'Lesson', value, is_saved: true });
  // Without a uid, a later removal could not find the item in the list.
  return item.uid ? item : undefined;
}

export const savedContent = pagedList({
  name: 'savedContent',
  request: 'live/FETCH_SAVED_LIST',
  url: (goalUid: string, entityType: SavedEntity, keyword: string) =>
    savedContentPath(goalUid, entityType, keyword),
  readRow: readSavedItem,
}).updateOn(
  removeFromSavedList.on({
    // Returning undefined drops the row. The match is by uid alone, whatever goal, type or keyword
    // the list was loaded for.
    success: (list, { object_uid }) => mapRows(list, (item) => (item.uid === object_uid ? undefined : item)),
  }),
);

type SavedCounts = Readonly<Record<SavedEntity, number | undefined>>;

interface SaveState {
  /** By goal. */
  readonly savedCount: ByKey<SavedCounts>;
}

export const saveReducer = reducerOf<SaveState>(
  { savedCount: {} },
  {
    ...fetchSaveStats.on({
      // Replaces the counts of this goal and keeps those of the others.
      success: (state, goalUid, counts) => ({ savedCount: withEntry(state.savedCount, goalUid, counts) }),
    }),
  },
);

export const selectSavedCount = ({ save }: { readonly save: SaveState }, goalUid: string) =>
  entryOf(save.savedCount, goalUid);

// Agreed names (see `ListFlags`)
export const fetchAllSavedItems = (
  goalUid: string,
  entityType: SavedEntity,
  keyword = '',
  ...flags: ListFlags
) => savedContent.get(flags, goalUid, entityType, keyword);
