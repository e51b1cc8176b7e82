/** Event and property names for the host app's analytics, except feature-specific ones. */
export const MIXPANEL_EVENTS = { PLAYER_CONTROL: 'Player Control', ERROR: 'Error' } as const;

export const MIXPANEL_PROPERTIES = { TYPE: 'Type', VALUE: 'Value', MESSAGE: 'Message' } as const;
