/*
 * Shows a lesson's formatted duration beside a clock icon, followed by its shortened view count.
 */
import type Lesson from '@kovani/app/models/course/Lesson';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvView } from '../primitives/KvPrimitives';
import { IconText } from './cardParts/IconText';

interface Props {
  readonly lesson: Lesson;
  readonly style?: StyleProp<ViewStyle>;
}

export function FeedItemViewsAndTime({ lesson, style }: Props) {
  const { duration, plays } = lesson;
  // With zero or unknown plays the separator is dropped too, so the duration stands alone instead
  // of being followed by "0 views".
  const views = plays ? ` · ${formatUtils.nFormatter(plays, 2)} views` : '';
  return (
    <KvView style={style}>
      <IconText glyph="time" text={formatUtils.getFormattedLessonDuration(duration) + views} />
    </KvView>
  );
}
