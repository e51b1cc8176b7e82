/*
 * Shows the goal course card where it is used: in a horizontal row, in a feed and above a post's
 * comments. Its size comes from the style passed in, so one style serves the row and another the
 * feed and comments. Sample courses supply the content, with long names and null fields to show
 * how the card copes.
 */
import { GoalCourseCard } from '@kovani/app/ui-components/composite/cards/GoalCourseCard';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { LONG_NAME, UNTOUCHED } from '../../sampleTexts';

/**
 * The card is 16 wider than its thumbnail. Its height is a minimum, so that longer content can
 * still stretch it, and goes through `scaledSize`, which the added 16 does not.
 */
const IN_ROW = { width: T.GOAL_COURSE_CARD_THUMBNAIL_WIDTH + 16, minHeight: scaledSize(272) };
const IN_FEED = { width: T.FEED_ITEM_WIDTH };

/**
 * Where a long name is shown, `UNTOUCHED` is spread first so that the name after it wins over any
 * name it might hold. The card without a picture also has null for its total time and topology, so
 * three gaps are seen at once. The feed cards need no scroll view because they stand below one
 * another.
 */
export function Examples() {
  return (
    <>
      <Example wide title="In a row of a goal's page">
        <KvScrollView horizontal contentContainerStyle={{ paddingHorizontal: 8 }}>
          <GoalCourseCard style={IN_ROW} course={sample.course(0, UNTOUCHED)} />
          <GoalCourseCard
            style={IN_ROW}
            showDownloadButton
            course={sample.course(1, { ...UNTOUCHED, name: LONG_NAME })}
          />
          <GoalCourseCard style={IN_ROW} course={sample.course(2)} />
        </KvScrollView>
      </Example>
      <Example wide title="With a download, without a picture">
        <KvScrollView horizontal contentContainerStyle={{ paddingHorizontal: 8 }}>
          <GoalCourseCard
            style={IN_ROW}
            showDownloadButton
            course={sample.course(4, { ...UNTOUCHED, name: LONG_NAME })}
          />
          <GoalCourseCard
            style={IN_ROW}
            course={sample.course(6, { thumbnail: null, total_time: null, concept_topology: null })}
          />
        </KvScrollView>
      </Example>
      <Example title="In a feed">
        <GoalCourseCard isFeedCourseCard style={IN_FEED} course={sample.course(3)} />
        <GoalCourseCard
          isFeedCourseCard
          showEducatorName={false}
          style={IN_FEED}
          course={sample.course(5, { ...UNTOUCHED, name: LONG_NAME })}
        />
      </Example>
      <Example title="Above a post's comments">
        <GoalCourseCard isFeedCommentScreenCourseCard style={IN_FEED} course={sample.course(7)} />
      </Example>
    </>
  );
}
