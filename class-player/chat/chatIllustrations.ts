/*
 * Defines three drawings for the chat, each made of the same speech bubble path with a mark of its
 * own listed after it: dots, a cross or a tick.
 */
import { box, circle, type Drawing } from '@kovani/class-player/kit/Illustration';

const BUBBLE = `${box(14, 5, 44, 30, 7)}M26 35v8l9-8`;

export const EMPTY_CHAT: Drawing = [
  { d: BUBBLE, stroke: 'TEXT_TERTIARY' },
  { d: circle(26, 20, 2) + circle(36, 20, 2) + circle(46, 20, 2), fill: 'GREEN' },
];

export const CHAT_OFF: Drawing = [
  { d: BUBBLE, stroke: 'TEXT_TERTIARY' },
  { d: 'M30 14l12 12M42 14 30 26', stroke: 'RED' },
];

export const GUIDELINES: Drawing = [
  { d: BUBBLE, stroke: 'BLUE' },
  { d: 'M28 20l6 6 11-12', stroke: 'GREEN' },
];
