/*
 * Lays out an educator's courses as a column of blocks: a banner, batches, goals and special
 * classes, closed by a link to other courses. The data comes from the profile slice by username,
 * and the tab itself only requests the recent courses, which decide whether that link shows. Cards
 * and banner are wrapped in `Enrolment`, which supplies their enrol callback and renders the
 * dialogs beside them. Presses on either go through one `open` handler.
 */
import { useEnrolment } from '@kovani/app/components/courses/useEnrolment';
import BatchModel from '@kovani/app/models/course/BatchModel';
import type Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost, openRoute } from '@kovani/app/navigation/operations/opens';
import { useMarked, useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import {
  type AppliedFilters,
  type CourseEntry,
  educatorCoursesAndFilters,
  educatorRecentCourses,
  selectZelraCourses,
} from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { StatusTag } from '@kovani/app/ui-components/labels/StatusTag';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, type ReactNode, useEffect } from 'react';
import { BLOCK_SIZE, BlockHeading, CardRow } from '../ProfileLayout';
import type { ProfilePage } from '../profilePage';
import { type CourseOrBatch, gotoZelraCourse, reportEnrolment, seeAllCourses } from './courseActions';
import { goalBlockFilters, isTopicLevelFilteringExpActive, specialClassFilters } from './courseFilters';
import { splitGoalBlocks } from './profileTabs';
import { SterlasBanner } from './SterlasBanner';

/**
 * `id` is the React key of the block and also a switch: only the value 'batches' turns on the
 * stars in the heading.
 */
interface Block {
  readonly id: string;
  readonly name: string;
  readonly courses: readonly CourseEntry[];
}

/**
 * Both the card style and the position of the batch tag derive from this width, so a change here
 * moves the two together.
 */
const CARD_WIDTH = 0.75 * T.SCREEN_WIDTH;

const share = ({ uid, permalink, title, description }: Programme) =>
  openInHost('share', 'Sterla Course', uid, 'Profile', readText(permalink), title, description);

interface EnrolmentProps {
  readonly course: CourseOrBatch;
  /**
   * A function rather than plain children, because the callback exists only after the hook inside
   * `Enrolment` has run.
   */
  readonly children: (onPressEnroll: () => void) => ReactNode;
}

/** Lets the card that `children` renders enrol the learner. */
function Enrolment({ children, ...props }: EnrolmentProps) {
  const course = useMarked(props.course);
  // The hook gets the course returned by `useMarked`, not the prop, and the report below uses that
  // same object, so the two agree on which course changed.
  const { toggle, dialogs } = useEnrolment({
    course,
    goalUid: course.goalUid,
    screenName: 'Profile',
    onChanged: (isEnrolled, responseTime) => reportEnrolment(course, isEnrolled, responseTime),
  });
  // The arrow around `toggle` drops whatever arguments the card passes on a press, so a press
  // event can't be taken for a parameter.
  return (
    <>
      {children(() => toggle())}
      {dialogs}
    </>
  );
}

