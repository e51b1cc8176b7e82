import type { StoryActions } from '@kovani/app/components/stories/FeedStoryCard/FeedStoryCard';
import { storyOf } from '@kovani/app/models/feed/FeedStory';
import type TopologyNode from '@kovani/app/models/topology/TopologyNode';
import type User from '@kovani/app/models/User';
import { selectCurrentGoal, selectUser } from '@kovani/app/store/slices/user';
import {
  type EventRedirection,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readRecord, readRecords } from '@kovani/platform/read';
import type { ReactNode } from 'react';
import { useSelector } from 'react-redux';
import { GoalTopics } from './GoalTopics';
import { RecommendedEducators } from './RecommendedEducators';
import { StoryItem } from './StoryItem';
import { ZelraMasthead } from './ZelraMasthead';

export interface FeedItemActions {
  readonly story: StoryActions;
  readonly onSaveTipPress: () => void;
  readonly onSeeAllTopics: () => void;
  readonly onTopicPress: (topic: TopologyNode) => void;
  readonly onProfilePress: (username: string) => void;
  readonly onFollowPress: (educator: User) => void;
  readonly onFollowTipPress: () => void;
  readonly onLearnMorePress: () => void;
  readonly eventRedirection: EventRedirection;
}

interface Props {
  /** A raw feed item: its type and data. */
  readonly item: unknown;
  readonly actions: FeedItemActions;
  /** The story whose save button gets the tooltip. */
  readonly tippedStoryUid?: string;
  /** Whether the follow tooltip may be shown. */
  readonly isFollowTipDue: boolean;
  readonly hasSpaceBelowEducators: boolean;
  readonly renderHeader: () => ReactNode;
}

/** Renders nothing for unknown item types. */
export function FeedItem(props: Props) {
  const { bgV3 } = useKvTheme().colors;
  const content = useContent(props);
  return content && <KvView style={[END, { borderBottomColor: bgV3 }]}>{content}</KvView>;
}

function useContent({ item, actions, tippedStoryUid, ...props }: Props): ReactNode {
  const username = useSelector(selectUser)?.username;
  const goalName = useSelector(selectCurrentGoal)?.name ?? '';
  const { type, data } = readRecord(item);
  switch (type) {
    case 'story': {
      const story = storyOf(data);
      return (
        <StoryItem
          story={story}
          actions={actions.story}
          enableDelete={Boolean(username) && story.author.username === username}
          onSaveTipPress={story.uid === tippedStoryUid ? actions.onSaveTipPress : undefined}
        />
      );
    }
    case 'topology':
      return (
        <GoalTopics topics={data} onSeeAll={actions.onSeeAllTopics} onTopicPress={actions.onTopicPress} />
      );
    case 'recommended_educators':
      return (
        readRecords(data).length > 0 && (
          <RecommendedEducators
            educators={data}
            goalName={goalName}
            onProfilePress={actions.onProfilePress}
            onFollowPress={actions.onFollowPress}
            isTipDue={props.isFollowTipDue}
            onTipPress={actions.onFollowTipPress}
            hasSpaceBelow={props.hasSpaceBelowEducators}
          />
        )
      );
    case 'zelra_masthead':
      return (
        <ZelraMasthead
          eventRedirection={actions.eventRedirection}
          onLearnMorePress={actions.onLearnMorePress}
        />
      );
    case 'header':
      return props.renderHeader();
    default:
      return null;
  }
}

const END = { borderBottomWidth: T.SPACING_TINY };
