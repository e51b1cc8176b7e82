/*
 * Sends the click events of the syllabus tab and its cards, each through a sender bound to its own
 * key table; both accept a null goal.
 */
import { eventSender } from '../eventProperties';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';

export const SYLLABUS_TAB_CLICKED = 'Syllabus Tab Clicked';
export const SYLLABUS_CARD_CLICKED = 'Syllabus Card Clicked';

const goalKeys = { uid: KEYS.GOAL_ID_SEG, name: KEYS.GOAL_NAME_SEG };
/**
 * Here `uid` and `name` are the syllabus node's, so the goal's fields carry a prefix, unlike in
 * `goalKeys`.
 */
const cardKeys = {
  goalUid: KEYS.GOAL_ID_SEG,
  goalName: KEYS.GOAL_NAME_SEG,
  uid: KEYS.QUIZ_TOPOLOGY_ID_SEG,
  level: KEYS.QUIZ_TOPOLOGY_LEVEL_SEG,
  name: KEYS.QUIZ_TOPOLOGY_NAME_SEG,
};

type Goal = { readonly uid: string; readonly name: string } | null;

const sendGoal = eventSender(goalKeys, '');
const sendCard = eventSender(cardKeys, '');

export const SyllabusEvents = {
  sendSyllabusTabClicked: (goal: Goal): void => sendGoal(SYLLABUS_TAB_CLICKED, goal ?? {}),
  sendSyllabusCardClicked: (goal: Goal, uid: string, level: 'Topic Group' | 'Topic', name: string): void =>
    sendCard(SYLLABUS_CARD_CLICKED, { goalUid: goal?.uid, goalName: goal?.name, uid, level, name }),
} as const;
