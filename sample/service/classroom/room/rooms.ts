/*
 * Gives a class its chat room and decides which features the room has.
 */
import { perClass } from '../Classroom';
import { openHouseFeature } from '../open-house/openHouseFeature';
import { isOpenHouse } from '../open-house/openHouses';
import { ChatRoom, type RoomFeature } from './ChatRoom';
import { chatFeature } from './chat';
import { doubtsFeature } from './doubts';
import { handsFeature } from './hands';
import { pollsFeature } from './polls';

const FEATURES: readonly RoomFeature[] = [chatFeature, pollsFeature, doubtsFeature, handsFeature];

/**
 * An open house gets its single feature instead of the usual four, not in addition to them.
 */
export const roomOf = perClass(
  (classroom) => new ChatRoom(classroom, isOpenHouse(classroom.uid) ? [openHouseFeature] : FEATURES),
);
