/*
 * Renders a headed list of topics with a button that expands or shortens it. It holds no state:
 * the caller owns isOpen and changes it in onToggle, so the list stays expanded for as long as the
 * caller says so.
 */
import type TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import { GoalTopicItem } from '@kovani/app/ui-components/composite/GoalTopicItem';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

/** With fewer topics the list is hidden, since their courses follow directly. */
const MIN_TOPICS = 4;

interface Props {
  readonly title: string;
  readonly topics: readonly TopologyNodeDetails[];
  readonly isOpen: boolean;
  readonly onToggle: () => void;
  readonly onPress: (topic: TopologyNodeDetails) => void;
}

/** A node's topics; shows the first few until expanded. */
export function TopicList({ title, topics, isOpen, onToggle, onPress }: Props) {
  const { success } = useKvTheme().colors;
  // With 3 topics nothing is drawn, heading included. With 4 all of them show and no button is
  // needed, and with 5 the first 4 show above the button.
  if (topics.length < MIN_TOPICS) return null;
  const hasToggle = topics.length > MIN_TOPICS;
  const shown = isOpen ? topics : topics.slice(0, MIN_TOPICS);
  // The last row drops its divider only when it ends the section. If the button follows, the
  // divider stays to separate the two.
  return (
    <>
      <SectionHeading icon="continue-learning" text={title} />
      <KvView style={STYLES.list}>
        {shown.map((topic, index) => (
          <GoalTopicItem
            key={topic.uid}
            showIcon={false}
            hideDivider={!hasToggle && index === shown.length - 1}
            topic={topic}
            onPress={onPress}
          />
        ))}
      </KvView>
      {hasToggle && (
        <KvTouchable accessibilityState={{ expanded: isOpen }} onPress={onToggle} style={STYLES.toggle}>
          <P bold text={isOpen ? 'VIEW LESS' : 'VIEW ALL'} style={{ color: success }} />
        </KvTouchable>
      )}
    </>
  );
}

/**
 * The const assertion keeps values such as 'center' as literal types, which style props require.
 * Only the button's text depends on the theme, so its colour is set inline.
 */
const STYLES = {
  list: { paddingHorizontal: T.SPACING_SMALL },
  toggle: { minHeight: 48, alignItems: 'center', justifyContent: 'center' },
} as const;
