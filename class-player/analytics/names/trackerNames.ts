/** What the host app's analytics call the events and properties of a class, beside those of single features. */
export const MIXPANEL_EVENTS = { PLAYER_CONTROL: 'Player Control', ERROR: 'Error' } as const;

export const MIXPANEL_PROPERTIES = { TYPE: 'Type', VALUE: 'Value', MESSAGE: 'Message' } as const;
