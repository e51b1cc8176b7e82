/*
 * Shows the small labels that sit on cards and lists: course tags, their gradient form, status
 * tags and topic tags. Samples in a row mostly repeat the same words, so that what differs between
 * them comes from size, type or flags. There is no state and no theme hook; the colours passed in
 * come from `THEME_CONSTANTS`.
 */
import { CourseTag, GradientCourseTag } from '@kovani/app/ui-components/labels/CourseTag';
import { StatusTag } from '@kovani/app/ui-components/labels/StatusTag';
import { TopicTag } from '@kovani/app/ui-components/labels/TopicTag';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';

export function Examples() {
  // The first gradient tag sets an angle, the second a small size and `borderRadius`, and the
  // third passes no colours, which leaves them to the component. The topic tags sit on a fixed
  // dark background, so they should be judged against that and not against the page.
  return (
    <>
      <Example row title="CourseTag">
        <CourseTag text="HINDI" />
        <CourseTag text="HINDI" size="small" />
        <CourseTag text="HINDI" size="small" zelraTag />
        <CourseTag text="ENROLLED" size="small" courseExp />
        <CourseTag text="BATCH" size="small" gradientEnabled />
        <CourseTag text="ENGLISH" isExp disableDarkMode />
      </Example>
      <Example row title="GradientCourseTag">
        <GradientCourseTag
          text="BATCH"
          gradientColors={[T.COLOR_SUCCESS, T.ICON_DOWNLOADS_COLOR]}
          angle={90}
        />
        <GradientCourseTag
          text="BATCH"
          size="small"
          gradientColors={[T.COLOR_PURPLE, T.COLOR_BLUE_BTN]}
          borderRadius
        />
        <GradientCourseTag text="HINDI" size="small" />
      </Example>
      <Example row title="StatusTag">
        <StatusTag text="Live" displayType="error" />
        <StatusTag text="LIVE" displayType="error" size="small" />
        <StatusTag text="Zelra" type="hollow" />
        <StatusTag text="Zelra" type="hollow" size="small" />
        <StatusTag text="Missed" type="hollow" displayType="error" />
      </Example>
      <Example title="TopicTag">
        <KvView style={{ flexDirection: 'row', paddingVertical: 12, backgroundColor: T.COLOR_BLACK_BG }}>
          <TopicTag topic="Polity" color={T.COLOR_ORANGE} />
          <TopicTag topic="Medieval Indian history" color={T.green} />
        </KvView>
      </Example>
    </>
  );
}
