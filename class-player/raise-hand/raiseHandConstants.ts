/** Values of the raise-hand analytics properties. */

export const RAH_SOURCE = { INVITE: 'RAH Tab', INVITE_CARD: 'Other Tab' } as const;

/**
 * The only values that reportLowered accepts: the first for the learner's own 'lower', the second
 * when the switch goes off.
 */
export const LAH_SOURCE = { LEARNER: 'Learner', EDUCATOR_DISABLED: 'Educator disabled' } as const;

/**
 * Chosen through END_SOURCES, from 'hangUp', 'dropped' and 'leave' in this order.
 */
export const CALL_END_SOURCE = {
  LEARNER: 'Learner Ended',
  EDUCATOR_DISCONNECTED: 'Educator Disconnect',
  LEARNER_LEFT: 'Learner Left',
} as const;

export const BOTTOM_SHEET_BANNER_TITLE = { RAH_NUDGE: 'RAH nudge' } as const;

export const BOTTOM_SHEET_BANNER_TYPE = { RAH_NUDGE: 'RAH nudge' } as const;
