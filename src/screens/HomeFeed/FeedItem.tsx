/*
 * Chooses the component that draws one row of the feed. An instance of `FeedStory` becomes a
 * `StoryItem`; anything else is a block, drawn by its `type` inside a view with a thick line
 * below. The shared actions object is taken apart here, so that the components receive just the
 * callbacks they need.
 */
import FeedStory from '@kovani/app/models/feed/FeedStory';
import type { FeedBlock, FeedItem as Item } from '@kovani/app/models/feed/feedItems';
import {
  type EventRedirection,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ReactNode } from 'react';
import type { FeedItemActions } from './feedItemActions';
import { GoalTopics } from './GoalTopics';
import { RecommendedEducators } from './RecommendedEducators';
import { StoryItem } from './StoryItem';
import { ZelraMasthead } from './ZelraMasthead';

interface Props {
  readonly item: Item;
  readonly actions: FeedItemActions;
  readonly eventRedirection: EventRedirection;
  /** The story whose save button gets the tooltip. */
  readonly tippedStoryUid?: string;
  /** Whether the follow tooltip may be shown. */
  readonly isFollowTipDue: boolean;
  readonly hasSpaceBelowEducators: boolean;
  /**
   * Called for a block of type 'header', which lets the header be a row among the items.
   */
  readonly renderHeader: () => ReactNode;
}

export function FeedItem(props: Props) {
  const { item, actions, tippedStoryUid } = props;
  const { bgV3 } = useKvTheme().colors;
  // The test goes by class, not by fields: a plain object copied from a story would be drawn as a
  // block. It also narrows the type, so `renderBlock` accepts the item.
  if (!(item instanceof FeedStory)) {
    return <KvView style={[END, { borderBottomColor: bgV3 }]}>{renderBlock(item, props)}</KvView>;
  }
  // Just the story whose uid matches gets the tip's handler; for the others it is undefined.
  return (
    <StoryItem
      story={item}
      actions={actions.story}
      onSaveTipPress={item.uid === tippedStoryUid ? actions.onSaveTipPress : undefined}
    />
  );
}

function renderBlock(block: FeedBlock, { actions, ...props }: Props): ReactNode {
  // A new block type needs its own case here, since without one the row would be an empty view
  // with a border.
  switch (block.type) {
    case 'topology':
      return (
        <GoalTopics
          topics={block.topics}
          onSeeAll={actions.onSeeAllTopics}
          onTopicPress={actions.onTopicPress}
        />
      );
    case 'recommended_educators':
      return (
        <RecommendedEducators
          educators={block.educators}
          onProfilePress={actions.onProfilePress}
          onFollowPress={actions.onFollowPress}
          isTipDue={props.isFollowTipDue}
          onTipPress={actions.onFollowTipPress}
          hasSpaceBelow={props.hasSpaceBelowEducators}
        />
      );
    case 'zelra_masthead':
      return (
        <ZelraMasthead
          eventRedirection={props.eventRedirection}
          onLearnMorePress={actions.onLearnMorePress}
        />
      );
    case 'header':
      return props.renderHeader();
  }
}

const END = { borderBottomWidth: T.SPACING_TINY };
