/*
 * Names the analytics events and properties for posting a doubt and viewing its solution, built
 * from plain string lists.
 */
import { byName, inLowerCase } from '@kovani/class-player/utils/byName';

export const doubtEvents = byName('DOUBTS_DOUBT_POSTED', 'DOUBTS_SOLUTION_VIEWED');

export const doubtProperties = inLowerCase(
  'DOUBTS_IS_IMAGE_PRESENT',
  'DOUBT_TEXT_TYPE',
  'DOUBT_CHAR_COUNT',
  'DOUBT_SOURCE',
  'LEARNER_NOTES_NOTE_UID',
  'DOUBT_UPVOTE_COUNT',
  'DOUBT_SOLUTION_VIEWED_MEDIUM',
);
