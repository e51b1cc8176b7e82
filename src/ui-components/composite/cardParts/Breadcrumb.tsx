import type { StyleProp, ViewStyle } from 'react-native';
import { CourseTag } from '../../labels/CourseTag';
import { StatSubText } from '../../labels/StatSubText';
import { KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { Span } from '../../primitives/texts';

interface Props {
  readonly language: string;
  /** The concept or goal. */
  readonly place: string;
  /** The older style, which keeps the original letter case. */
  readonly isLarge?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** The language and topic line above a title. */
export function Breadcrumb({ language, place, isLarge = false, style }: Props) {
  return (
    <KvView style={[ROW, style]}>
      {language ? <CourseTag text={language.toUpperCase()} size="small" courseExp={!isLarge} /> : null}
      {isLarge ? (
        <Span text={place} numberOfLines={1} ellipsizeMode="tail" style={SHRINKING} />
      ) : (
        <StatSubText text={place.toUpperCase()} style={SHRINKING} />
      )}
    </KvView>
  );
}

const ROW = { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY } as const;
const SHRINKING = { flexShrink: 1 };
