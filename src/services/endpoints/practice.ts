import { path } from './address';

/** GET the practice topics under a goal, topic group or topic. */
export const practiceTopicsPath = (topologyUid: string) =>
  path`v1/quizzes/practice_session/topologies/?topology_uid=${topologyUid}`;
/** GET one practice topic, with the learner's latest session. */
export const practiceTopicPath = (topologyUid: string) =>
  path`v1/quizzes/practice_session/topology/?topology_uid=${topologyUid}`;
