export { Main, MainOpenHouse } from './roots';
