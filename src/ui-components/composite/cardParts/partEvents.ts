import type { EventProps } from '../../primitives/KvPrimitives';

/** The analytics props of one part of a card: the card's UI key with the part's name appended. */
export const partEvents = ({ uiKey, eventData, eventRedirection }: EventProps, part: string): EventProps => ({
  uiKey: uiKey && `${uiKey}_${part}`,
  eventData,
  eventRedirection,
});
