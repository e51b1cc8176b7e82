/*
 * Lists a goal's topics under a heading with a button for seeing them all. It keeps no state: both
 * kinds of press go straight to the parent's callbacks.
 */
import type TopologyNode from '@kovani/app/models/topology/TopologyNode';
import { GoalTopicItem } from '@kovani/app/ui-components/composite/GoalTopicItem';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly topics: readonly TopologyNode[];
  readonly onSeeAll: () => void;
  readonly onTopicPress: (topic: TopologyNode) => void;
}

/**
 * Topics keep the order they arrive in, and the last one drops its divider: of four, the one at
 * index 3. With no topics, the heading and the button still appear.
 */
export const GoalTopics = ({ topics, onSeeAll, onTopicPress }: Props) => (
  <KvView style={STYLES.block}>
    <KvView style={STYLES.heading}>
      <H2 text="Topics" />
      <Button noBorder type="hollow" size="wrapText" label="See all" onPress={onSeeAll} />
    </KvView>
    {topics.map((topic, index) => (
      <GoalTopicItem
        key={topic.uid}
        showIcon={false}
        hideDivider={index === topics.length - 1}
        topic={topic}
        onPress={onTopicPress}
      />
    ))}
  </KvView>
);

/**
 * `paddingBottom` overrides the general padding on that side, so the last topic ends at the
 * block's edge.
 */
const STYLES = {
  block: { padding: T.SPACING_SMALL, paddingBottom: 0 },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
} as const;
