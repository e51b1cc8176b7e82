export * from './answerDelivery';
export * from './answers';
export * from './attempts';
export * from './firstWeekTest';
export * from './loadOrKeepQuiz';
export * from './reducer';
export * from './reports';
