/*
 * Shows recommended courses in a snapping carousel, with the position in the title and, for more
 * than one course, as dots. The carousel reports a new slide, which is stored as state and feeds
 * both indicators. The card itself comes from renderCourse.
 */
import type { SyllabusCourseItem } from '@kovani/app/store/slices/syllabus';
import { CardCarousel } from '@kovani/app/ui-components/lists/CardCarousel';
import { PagerDots } from '@kovani/app/ui-components/lists/PagerDots';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { type ReactNode, useState } from 'react';
import { SectionTitle } from './SectionTitle';

interface Props {
  readonly courses: readonly SyllabusCourseItem[];
  readonly renderCourse: (item: SyllabusCourseItem) => ReactNode;
}

/** Shows a topic's recommended courses one at a time. */
export function CoursesForYou({ courses, renderCourse }: Props) {
  // Kept as reported and clamped below: at index 4 of 5 courses, a refresh down to 3 gives index 2
  // and the title "3/3".
  const [carouselIndex, onSlideChange] = useState(0);
  // A refresh can return fewer courses than before.
  const index = Math.min(carouselIndex, courses.length - 1);
  return (
    <>
      <SectionTitle text="Courses for you" detail={`${index + 1}/${courses.length}`} />
      <CardCarousel
        data={courses}
        keyOf={({ uid }) => uid}
        itemWidth={CARD_WIDTH + GAP}
        onSnapToItem={onSlideChange}
        renderItem={(item) => <KvView style={CARD}>{renderCourse(item)}</KvView>}
      />
      {courses.length > 1 && <PagerDots isBar noOfDots={courses.length} activeDot={index} style={DOTS} />}
    </>
  );
}

const CARD_WIDTH = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL;
const GAP = T.SPACING_TINY;

/**
 * Half a gap on both sides adds up to the GAP in itemWidth, so one snap moves by a card and its
 * gap.
 */
const CARD = { marginHorizontal: GAP / 2 };
const DOTS = { marginTop: T.SPACING_SMALL, marginHorizontal: T.SPACING_SMALL };
