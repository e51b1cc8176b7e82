export * from './reducer';
export * from './requests';
