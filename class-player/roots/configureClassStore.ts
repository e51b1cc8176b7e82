import { createSocketMiddleware } from '@kovani/class-player/socket/socketMiddleware';
import { type ClassStore, createClassReducer } from '@kovani/class-player/store/classState';
import { createPlayerStore } from '@kovani/class-player/store/playerStore';
import type { ClassData } from '@kovani/class-player/store/slices/classData';
import { createSocketRouters } from './socketRouters';

/** The store of one attempt at a class. */
export const configureClassStore = (seed: ClassData): ClassStore =>
  createPlayerStore(createClassReducer(seed), createSocketMiddleware(createSocketRouters()));
