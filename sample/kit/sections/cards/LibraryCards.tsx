/*
 * Shows the cards of the library and list screens, from full records down to ones with hardly any
 * data. The list and course models come from `sample`, and the overrides passed there choose the
 * state: saved, in progress, long or Hindi name, no picture.
 */
import { MenuItem } from '@kovani/app/screens/Library/MenuItem';
import { MyLibraryListItemCard } from '@kovani/app/screens/Library/MyLibraryListItemCard';
import { RecentsCourseCard } from '@kovani/app/screens/Library/RecentsCourseCard';
import { ListItemCard } from '@kovani/app/screens/Lists/ListItemCard';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { HINDI_NAME, LONG_NAME } from '../../sampleTexts';

/**
 * Spread over a list's record to blank its optional fields. `saved_count` is 0, not null, so it
 * still counts as a number. It leaves `name` alone, which lets one card add LONG_NAME beside it.
 */
const NOTHING_KNOWN = {
  thumbnail_url: null,
  courses_count: null,
  saved_count: 0,
  goal: null,
  language_display: null,
  author: null,
};

/**
 * `progress_percentage` is assigned to the finished CourseList, not passed as a record change, so
 * it is on the model whatever the constructor copies. `sample.list(0)` returns a new model per
 * call, so the ListItemCard built from the same list number does not get the 40.
 */
export function Examples() {
  return (
    <>
      <Example wide title="ListItemCard: with and without a save button, with hardly anything">
        <ListItemCard showBookmarkIcon list={sample.list(0, { bookmarked: true, saved_count: 1 })} />
        <ListItemCard showBookmarkIcon hideEducator list={sample.list(1, { name: LONG_NAME })} />
        <ListItemCard list={sample.list(2, NOTHING_KNOWN)} />
      </Example>
      <Example row title="RecentsCourseCard">
        <RecentsCourseCard
          showProgressBar
          showEducatorName
          course={sample.course(0, { progress: { percentage: 60 } })}
        />
        <RecentsCourseCard course={sample.course(1, { name: HINDI_NAME, thumbnail: null })} />
      </Example>
      <Example row title="MyLibraryListItemCard">
        <MyLibraryListItemCard list={Object.assign(sample.list(0), { progress_percentage: 40 })} />
        <MyLibraryListItemCard list={sample.list(1, { ...NOTHING_KNOWN, name: LONG_NAME })} />
      </Example>
      <Example wide title="MenuItem">
        <MenuItem showDivider title="Lists" iconName="list" />
        <MenuItem noBackground title="History" iconName="history" />
      </Example>
      <Example wide title="EmptyStateCard">
        <EmptyStateCard
          iconName="download"
          title="No downloads yet"
          subTitle="Tap __ICON__ on a lesson to learn offline"
          action={{ label: 'Find a course' }}
        />
      </Example>
    </>
  );
}
