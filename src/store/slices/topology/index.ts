export * from './actions';
export { topologyLists, updateReducer, updateReducerTopologyNodeChildrenCourses } from './lists';
export * from './reducer';
