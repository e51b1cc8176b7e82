import { readLevel } from '@kovani/app/models/practice/level';
import * as api from '@kovani/app/services/endpoints/practice';
import {
  readFlag,
  readList,
  readNumber,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';
import { combineReducers } from 'redux';
import { defineAction, defineRequest } from '../../defineRequest';
import { responsesOf } from '../../responsesOf';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';

export interface Board {
  readonly goalUid: string;
  /** Days; -1 means all time. */
  readonly duration: number;
}

const boardKey = ({ goalUid, duration }: Board) => `${goalUid}_${duration}`;

export const fetchLeaderboardSelfDetails = defineRequest('practiceSet/FETCH_LEADERBOARD_SELF_DETAILS', {
  url: ({ goalUid, duration }: Board) => api.ownXpPath(goalUid, duration),
  read: (response) => ({
    score: readOptionalNumber(readRecord(response).xp),
    percentile: readNumber(readRecord(response).percentile),
    level: readLevel(readPath(response, 'total_xp_details.level')),
  }),
  quiet: true,
});

const GRAPH_POINTS = 100;

export const fetchLeaderboardGraphDetails = defineRequest('practiceSet/FETCH_LEADERBOARD_GRAPH_DETAILS', {
  url: ({ goalUid, duration }: Board) => api.xpGraphPath(goalUid, duration, GRAPH_POINTS),
  read(response) {
    const graph = readRecord(response);
    return {
      heights: readList(graph.y_axis).map((height) => readNumber(height)),
      ownIndex: readNumber(graph.index_to_which_user_belongs_to),
      percentile: readOptionalNumber(graph.percentile),
    };
  },
  quiet: true,
});

function readReminder(response: unknown) {
  const { is_active, daily_goal, daily_reminder_at } = readRecord(response);
  return {
    is_active: readFlag(is_active),
    daily_goal: readText(daily_goal),
    daily_reminder_at: readText(daily_reminder_at),
  };
}

export const getPracticeReminderDetails = defineRequest('practiceSet/GET_REMINDER_DETAILS', {
  url: (goalUid: string) => api.practiceReminderPath(goalUid),
  quiet: true,
  read: readReminder,
});

export const deletePracticeReminder = defineRequest('practiceSet/DELETE_REMINDER', {
  url: (goalUid: string) => api.practiceReminderPath(goalUid),
  method: 'del',
  confirm: 'unnecessary',
});

export const clearPracticeReminderDetails = defineAction('practiceSet/CLEAR_REMINDER_DETAILS');

/** Resolves to whether the card that offers a reminder may show. */
export const getPracticeReminderCardInfo = defineRequest('practiceSet/GET_REMINDER_CARD_INFO', {
  url: (goalUid: string) => api.reminderCardPath(goalUid),
  quiet: true,
  read: (response) => readFlag(readRecord(response).is_displayable),
});

function readFeedbackForm(response: unknown) {
  const { uid, choices } = readRecord(response);
  return {
    uid: readText(uid),
    /** Liked, then disliked. */
    choices: readRecords(choices).map(({ id, options }) => ({
      id: readNumber(id),
      options: readRecords(options).map(({ dataKey: _, ...option }) => ({
        ...option,
        id: readNumber(option.id),
        name: readText(option.name),
      })),
    })),
  };
}

type PracticeFeedbackForm = ReturnType<typeof readFeedbackForm>;

export const fetchPracticeFeedbackData = defineRequest('practiceSet/FETCH_FEEDBACK_DATA', {
  url: () => api.practiceFeedbackPath(),
  read: readFeedbackForm,
});

export const progressReducer = combineReducers({
  leaderboardSelf: responsesOf(fetchLeaderboardSelfDetails, boardKey),
  leaderboardGraphDetails: responsesOf(fetchLeaderboardGraphDetails, boardKey),
  practiceReminderCardInfo: responsesOf(getPracticeReminderCardInfo),
  practiceReminderDetails: reducerOf<ByKey<ReturnType<typeof readReminder>>>(
    {},
    {
      ...getPracticeReminderDetails.on({ success: withEntry }),
      ...clearPracticeReminderDetails.on(() => ({})),
      ...deletePracticeReminder.on({
        success(map, goalUid) {
          const stored = entryOf(map, goalUid);
          return withEntry(map, goalUid, stored && { ...stored, is_active: false });
        },
      }),
    },
  ),
  practiceFeedbackData: reducerOf<PracticeFeedbackForm | null>(
    null,
    fetchPracticeFeedbackData.on({ success: (_state, _params, form) => form }),
  ),
});

interface Root {
  readonly practiceSet: { readonly progress: ReturnType<typeof progressReducer> };
}

export const selectOwnXp = ({ practiceSet }: Root, board: Board) =>
  entryOf(practiceSet.progress.leaderboardSelf, boardKey(board));
export const selectXpGraph = ({ practiceSet }: Root, board: Board) =>
  entryOf(practiceSet.progress.leaderboardGraphDetails, boardKey(board));
export const selectPracticeReminder = ({ practiceSet }: Root, goalUid: string) =>
  entryOf(practiceSet.progress.practiceReminderDetails, goalUid);
export const selectShowsReminderCard = ({ practiceSet }: Root, goalUid: string) =>
  entryOf(practiceSet.progress.practiceReminderCardInfo, goalUid) === true;
export const selectPracticeFeedbackForm = ({ practiceSet }: Root) =>
  practiceSet.progress.practiceFeedbackData;
