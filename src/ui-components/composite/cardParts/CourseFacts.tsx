/*
 * Joins whichever facts a course has into a single line, with the star rating as a separate
 * element in front. Missing facts leave no stray bullets behind.
 */
import type Course from '@kovani/app/models/course/Course';
import type { StyleProp, ViewStyle } from 'react-native';
import { useTimed } from '../../layout/useTimed';
import { KvView } from '../../primitives/KvPrimitives';
import { Span } from '../../primitives/texts';
import { Ratings } from '../Ratings';
import { lastUpdatedText, viewsText } from './courseTexts';

interface Props {
  readonly course: Course;
  readonly style?: StyleProp<ViewStyle>;
}

/** One line with a course's rating, views and last update. */
export function CourseFacts({ course, style }: Props) {
  const updated = useTimed(() => lastUpdatedText(course));
  // Empty texts are dropped before joining, so a bullet stands only between two facts that exist.
  const facts = [viewsText(course), updated].filter(Boolean).join(BULLET);
  // Only a missing rating hides the stars; a rating of 0 still counts as one.
  const hasRating = course.avgRating !== undefined;
  return (
    <KvView style={[ROW, style]}>
      {hasRating && <Ratings rating={course.avgRating} showStarFirst showRatingsCount={false} />}
      <Span text={hasRating && facts ? BULLET + facts : facts} numberOfLines={1} style={SHRINKING} />
    </KvView>
  );
}

const ROW = { flexDirection: 'row', alignItems: 'center' } as const;
/** Non-breaking spaces, so that they don't collapse into one. */
const BULLET = '\u00a0\u00a0•\u00a0\u00a0';

const SHRINKING = { flexShrink: 1 };
