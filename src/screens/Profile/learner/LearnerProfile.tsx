import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { learnerProperties } from '@kovani/app/analytics/profileEvents';
import { PROFILE_UI_KEYS as UI } from '@kovani/app/analytics/profileUiKeys';
import { SEGMENT_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { useRootSelector } from '@kovani/app/store/hooks';
import { learnerCourses, learnerZelraCourses, selectAchievements } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useState } from 'react';
import {
  ACHIEVEMENTS_TAB,
  COURSES_TAB,
  LearnerProfileTabs,
  OtherLearnerProfileTabs,
  STATS_TAB,
} from '../constants';
import {
  BLOCK_SIZE,
  BlockHeading,
  ProfileLayout,
  type ProfileProps,
  useReactionMark,
} from '../ProfileLayout';
import { type ProfilePage, timePress } from '../profilePage';
import { LearnerAchievements } from './LearnerAchievements';
import { LearnerCourseRow } from './LearnerCourseRow';
import { LearnerProfileHeader } from './LearnerProfileHeader';
import { StatsTab } from './StatsTab';

const OTHERS_HEADS = [ACHIEVEMENTS_TAB, COURSES_TAB];
const OWN_HEADS = [STATS_TAB, ...OTHERS_HEADS];

/** Not memoised: inside `memo`, React runs an effect event as it was on the first render. */
export function LearnerProfile(props: ProfileProps) {
  const { page, data, isMySelf, hasFailed } = props;
  const heads = isMySelf ? OWN_HEADS : OTHERS_HEADS;
  const tabs = isMySelf ? LearnerProfileTabs : OtherLearnerProfileTabs;
  const isSignedIn = useRootSelector((state) => selectUser(state)?.isAnonymous === false);
  const [activeTab, setActiveTab] = useState(0);
  const showsStats = isMySelf && activeTab === LearnerProfileTabs.STATS;
  useReactionMark(SCREEN_LOAD_NAMES.TAB_INDEX_CHANGE_RESOLVED, activeTab, {
    activeTab: showsStats ? 'Stat content' : '',
  });

  const hasAchievements = useRootSelector((state) => selectAchievements(state, page.username) !== undefined);
  const reportHats = useEffectEvent(() => {
    if (!isMySelf && activeTab === tabs.ACHIEVEMENTS)
      page.report(UI.LEARNER_HATS_VIEWED, learnerProperties(data));
  });
  useEffect(() => {
    if (hasAchievements) reportHats();
  }, [hasAchievements]);

  function openTab(index: number) {
    if (index === activeTab) return;
    setActiveTab(index);
    if (!isSignedIn) return;
    page.report(UI.LEARNER_TAB_VIEWED, {
      ...learnerProperties(data),
      [SEGMENT_PROPERTY_KEYS.PROFILE_TAB]: heads[index],
    });
  }
  return (
    <ProfileLayout
      {...props}
      {...{ heads, activeTab }}
      onTabPress={openTab}
      header={<LearnerProfileHeader {...props} onHatsPress={() => openTab(tabs.ACHIEVEMENTS)} />}
    >
      {showsStats && <StatsTab {...{ page, data, hasFailed }} />}
      {activeTab === tabs.ACHIEVEMENTS && (
        <LearnerAchievements page={page} myself={isMySelf} hasFailed={hasFailed} />
      )}
      {activeTab === tabs.COURSES && <CoursesTab page={page} />}
    </ProfileLayout>
  );
}

function CoursesTab({ page: { navigation, username, handleEvent } }: { readonly page: ProfilePage }) {
  const zelra = useRootSelector((state) => learnerZelraCourses.select(state, username));
  const free = useRootSelector((state) => learnerCourses.select(state, username));
  if (!zelra.loaded || !free.loaded) return <ScreenLoader style={{ paddingVertical: T.SPACING_XXLARGE }} />;
  if ([zelra, free].every(({ pageCount, results }) => pageCount > 0 && results.length === 0)) {
    return <EmptyMessage text="The Learner hasn't completed any courses yet" />;
  }

  function seeAll(type: string) {
    timePress(CLICK_EVENT_NAMES.ON_COURSE_SEE_ALL_CLICK, SCREEN_LOAD_NAMES.LEARNER_COURSES_SCREEN_LOAD);
    navigationHelper.gotoLearnerCourses(navigation, type, username);
  }
  return [
    { type: 'zelra', name: 'Zelra courses', list: zelra },
    { type: 'free', name: 'Free courses', list: free },
  ].map(
    ({ type, name, list: { results, total = results.length } }) =>
      results.length > 0 && (
        <KvView key={type}>
          <BlockHeading
            showCount
            name={name}
            count={total}
            handleEvent={handleEvent}
            onSeeAll={() => seeAll(type)}
          />
          {results.slice(0, BLOCK_SIZE).map((course) => (
            <LearnerCourseRow key={course.uid} navigation={navigation} course={course} />
          ))}
        </KvView>
      ),
  );
}
