export {
  updateLessonDownloadStatus as updateLessonDownloadStatusInTopologyNodeChildrenCourses,
  updateLessonDownloadStatus as updateLessonDownloadStatusInTopologyNodeCourses,
} from '../user';
export * from './actions';
export { topologyLists, updateReducer, updateReducerTopologyNodeChildrenCourses } from './lists';
export * from './reducer';
