import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { Title } from '../primitives/texts';

interface Props {
  readonly topic?: string;
  /** The dot's colour. */
  readonly color?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/** A topic name with its colour dot, for dark backgrounds. */
export function TopicTag({ topic = 'demo', color = T.COLOR_HEADING_BLACK, style }: Props) {
  return (
    <KvView style={[STYLES.row, style]}>
      <KvView style={[STYLES.dot, { backgroundColor: color }]} />
      <Title text={topic} numberOfLines={1} ellipsizeMode="tail" style={STYLES.topic} />
    </KvView>
  );
}

const STYLES = {
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: T.SPACING_SMALL_ORIGINAL },
  dot: { width: scaledSize(10), height: scaledSize(10), borderRadius: T.SPACING_DWARF },
  topic: { maxWidth: scaledSize(100), marginLeft: T.SPACING_TINY, color: T.COLOR_WHITE },
} as const;
