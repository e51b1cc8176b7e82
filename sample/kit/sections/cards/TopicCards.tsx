/*
 * Shows the topic and sort chips and the course card that uses its thumbnail as background, each
 * with and without its optional parts.
 */
import { CourseCardWithThumbnailBackground } from '@kovani/app/screens/Goals/CourseCardWithThumbnailBackground';
import { TopicAndSortCard } from '@kovani/app/screens/Goals/TopicAndSortCard';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { LONG_NAME } from '../../sampleTexts';

/**
 * Passed as `style` to all four chips, so their outlines show in any theme.
 */
const FRAME = { borderWidth: 1, borderColor: '#8A97A3' };

/**
 * The second course has neither thumbnail nor language, so the long name must be readable without
 * a picture behind it.
 */
export function Examples() {
  return (
    <>
      <Example row title="Topics, orders and icons as chips">
        <TopicAndSortCard title="Optics" subTitle={12} style={FRAME} />
        <TopicAndSortCard isSortCard isSelected title="Trending" style={FRAME} />
        <TopicAndSortCard isSortCard title="New" style={FRAME} />
        <TopicAndSortCard showDot materialIconName="tune" title="Filters" style={FRAME} />
      </Example>
      <Example title="A course on its own picture">
        <CourseCardWithThumbnailBackground course={sample.course(0)} />
        <CourseCardWithThumbnailBackground
          course={sample.course(4, { name: LONG_NAME, thumbnail: null, language_display: null })}
        />
      </Example>
    </>
  );
}
