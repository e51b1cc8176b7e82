import { path } from './address';

// Not confirmed by the servers' team yet: practiceTopicsPath, practiceTopicPath

/** GET what can be practised below a goal, topic group or topic. */
export const practiceTopicsPath = (topologyUid: string) =>
  path`v1/quizzes/practice_session/topologies/?topology_uid=${topologyUid}`;
/** GET one of them, with the learner's latest session. */
export const practiceTopicPath = (topologyUid: string) =>
  path`v1/quizzes/practice_session/topology/?topology_uid=${topologyUid}`;
