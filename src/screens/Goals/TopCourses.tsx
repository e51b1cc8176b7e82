/*
 * Shows up to five courses in a carousel with dots for the current position. The carousel reports
 * the card it snaps to, and that index, held in state, moves the active dot.
 */
import type Course from '@kovani/app/models/course/Course';
import { CardCarousel } from '@kovani/app/ui-components/lists/CardCarousel';
import { PagerDots } from '@kovani/app/ui-components/lists/PagerDots';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useState } from 'react';
import { CARD_WIDTH, CourseCardWithThumbnailBackground } from './CourseCardWithThumbnailBackground';

interface Props {
  readonly courses: readonly Course[];
  readonly onPress: (course: Course) => void;
  readonly onEducatorPress: (username: string) => void;
}

/** A carousel of a topic's top courses. */
export function TopCourses({ courses, onPress, onEducatorPress }: Props) {
  // Must stay above the early return below, since React needs the same hooks in the same order on
  // every render.
  const [activeTopCourse, setActiveTopCourse] = useState(0);
  // The dots count this shortened array and not courses: 7 courses give 5 cards and 5 dots, while
  // a single course gives no dots.
  const shown = courses.slice(0, 5);
  if (shown.length === 0) return null;
  return (
    <KvView style={STYLES.block}>
      <CardCarousel
        data={shown}
        keyOf={({ uid }) => uid}
        itemWidth={CARD_WIDTH + GAP}
        onSnapToItem={setActiveTopCourse}
        renderItem={(course) => (
          <CourseCardWithThumbnailBackground
            course={course}
            onPress={onPress}
            onEducatorPress={onEducatorPress}
            style={STYLES.card}
          />
        )}
      />
      {shown.length > 1 && <PagerDots noOfDots={shown.length} activeDot={activeTopCourse} />}
    </KvView>
  );
}

/**
 * Each card has half the gap on either side, so a card takes CARD_WIDTH + GAP in total, which is
 * the itemWidth the carousel gets. With a gap of 8, that is 4 on each side; change both together
 * or the snapping drifts.
 */
const GAP = T.SPACING_TINY;

const STYLES = {
  block: { gap: T.SPACING_XSMALL, paddingVertical: T.SPACING_SMALL },
  card: { marginHorizontal: GAP / 2 },
} as const;
