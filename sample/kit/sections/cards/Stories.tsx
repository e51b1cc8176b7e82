/*
 * Shows one card per kind of story and two topic rows inside a Provider, with the shared idle
 * handlers in place of real story actions. The story's uid is the React key, so uids must differ
 * between kinds.
 */
import { FeedStoryCard } from '@kovani/app/components/stories/FeedStoryCard/FeedStoryCard';
import TopologyNode from '@kovani/app/models/topology/TopologyNode';
import { GoalTopicItem } from '@kovani/app/ui-components/composite/GoalTopicItem';
import { Provider } from 'react-redux';
import { createSampleStore } from '../../../sampleStore';
import { Example } from '../../Example';
import { idleStoryActions as actions, sample } from '../../sampleModels';
import { LONG_NAME } from '../../sampleTexts';

/**
 * One store for the life of the module; making it inside Examples would give the cards a fresh
 * store on every render.
 */
const { store } = createSampleStore();

const topic = new TopologyNode({ uid: 'T1', name: 'Cell Biology', courses_count: 12 });

export function Examples() {
  return (
    <Provider store={store}>
      <Example wide title="FeedStoryCard">
        {sample.stories.map((story) => (
          <FeedStoryCard key={story.uid} story={story} actions={actions} />
        ))}
      </Example>
      <Example title="GoalTopicItem">
        <GoalTopicItem topic={topic} />
        <GoalTopicItem
          hideDivider
          showIcon={false}
          topic={new TopologyNode({ uid: 'T2', name: LONG_NAME })}
        />
      </Example>
    </Provider>
  );
}