/** An educator's batches, subscription courses and special classes. */
export const CoursesTab = memo(function CoursesTab({ page }: { readonly page: ProfilePage }) {
  const { navigation, username, handleEvent } = page;
  const styles = sheets(useKvTheme());
  const dispatch = useRootDispatch();
  const user = useRootSelector(selectUser);
  const { banner, batches, goals, specialClasses } = useRootSelector((state) =>
    selectZelraCourses(state, username),
  );
  // The link at the end of the tab disappears only when `pageCount` is not 0 and `results` is
  // empty. While `pageCount` is 0 it is shown, even with no results.
  const freeCourses = useRootSelector((state) => educatorRecentCourses.select(state, username));
  // Undefined when the experiment is off or no filters are stored; the special classes block then
  // falls back to `specialClassFilters()` for its "see all" action.
  const classFilters = useRootSelector((state) =>
    isTopicLevelFilteringExpActive(state)
      ? educatorCoursesAndFilters.select(state, username, 'profile').extra?.filtersApplied
      : undefined,
  );
  // Runs on mount and again when the username changes; the outcome is read through the selector
  // above, not from the dispatch.
  useEffect(() => {
    dispatch(educatorRecentCourses.load(username));
  }, [dispatch, username]);

  // Without a user the list is empty, so every course counts as not subscribed and the cards get
  // no enrol callback.
  const subscribedGoals = user?.zelraSubscriptionUids ?? [];
  const { subscribed, others } = splitGoalBlocks(goals, subscribedGoals);
  const open = (course: CourseOrBatch, index?: number) => gotoZelraCourse(page, user, course, index);

  // Batches and courses share one card, and `instanceof` tells them apart, so entries must hold
  // real `BatchModel` instances; a plain object with the same fields would be drawn as a course. A
  // batch in a goal without a subscription shows the educator's name, hides the lock button and
  // cannot be enrolled in. The same batch with a subscription gets the enrol callback.
  function renderCard({ course, dataKey }: CourseEntry, index: number) {
    const isBatch = course instanceof BatchModel;
    const isSubscribed = subscribedGoals.includes(course.goalUid);
    return (
      <KvView key={course.uid}>
        <Enrolment course={course}>
          {(onPressEnroll) => (
            <ZelraProgrammeCardV2
              {...{ course, index, isSubscribed }}
              showEducatorName={isBatch}
              hideLockButton={isBatch && !isSubscribed}
              isPostSpecialClassExp={isBatch}
              style={CARD}
              uiKey={isBatch ? 'profile_batch_course' : 'profile_zelra_course'}
              eventData={dataKey}
              eventRedirection={handleEvent}
              onPress={open}
              onPressTopicName={({ uid, name }) => seeAllCourses(page, { subject: { id: uid, name } })}
              onPressEnroll={isSubscribed ? onPressEnroll : undefined}
            />
          )}
        </Enrolment>
        {isBatch && (
          <KvView style={styles.batchTag}>
            <StatusTag text="BATCH" size="small" />
          </KvView>
        )}
      </KvView>
    );
  }

  // An empty block yields `false`, which React renders as nothing, heading included. The heading
  // counts all courses while the row holds at most `BLOCK_SIZE` of them: with a size of 5 and 12
  // courses, the heading gets 12 and the row draws 5.
  const renderBlock = ({ id, name, courses }: Block, filters: AppliedFilters) =>
    courses.length > 0 && (
      <KvView key={id}>
        <BlockHeading
          {...{ name, handleEvent }}
          count={courses.length}
          showStars={id === 'batches'}
          onSeeAll={() => seeAllCourses(page, filters)}
        />
        <CardRow>{courses.slice(0, BLOCK_SIZE).map(renderCard)}</CardRow>
      </KvView>
    );
  // Takes the block alone, so the index that `map` passes as second argument never lands in the
  // `filters` parameter of `renderBlock`.
  const renderGoalBlock = (block: Block) => renderBlock(block, goalBlockFilters(block));

  // The order here is the order on screen: goals in `subscribed` come above the special classes
  // and goals in `others` below them.
  return (
    <>
      {banner && (
        <>
          <BlockHeading
            name="Sterlas on Kovani"
            count={1}
            handleEvent={handleEvent}
            onSeeAll={() => seeAllCourses(page, {})}
          />
          <Enrolment course={banner}>
            {(onPressEnroll) => (
              <SterlasBanner
                course={banner}
                screenName="Profile"
                style={styles.banner}
                isUserAnonymous={user?.isAnonymous}
                isSubscribed={subscribedGoals.includes(banner.goalUid)}
                onPress={open}
                onPressEnroll={onPressEnroll}
                onSharePress={share}
                gotoLogin={(source) => navigationHelper.gotoLogin(navigation, source)}
              />
            )}
          </Enrolment>
        </>
      )}
      {renderBlock({ id: 'batches', name: 'Batches', courses: batches }, { filter_by: { id: 'batches' } })}
      {subscribed.map(renderGoalBlock)}
      {renderBlock(
        { id: 'special', name: 'Special classes', courses: specialClasses },
        classFilters ?? specialClassFilters(),
      )}
      {others.map(renderGoalBlock)}
      {(freeCourses.pageCount === 0 || freeCourses.results.length > 0) && (
        <KvTouchable onPress={() => openRoute(navigation, 'UserProfile', { username })} style={styles.other}>
          <Picture name="notes" size={T.ICON_SIZE_LARGE} />
          <H3 text="View other courses" style={styles.otherText} />
          <Icon kvIcon name="chevron-right" color="heading" />
        </KvTouchable>
      )}
    </>
  );
});

/**
 * Kept outside the component so that the cards receive the same style object on each render.
 */
const CARD = { width: CARD_WIDTH, marginHorizontal: 0 };

/**
 * The batch tag lies over its card with `pointerEvents` off, so a tap on it reaches the card. Its
 * offset follows the card width: on a screen 400 wide the card is 300, and `top` is 168.75 less
 * `scaledSize(40)`.
 */
const sheets = themedSheets((colors) => ({
  banner: { marginHorizontal: T.SPACING_SMALL },
  batchTag: {
    position: 'absolute',
    left: T.SPACING_TINY,
    top: 0.5625 * CARD_WIDTH - scaledSize(40),
    pointerEvents: 'none',
  },
  other: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    margin: T.SPACING_SMALL,
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  otherText: { flex: 1 },
}));
