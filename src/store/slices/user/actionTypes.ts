import { requestFamilies } from '../../sliceTools';

/** The types of the slice's requests by name; each entry is ready to be an action's `types`. */
export const requests = requestFamilies('user', [
  'ME',
  'UPDATE_USER_DETAILS',
  'VERIFY_PHONE_NUMBER',
  'VERIFY_PHONE_OTP',
  'UNLOCK_FREE_PLAN',
  'REPORT_BUG',
  'CHECK_ACCESS_CONTROL',
  'GET_SPECIAL_CLASS_CONSUMPTION',
  'GET_SPECIAL_CLASS_LIMIT',
  'ACTIVATE_EXPERIMENT',
  'GET_EXP_TIME_STAMPS',
  'FETCH_TALK_STATUS',
  'FETCH_TALK_QUESTIONS',
  'ADD_TALK_REQUEST',
  'SEND_TALK_ANSWER',
  'FETCH_GENERAL_PREFERENCES',
  'UPDATE_GENERAL_PREFERENCE',
  'LOAD_CREDIT_LOGS',
  'LOAD_WATCH_HISTORY',
  'LOAD_COMPLETED_COURSES',
]);

export const [, ME_SUCCESS] = requests.ME;

// What the host app tells
export const SET_LAUNCH_PROPERTIES = 'user/SET_LAUNCH_PROPERTIES';
export const UPDATE_LAUNCH_PROPERTIES = 'user/UPDATE_LAUNCH_PROPERTIES';
export const SET_LAUNCH_ACCESS_CONTROL = 'user/SET_LAUNCH_ACCESS_CONTROL';
export const UPDATE_ME_FROM_HOST = 'user/UPDATE_ME_FROM_HOST';

// Goals
export const SET_CURRENT_GOAL = 'user/SET_CURRENT_GOAL';
export const SET_FEED_GOAL = 'user/SET_FEED_GOAL';

// The learner, changed on the phone alone
export const SET_CONTACT_DATA = 'user/SET_CONTACT_DATA';
export const SET_IS_ANONYMOUS = 'user/SET_IS_ANONYMOUS';
export const ADD_CREDITS = 'user/ADD_CREDITS';
export const UNLOCK_PLATFORM = 'user/UNLOCK_PLATFORM';
export const CHANGE_ACCESS_CONTROL = 'user/CHANGE_ACCESS_CONTROL';

// What the screens share
export const SET_DISPLAY_FLAG = 'user/SET_DISPLAY_FLAG';
export const REFRESH_SCHEDULE = 'user/REFRESH_SCHEDULE';
export const SET_EXP_TIME_STAMPS = 'user/SET_EXP_TIME_STAMPS';
export const RESET_EXPERIMENTS = 'user/RESET_EXPERIMENTS';
export const CLEAR_TALK = 'user/CLEAR_TALK';
export const SAVE_TALK_STATUS = 'user/SAVE_TALK_STATUS';
export const SAVE_SALES_LEAD = 'user/SAVE_SALES_LEAD';

// The learner's lists
export const RESET_WATCH_HISTORY = 'user/RESET_WATCH_HISTORY';
export const RESET_COMPLETED_COURSES = 'user/RESET_COMPLETED_COURSES';
export const TOGGLE_WATCH_HISTORY_BOOKMARK = 'user/TOGGLE_WATCH_HISTORY_BOOKMARK';
export const TOGGLE_COMPLETED_COURSE_BOOKMARK = 'user/TOGGLE_COMPLETED_COURSE_BOOKMARK';
export const UPDATE_WATCH_HISTORY_DOWNLOADS = 'user/UPDATE_WATCH_HISTORY_DOWNLOADS';
export const UPDATE_COMPLETED_COURSES_DOWNLOADS = 'user/UPDATE_COMPLETED_COURSES_DOWNLOADS';
export const UPDATE_LESSON_DOWNLOAD_STATUS = 'user/UPDATE_LESSON_DOWNLOAD_STATUS';
