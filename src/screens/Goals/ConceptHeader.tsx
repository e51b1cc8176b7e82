import type TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { TopicAndSortCard } from './TopicAndSortCard';

interface Props {
  /** The selected sort order. */
  readonly order: string;
  /** The concept's children. */
  readonly topics: readonly TopologyNodeDetails[];
  readonly onOrderPress: () => void;
  readonly onTopicPress: (topic: TopologyNodeDetails) => void;
}

export function ConceptHeader({ order, topics, onOrderPress, onTopicPress }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <>
      {topics.length > 0 && (
        <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.topics}>
          {topics.map((topic) => (
            <TopicAndSortCard
              key={topic.uid}
              id={topic.uid}
              title={topic.name}
              subTitle={topic.courseCount}
              onPress={() => onTopicPress(topic)}
              style={styles.topic}
            />
          ))}
        </KvScrollView>
      )}
      <KvView style={styles.heading}>
        <H3 text="Courses" style={styles.title} />
        <KvTouchable accessibilityLabel={`Order: ${order}`} onPress={onOrderPress} style={styles.order}>
          <Icon kvIcon name="filter-list" size="mid" color="heading" />
          <P bold color="primary" text={order.toUpperCase()} numberOfLines={1} />
          <Icon kvIcon name="arrow-drop-down" size="mid" color="heading" />
        </KvTouchable>
      </KvView>
    </>
  );
}

const sheets = themedSheets((colors) => ({
  topics: { gap: T.SPACING_TINY, padding: T.SPACING_SMALL, paddingBottom: 0 },
  topic: { borderWidth: T.BORDER_WIDTH, borderColor: colors.halfGrey },
  heading: { flexDirection: 'row', alignItems: 'center', paddingLeft: T.SPACING_SMALL },
  title: { flex: 1 },
  order: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_MINIMUM,
    minHeight: 48,
    paddingHorizontal: T.SPACING_SMALL,
  },
}));
