export * from './hosting';
export * from './reducer';
export * from './requests';
