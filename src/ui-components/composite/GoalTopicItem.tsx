/*
 * Renders one pressable row for a topic: its name, an optional course count, an optional chevron
 * and a divider. The view holds no state of its own. Render picks the styles from the `theme`
 * prop, and a press passes the same topic object back through `onPress`.
 */
import type TopologyNode from '@kovani/app/models/topology/TopologyNode';
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { Divider } from '../layout/Divider';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { Span, Title } from '../primitives/texts';
import { ContentCard } from './cards/ContentCard';

interface Props<Topic extends TopologyNode = TopologyNode> extends ThemedProps {
  readonly topic: Topic;
  onPress?(topic: Topic): void;
  readonly showIcon?: boolean;
  readonly hideDivider?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

class GoalTopicItemView extends ContentCard<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'goal_topic_item', 'Component Name': 'GoalTopicItem' };
  }

  /**
   * As an arrow field this keeps `this` when passed to the touchable, and it reads the props at
   * press time, so a re-rendered row reports its current topic. Without `onPress` a press does
   * nothing.
   */
  private readonly open = () => this.props.onPress?.(this.props.topic);

  override render() {
    // The two flags default in opposite ways: leaving out `showIcon` keeps the chevron, and
    // leaving out `hideDivider` keeps the divider. A course count of 0 is still shown, as just
    // `undefined` hides it.
    const { theme, topic, showIcon = true, hideDivider, style } = this.props;
    const styles = sheets(theme);
    return (
      <KvTouchable accessibilityRole="link" onPress={this.open} style={[styles.item, style]}>
        <KvView style={styles.line}>
          <KvView style={[styles.texts, !showIcon && styles.apart]}>
            <Title text={topic.name} numberOfLines={3} ellipsizeMode="tail" style={styles.name} />
            {topic.courseCount !== undefined && <Span text={topic.courseCount} numberOfLines={1} />}
          </KvView>
          {showIcon && <Icon kvIcon name="chevron-right" color="heading" />}
        </KvView>
        {!hideDivider && <Divider />}
      </KvTouchable>
    );
  }
}

/**
 * `apart` applies without the chevron: name and count then share a line at opposite ends instead
 * of being stacked.
 */
const sheets = themedSheets((colors) => ({
  item: { backgroundColor: colors.bg },
  line: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, paddingVertical: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  apart: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: T.SPACING_SMALL,
  },
  name: { flexShrink: 1, fontFamily: T.AVERTA_FONT_SEMI_BOLD },
}));

/** List row for a child topic of a goal or topic, with its course count. */
export const GoalTopicItem = withKvTheme(GoalTopicItemView);
