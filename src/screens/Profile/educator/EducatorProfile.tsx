/*
 * Assembles the educator's profile: the header, a tab bar built from what the store holds, and the
 * content of the selected tab. Store data becomes a set of content flags, the flags become the
 * visible tabs, and the selection is then resolved against those tabs. A tab change closes the
 * tooltip, stores the new type and reports it. Tooltips are picked by `useTooltip` from conditions
 * worked out here, and each is placed beside the part it points at.
 */
import {
  EDUCATOR_PROFILE_TAB_CLICKED,
  EDUCATOR_PROFILE_TAB_LPSS,
  educatorProfileAnalytics,
} from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { educatorProperties, sourceProperty } from '@kovani/app/analytics/profileEvents';
import { PROFILE_UI_KEYS } from '@kovani/app/analytics/profileUiKeys';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { useRootSelector } from '@kovani/app/store/hooks';
import {
  educatorCoursesAndFilters,
  selectLiveClass,
  selectSyllabus,
  selectTabOrder,
  selectZelraCourses,
} from '@kovani/app/store/slices/profile';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { useState } from 'react';
import { PlatformEducatorProfileTabs, EducatorProfileTabs as TABS } from '../constants';
import { ProfileLayout, type ProfileProps, useReactionMark } from '../ProfileLayout';
import { AboutTab } from './AboutTab';
import { BatchGroupsTab } from './BatchGroupsTab';
import { CoursesTab } from './CoursesTab';
import { catalogueFields } from './courseFilters';
import { EducatorHeader } from './EducatorHeader';
import { FreeClassesTab } from './FreeClassesTab';
import { PracticeTab } from './PracticeTab';
import { BATCH_GROUPS, initialTab, type ProfileTab, visibleTabs } from './profileTabs';
import { TopicsTab } from './TopicsTab';
import { type DueTooltips, ProfileTooltip, useTooltip } from './tooltips';

interface Props extends ProfileProps {
  /**
   * May turn false again later without emptying the tab bar, because the component latches it.
   */
  readonly areTabsFetched: boolean;
  readonly dueTooltips: DueTooltips;
  readonly onFollowPress: () => void;
  readonly onEditPress: () => void;
}

/** True from the first time that `value` is, so that a filter or a refresh never takes a tab away. */
function useOnceTrue(value: boolean): boolean {
  const [hasBeenTrue, setHasBeenTrue] = useState(value);
  // Setting state while rendering makes React render again at once, and the `hasBeenTrue` check
  // keeps that from looping. The return value includes `value` itself, so the current pass is
  // already correct. For inputs false, true, false the results are false, true, true.
  if (value && !hasBeenTrue) setHasBeenTrue(true);
  return value || hasBeenTrue;
}

