/*
 * Shows a feed card for each sample story and two topic rows, all under one Redux Provider so that
 * connected components find a store. The stories come ready-made from `sample`, one per kind, and
 * their handlers do nothing.
 */
import TopologyNode from '@kovani/app/models/topology/TopologyNode';
import {
  FeedStoryCard,
  type StoryActions,
} from '@kovani/app/ui-components/composite/FeedStoryCard/FeedStoryCard';
import { GoalTopicItem } from '@kovani/app/ui-components/composite/GoalTopicItem';
import { Provider } from 'react-redux';
import { createTestStore } from '../../testStore';
import { Example } from '../Example';
import { sample } from '../sampleModels';
import { LONG_NAME } from '../sampleTexts';

/**
 * Created at module level, so re-rendering Examples keeps the same store and its state.
 */
const { store } = createTestStore();

const nothing = () => {};

/**
 * Cards can call any of these handlers without leaving the kit or changing a story.
 */
const actions: StoryActions = {
  gotoProfile: nothing,
  goToReportScreen: nothing,
  deleteStory: nothing,
  toggleThumbUp: nothing,
  onPress: nothing,
  onSharePress: nothing,
  onSavePress: nothing,
  onPollAnswer: nothing,
  gotoCourse: nothing,
  playCourse: nothing,
  playLesson: nothing,
  gotoLesson: nothing,
  gotoList: nothing,
  gotoQuiz: nothing,
  gotoPlayerActivity: nothing,
  gotoUrl: nothing,
  openDocument: nothing,
};

/**
 * Has a course count, while the topic built inside Examples has a long name and no count.
 */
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
