/*
 * Shows an educator's practice sets from the store and turns presses into navigation: to a set, to
 * the plans or to the practice route. Until the data is there it shows a loader, or nothing if
 * loading has failed. The goal for opening sets and plans comes from the practice data, which may
 * differ from the page's goal.
 */
import { EDUCATOR_SCREEN } from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import { openPracticeSet } from '@kovani/app/components/practice/launchPractice';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { openPlans } from '@kovani/app/screen-frame/openPlans';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectPracticeSets } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { memo } from 'react';
import type { ProfilePage } from '../profilePage';
import { EducatorDppSection } from './EducatorDppSection';

interface Props {
  readonly page: ProfilePage;
  /**
   * Matters only while there is no data: it stops the loader from turning forever. Sets already in
   * the store are shown regardless.
   */
  readonly hasFailed: boolean;
}

export const PracticeTab = memo(function PracticeTab({ page, hasFailed }: Props) {
  const { navigation, username, handleEvent } = page;
  const user = useRootSelector(selectUser);
  const currentGoal = usePageGoal();
  const dppData = useRootSelector((state) => selectPracticeSets(state, username));
  // Below the hooks on purpose, as their number may not vary between renders. After a failure the
  // result is `false`, which React draws as nothing.
  if (!dppData) return !hasFailed && <ScreenLoader style={{ paddingVertical: T.SPACING_XXLARGE }} />;

  const goal = { uid: dppData.id, name: dppData.name };
  // The flag is known only for the page's goal, so it may be used only if the sets belong to that
  // same goal. With another goal, or none on the page, it is false.
  const isGtpGoal = currentGoal?.uid === goal.uid && currentGoal.isGtpGoal;
  return (
    <>
      <EducatorDppSection
        showHeader={dppData.name !== ''}
        dppData={dppData}
        isFreeUser={!goalAccess(user, goal.uid).hasPlan}
        eventRedirection={handleEvent}
        onDppCardPress={({ uid, status }) =>
          openPracticeSet(navigation, { ...goal, isGtpGoal }, { uid, status })
        }
        onSubscriptionClick={() => openPlans(navigation, user, { goal, source: EDUCATOR_SCREEN })}
        onSeeAllPress={(goalUid) => openRoute(navigation, 'PracticeTab', { goalUid })}
      />
      {dppData.dpp.length === 0 && <EmptyMessage text="No practice sets yet" />}
    </>
  );
});
