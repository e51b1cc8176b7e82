/*
 * Lists an educator's batch groups, at first only a few of them, and opens a group's detail page
 * on a press. The groups come from the store by the page's username, and a missing value is
 * handled apart from an empty list. Each group is drawn by a host view with a React card as its
 * fallback, and presses from both end in the same `open` function, which reports the click before
 * it navigates.
 */
import { batchAnalytics } from '@kovani/app/analytics/catalogues/batchAnalytics';
import { EDUCATOR_PROFILE_TAB_LPSS } from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import type BatchModel from '@kovani/app/models/course/BatchModel';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectZelraCourses } from '@kovani/app/store/slices/profile';
import { THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HostView } from '@kovani/platform/host/HostView';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, useState } from 'react';
import { RetryNotice, WideButton } from '../ProfileLayout';
import type { ProfilePage } from '../profilePage';
import { ZelraCondensedCourseCard } from '../ZelraCondensedCourseCard';
import { NoResultView } from './emptyStates';

/**
 * With 6 groups all are shown and there is no button; with 7, six are shown along with the button
 * that reveals the rest.
 */
const SHOWN_GROUPS = 6;

interface Props {
  readonly page: ProfilePage;
  readonly data: UserProfile;
  /**
   * While true, neither the retry notice nor the empty message is rendered here; groups that are
   * present still are.
   */
  readonly hasFailed: boolean;
}

export const BatchGroupsTab = memo(function BatchGroupsTab({ page, data, hasFailed }: Props) {
  const { batchGroups } = useRootSelector((state) => selectZelraCourses(state, page.username));
  const goal = usePageGoal();
  const { dark } = useKvTheme();
  // Local state with no way back to false, so the list stays expanded until the tab unmounts.
  const [isExpanded, setExpanded] = useState(false);
  if (!batchGroups) return !hasFailed && <RetryNotice onRetry={page.reload} />;
  if (batchGroups.length === 0) {
    return (
      !hasFailed && (
        <NoResultView
          mainText="No upcoming batches"
          secondaryText="This educator doesn’t have any upcoming batches right now"
        />
      )
    );
  }

  // The uid is the one the pressed card reported and decides which page opens, while `batch` is
  // used only for the analytics event.
  function open(batch: BatchModel, uid: string) {
    const educator = { uid: data.uid, username: data.username, first_name: data.name };
    batchAnalytics.sendBatchClicked(educator, goal, batch, EDUCATOR_PROFILE_TAB_LPSS);
    navigationHelper.gotoBatchGroupDetailPage(page.navigation, { uid });
  }
  return (
    <>
      {(isExpanded ? batchGroups : batchGroups.slice(0, SHOWN_GROUPS)).map((group, index) => (
        <BatchGroupCard
          {...group}
          key={group.batch.uid || index}
          isDarkMode={dark}
          onClick={(uid) => open(group.batch, uid)}
        />
      ))}
      {!isExpanded && batchGroups.length > SHOWN_GROUPS && (
        <WideButton label="See all batches" uiKey="batches_see_all" onPress={() => setExpanded(true)} />
      )}
    </>
  );
});

interface CardProps {
  readonly batch: BatchModel;
  readonly record: UnknownRecord;
  readonly isDarkMode: boolean;
  readonly onClick: (uid: string) => void;
}

/**
 * The same group travels in two forms: the host view receives the raw `record`, the fallback card
 * the `batch` model. The uid from the host event is passed through `readText` before it is used,
 * whereas the fallback takes it from the typed model.
 */
const BatchGroupCard = ({ batch, record, isDarkMode, onClick }: CardProps) => (
  <HostView
    name="KvBatchGroupCardManager"
    properties={{ batch: record, isDarkMode }}
    onClick={({ uid }) => onClick(readText(uid))}
    style={CARD}
    fallback={
      <ZelraCondensedCourseCard
        course={batch}
        renderBreadcrumbs
        showMultipleEducators
        onPress={({ uid }) => onClick(uid)}
      />
    }
  />
);

/**
 * The minimum height is scaled from 540 once, when the module loads, and a taller card can still
 * grow beyond it.
 */
const CARD = {
  flexDirection: 'row',
  justifyContent: 'center',
  width: T.SCREEN_WIDTH,
  minHeight: scaledSize(540),
} as const;
