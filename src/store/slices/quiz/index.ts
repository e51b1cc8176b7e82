export * from './attempts';
export * from './firstWeekTest';
export * from './reducer';
export * from './reports';