/** Not memoised: inside `memo`, React runs an effect event as it was on the first render. */
export function EducatorProfile(props: Props) {
  const { page, data, isMySelf, hasFailed, onFollowPress, onEditPress } = props;
  const { username } = page;
  const goal = usePageGoal();
  const order = useRootSelector((state) => selectTabOrder(state, username));
  const { batches, goals, batchGroups } = useRootSelector((state) => selectZelraCourses(state, username));
  const classes = useRootSelector((state) => educatorCoursesAndFilters.select(state, username, 'profile'));
  const isLive = useRootSelector((state) => selectLiveClass(state, username) !== undefined);
  const topicGroups = useRootSelector((state) => selectSyllabus(state, username));

  const isReady = useOnceTrue(props.areTabsFetched);
  // Each flag includes `isReady`, so data that arrives early cannot latch a tab before the fetch
  // is done. The hooks are called on every render, whatever the flags are, which keeps their order
  // fixed.
  const contents = {
    hasCourses: useOnceTrue(
      isReady && (batches.length > 0 || goals.some(({ courses }) => courses.length > 0)),
    ),
    hasFreeClasses: useOnceTrue(isReady && (classes.results.length > 0 || isLive)),
    hasTopics: useOnceTrue(isReady && topicGroups.length > 0),
  };
  const tabs = isReady ? visibleTabs(data.kind, order, contents) : [];

  // Kept by type: a tab that appears after a retry must not shift the selection.
  const [activeType, setActiveType] = useState<string>();
  // The stored type is looked up afresh on each render; if it is unset or no longer among the
  // tabs, the initial tab is used instead.
  const active = tabs.find(({ type }) => type === activeType) ?? initialTab(tabs, contents);
  // Fixes the default as soon as there is one. Otherwise a tab that turns up later could change
  // what `initialTab` picks and move the learner without a tap. It happens once, since the type is
  // then defined.
  if (active && activeType === undefined) setActiveType(active.type);
  useReactionMark(SCREEN_LOAD_NAMES.TAB_INDEX_CHANGE_RESOLVED, activeType, { activeTab: active?.header });

  const positionOf = (wanted: string) => tabs.findIndex(({ type }) => type === wanted);
  // True only for a tab that exists and is not the one on show: `findIndex` gives -1 for a missing
  // tab, which fails the first test.
  const isInBackground = (wanted: string) => positionOf(wanted) >= 0 && active?.type !== wanted;
  const [tooltip, closeTooltip] = useTooltip(props.dueTooltips, isReady, {
    follow: data.kind === 'educator' && !isMySelf && !data.isFollowing,
    topics: isInBackground(TABS.TOPICS),
    practice: isInBackground(TABS.PRACTICE),
  });

  function reportTab({ type }: ProfileTab) {
    // Carries the fields shared by these events, so the branches below supply only the tab's name
    // and whether it is empty.
    const send = (tab: string, isEmptyState: boolean) =>
      educatorProfileAnalytics.sendEvent(EDUCATOR_PROFILE_TAB_CLICKED, {
        ...catalogueFields(data, goal),
        lpss: EDUCATOR_PROFILE_TAB_LPSS,
        tab,
        isEmptyState,
      });
    // For this kind each tab change is sent. Missing and empty `batchGroups` both count as an
    // empty state, and the free classes count as empty while they are still being fetched. For
    // other kinds only the topics and about tabs report anything here.
    if (data.kind === 'platformEducator') {
      const { _BATCHES, _TRIAL_CLASS, _ABOUT } = PlatformEducatorProfileTabs;
      if (type === BATCH_GROUPS) send(_BATCHES, !batchGroups?.length);
      else if (type === TABS.ABOUT) send(_ABOUT, false);
      else send(_TRIAL_CLASS, classes.results.length === 0 || classes.isFetching);
    } else if (type === TABS.TOPICS) {
      send(TABS._TOPICS, false);
    } else if (type === TABS.ABOUT) {
      page.report(PROFILE_UI_KEYS.EDUCATOR_ABOUT, { ...educatorProperties(data), ...sourceProperty() });
    }
  }

  function openTab(index: number) {
    const tab = tabs[index];
    // A press on the open tab stops here, so it neither closes a tooltip nor sends a second event.
    if (!tab || tab === active) return;
    closeTooltip();
    setActiveType(tab.type);
    reportTab(tab);
  }

  // Gives the middle of a tab as a fraction of the bar's width. With 3 tabs, position 1 gives 1.5
  // / 3 = 0.5. With 5 tabs the divisor is capped at 3.6, so position 2 gives 2.5 / 3.6, about
  // 0.69.
  const pointAt = (type: string) => (positionOf(type) + 0.5) / Math.min(tabs.length, VISIBLE_TABS);
  // The follow tooltip checks `isFollowing` again here, so it goes away as soon as the learner
  // follows, even if it was not closed. The loader shows only while there is no active tab and the
  // fetch is still open.
  return (
    <ProfileLayout
      {...props}
      header={
        <>
          <EducatorHeader
            {...{ page, data, isMySelf, onFollowPress, onEditPress }}
            followTooltip={
              tooltip === 'follow' &&
              !data.isFollowing && (
                <ProfileTooltip
                  isPointingUpwards
                  title="Follow to hear of new classes first"
                  pointsAt={data.educatorType === 4 ? 0.62 : 0.86}
                  onPress={closeTooltip}
                />
              )
            }
          />
          {tooltip === 'topics' && (
            <ProfileTooltip
              title="See topics this educator covers"
              pointsAt={pointAt(TABS.TOPICS)}
              onPress={closeTooltip}
            />
          )}
        </>
      }
      heads={tabs.map(({ header }) => header)}
      activeTab={active ? tabs.indexOf(active) : 0}
      onTabPress={openTab}
    >
      {tooltip === 'practice' && (
        <ProfileTooltip
          isPointingUpwards
          title="Practise with this educator’s questions"
          pointsAt={pointAt(TABS.PRACTICE)}
          onPress={closeTooltip}
        />
      )}
      {!active && !props.areTabsFetched && <ScreenLoader style={LOADER} />}
      {active?.type === BATCH_GROUPS && <BatchGroupsTab page={page} data={data} hasFailed={hasFailed} />}
      {active?.type === TABS.ZELRA && <CoursesTab page={page} />}
      {active?.type === TABS.FREE_COURSES && <FreeClassesTab page={page} data={data} />}
      {active?.type === TABS.TOPICS && <TopicsTab page={page} />}
      {active?.type === TABS.PRACTICE && <PracticeTab page={page} hasFailed={hasFailed} />}
      {active?.type === TABS.ABOUT && <AboutTab page={page} data={data} />}
    </ProfileLayout>
  );
}

/** With more tabs the bar scrolls. */
const VISIBLE_TABS = 3.6;

const LOADER = { paddingVertical: T.SPACING_XXLARGE };
