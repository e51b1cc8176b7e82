import TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import { readFlag } from '@kovani/platform/read';
import {
  type ByKey,
  entryOf,
  failureOf,
  type Handlers,
  type RequestFamily,
  reducerOf,
  requestOf,
  successOf,
  withEntry,
} from '../../sliceTools';
import * as types from './actionTypes';

const { requests } = types;

interface TopologyState {
  /** Every node that was loaded, by uid. */
  readonly topologyNodeSelf: ByKey<TopologyNodeDetails>;
  readonly selfLoading: boolean;
  readonly childrenLoading: boolean;
  /** The goal screen asks for the goal's feed languages when it opens. */
  readonly showLanguageNoticeInGoal: boolean;
}

const loadingChildren = (family: RequestFamily): Handlers<TopologyState> => ({
  [requestOf(family)]: (state) => ({ ...state, childrenLoading: true }),
  [successOf(family)]: (state) => ({ ...state, childrenLoading: false }),
  [failureOf(family)]: (state) => ({ ...state, childrenLoading: false }),
});

export const topologyReducer = reducerOf<TopologyState>(
  { topologyNodeSelf: {}, selfLoading: false, childrenLoading: false, showLanguageNoticeInGoal: false },
  {
    [requestOf(requests.LOAD_NODE)]: (state) => ({ ...state, selfLoading: true }),
    [successOf(requests.LOAD_NODE)]: (state, { uid, result }) => ({
      ...state,
      selfLoading: false,
      topologyNodeSelf: withEntry(state.topologyNodeSelf, uid, new TopologyNodeDetails(result)),
    }),
    [failureOf(requests.LOAD_NODE)]: (state) => ({ ...state, selfLoading: false }),
    ...loadingChildren(requests.LOAD_NODE_CHILDREN),
    ...loadingChildren(requests.LOAD_NODE_CHILDREN_COURSES),
    [types.SHOW_LANGUAGE_NOTICE]: (state, { isShown }) => ({
      ...state,
      showLanguageNoticeInGoal: readFlag(isShown),
    }),
  },
);

export interface TopologyRootState {
  readonly topology: TopologyState;
}

export const selectTopologyNode = ({ topology }: TopologyRootState, uid: string) =>
  entryOf(topology.topologyNodeSelf, uid);
/** Whether any node or its children are loading. */
export const selectIsTopologyLoading = ({ topology }: TopologyRootState) =>
  topology.selfLoading || topology.childrenLoading;
