import { path } from './address';

/** GET one goal, topic or concept of the syllabus. */
export const topologyNodePath = (uid: string) => path`v1/topology/users/${uid}/`;
