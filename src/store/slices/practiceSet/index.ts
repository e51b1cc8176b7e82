import { combineReducers } from 'redux';
import { freePracticeReducer, freeQuestionsReducer, quickQuestionsReducer } from './freePractice';
import { levelReducer } from './level';
import { progressReducer } from './progress';
import { sessionReducer } from './sessions';
import { topicsReducer } from './topics';

export type { PracticeTopic, PracticeTopicData } from '@kovani/app/models/practice/topics';
export * from './freePractice';
export * from './level';
export * from './progress';
export * from './sessions';
export * from './topics';

const RESET = 'practiceSet/RESET';

export const resetPracticeSet = () => ({ type: RESET });

const parts = combineReducers({
  gtpFreePractice: freePracticeReducer,
  freePracticeQuestions: freeQuestionsReducer,
  d7PracticeQuestions: quickQuestionsReducer,
  level: levelReducer,
  progress: progressReducer,
  session: sessionReducer,
  topics: topicsReducer,
});

export const practiceSetReducer: typeof parts = (state, action) =>
  parts(action.type === RESET ? undefined : state, action);
