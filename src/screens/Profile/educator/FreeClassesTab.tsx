/*
 * Lists an educator's free classes under the one that is live now, with filter chips when
 * filtering by topic is active. The list and the live class are read from the store by username,
 * and filter changes and further pages are dispatched to the same store entry, so results arrive
 * through the selectors. Local state holds only whether the list is expanded. Platform educators'
 * lists grow in place, while for others the button leads to the course list.
 */
import {
  EDUCATOR_SCREEN,
  educatorProfileAnalytics,
  TOPIC_FILTERS_RESET_FILTERS_EVENT,
} from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import {
  type AppliedFilters,
  educatorCoursesAndFilters,
  selectLiveClass,
} from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { memo, useState } from 'react';
import { WideButton } from '../ProfileLayout';
import type { ProfilePage } from '../profilePage';
import { ZelraCondensedCourseCard } from '../ZelraCondensedCourseCard';
import { type CourseOrBatch, gotoZelraCourse, seeAllCourses } from './courseActions';
import { catalogueFields, isTopicLevelFilteringExpActive, specialClassFilters } from './courseFilters';
import { NoClassesComponent, NoResultView } from './emptyStates';
import { FilterChips } from './FilterChips';

/**
 * Counts raw results, before the live class and other item types are taken out, so fewer cards
 * than this may show.
 */
const SHOWN_CLASSES = 6;

interface Props {
  readonly page: ProfilePage;
  readonly data: UserProfile;
}

export const FreeClassesTab = memo(function FreeClassesTab({ page, data }: Props) {
  const { username, handleEvent } = page;
  const dispatch = useRootDispatch();
  const user = useRootSelector(selectUser);
  const goal = usePageGoal();
  const isByTopic = useRootSelector(isTopicLevelFilteringExpActive);
  const list = useRootSelector((state) => educatorCoursesAndFilters.select(state, username, 'profile'));
  const live = useRootSelector((state) => selectLiveClass(state, username));
  const [isExpanded, setExpanded] = useState(false);

  const isPlatform = data.kind === 'platformEducator';
  // With chips on screen an empty result may come from the chosen filters, so the tab must keep
  // the chips and offer a reset instead of the plain "No free classes" view.
  const hasChips = isByTopic && list.extra !== undefined;
  const isEmpty = list.results.length === 0;
  // Has to stay below the hooks, since React needs the same hooks to run on each render. It also
  // comes before the empty check, so a list with no pages yet doesn't claim that there are no
  // classes.
  if (list.pageCount === 0 && !live) return null;
  if (isPlatform && isEmpty && !live && !hasChips) {
    return (
      <NoResultView
        mainText="No free classes"
        secondaryText="This educator doesn’t have any free class right now"
      />
    );
  }

  const eventFields = { ...catalogueFields(data, goal), currentScreen: EDUCATOR_SCREEN };
  // Returns what the dispatch returns, because FilterChips awaits it to decide whether to open the
  // topic sheet.
  const apply = (filters: AppliedFilters) =>
    dispatch(educatorCoursesAndFilters.refresh(username, 'profile', filters, isByTopic));
  // Shared by the live card and the list's cards, so both open a course in the same way.
  const card = {
    uiKey: 'profile_zelra_course',
    eventRedirection: handleEvent,
    onPress: (course: CourseOrBatch) => gotoZelraCourse(page, user, course),
  };
  // Cuts first and filters afterwards. With 8 results and the live class in third place, the
  // collapsed list takes 6 and shows 5, as the live class already has its own card above. Using
  // flatMap instead of filter lets the type checker narrow the items to special classes.
  const classes = (isExpanded ? list.results : list.results.slice(0, SHOWN_CLASSES)).flatMap((item) =>
    item.type === 'specialclass' && item.course.uid !== live?.course.uid ? [item] : [],
  );

  // For educators not of the platform kind this leaves the tab and takes the applied filters
  // along, or the special class filters if there are none. Otherwise it shows the results already
  // loaded and asks for the next page in the same tap; later taps just load more.
  function seeAll() {
    if (!isPlatform)
      return seeAllCourses(page, (isByTopic && list.extra?.filtersApplied) || specialClassFilters());
    setExpanded(true);
    dispatch(educatorCoursesAndFilters.loadMore(username, 'profile'));
  }

  // Goes through `apply` like a choice in the chips, but replaces the whole filter set instead of
  // merging into it.
  function resetFilters() {
    educatorProfileAnalytics.sendResetFiltersEvent(TOPIC_FILTERS_RESET_FILTERS_EVENT, eventFields);
    apply(specialClassFilters(goal?.uid));
  }

  // True while the store has a next page or loaded results are still hidden. With 8 results and no
  // next page it is true when collapsed and false once expanded, which removes the button for
  // platform educators. For others the button stays as long as there are results, since it leads
  // elsewhere.
  const hasMore = Boolean(list.next) || (!isExpanded && list.results.length > SHOWN_CLASSES);
  return (
    <>
      {live && (
        <>
          <SectionHeading text="Live right now" />
          <ZelraProgrammeCardV2
            {...card}
            course={live.course}
            eventData={live.dataKey}
            showLiveTag
            isEducatorLiveClass
            style={LIVE_CARD}
          />
        </>
      )}
      {isByTopic && list.extra && (
        <FilterChips {...list.extra} {...{ isByTopic, eventFields, handleEvent }} onApply={apply} />
      )}
      {live && classes.length > 0 && <SectionHeading text="More free classes" />}
      <KvView style={list.isFetching && !isExpanded && RELOADING}>
        {classes.map(({ course, dataKey }, index) => (
          <KvView key={course.uid}>
            {index > 0 && <Divider />}
            <ZelraCondensedCourseCard
              {...card}
              course={course}
              eventData={dataKey}
              renderBreadcrumbs
              hideEducator
              isSpecialCourse
              isEducatorFreeClass
            />
          </KvView>
        ))}
      </KvView>
      {!isEmpty && (hasMore || !isPlatform) && (
        <WideButton
          label={isPlatform ? 'See all demo classes' : 'See all free classes'}
          showLoader={isExpanded && list.isFetching}
          uiKey="free_classes_see_all"
          eventRedirection={handleEvent}
          onPress={seeAll}
        />
      )}
      {hasChips && isEmpty && !list.isFetching && (
        <NoClassesComponent
          mainText="No classes found"
          secondaryText="No classes found for the filters you have applied"
          resetFilters={resetFilters}
          handleEvent={handleEvent}
        />
      )}
    </>
  );
});

/**
 * The width leaves out both side margins, so the card and its margins together fill the screen
 * exactly.
 */
const LIVE_CARD = { width: T.SCREEN_WIDTH - 2 * T.SPACING_SMALL, marginHorizontal: T.SPACING_SMALL };
/**
 * Dims the old results while a collapsed list is fetching. Once expanded, the button's loader
 * shows the progress instead, so the classes being read keep their full opacity.
 */
const RELOADING = { opacity: 0.4 };
