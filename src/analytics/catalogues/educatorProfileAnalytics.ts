/*
 * Sends the events of an educator's profile and of the topic filters. Each sender is bound to a
 * key table that extends one common educator table, so a change to the common table reaches all
 * four. Callers pass the event name with every call, because the senders are not tied to one
 * event.
 */
import { type EventFields, eventSender } from '../eventProperties';
import { ANALYTICS_PROPERTY_KEYS, SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';

export const EDUCATOR_TYPE = 'KV Platform';

export const EDUCATOR_PROFILE_TAB_CLICKED = 'Educator - Profile Tab Clicked';
export const EDUCATOR_PROFILE_SHARED_EVENT = 'Educator - Profile Shared';
export const EDUCATOR_BATCH_CLICKED = 'Batch - Batch Clicked';
export const TOPIC_FILTERS_RESET_FILTERS_EVENT = 'Topic Filters - Reset Filters';
export const TOPIC_FILTERS_FILTERS_CLICKED_EVENT = 'Topic Filters - Filters Clicked';
export const TOPIC_FILTERS_FILTER_OPTION_SELECTED_EVENT = 'Topic Filters - Filter Option Selected';

/** The source value for events that start from an educator's profile. */
export const EDUCATOR_PROFILE_TAB_LPSS = 'Educator Profile';

export const EDUCATOR_SCREEN = 'Educator Profile';
export const SEE_ALL_CLASSES_SCREEN = 'See all Classes';
export const SEE_ALL_BATCHES = 'See all Batches';
export const SEE_ALL_TRIAL_CLASS = 'See all Trial Classes';

/**
 * The base of every table below. The educator's name takes its key from a different key collection
 * than the other fields.
 */
const educator = {
  educatorUID: KEYS.EDUCATOR_UID_SEG,
  educatorName: ANALYTICS_PROPERTY_KEYS.EDUCATOR_NAME_SC,
  goalId: KEYS.GOAL_ID_SEG,
  goalName: KEYS.GOAL_NAME_SEG,
  educatorType: KEYS.EDUCATOR_TYPE_SEG,
  currentScreen: KEYS.CURRENT_SCREEN_SEG,
};

const profile = {
  ...educator,
  lpss: KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG,
  isEmptyState: KEYS.IS_EMPTY_STATE_SEG,
  tab: KEYS.TAB_SEG,
};

/**
 * The two filter tables differ in one field: an opened filter reports `filterType`, a chosen
 * option `filterValueType`.
 */
const openedFilter = { ...educator, filterType: KEYS.FILTER_TYPE };
const chosenOption = { ...educator, filterValueType: KEYS.FILTER_VALUE_TYPE };

const sendProfileEvent = eventSender(profile);

export const educatorProfileAnalytics = {
  // The screen is set after the spread, so a `currentScreen` from the caller is overwritten here;
  // the filter senders keep the caller's value.
  sendEvent: (name: string, event: EventFields<typeof profile>): void =>
    sendProfileEvent(name, { ...event, currentScreen: EDUCATOR_SCREEN }),
  sendResetFiltersEvent: eventSender(educator),
  sendFilterClickedEvent: eventSender(openedFilter),
  sendFilterOptionSelectedEvent: eventSender(chosenOption),
} as const;
