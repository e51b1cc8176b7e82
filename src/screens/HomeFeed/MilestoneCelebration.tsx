/*
 * Asks for the unlocked milestones on mount and offers the first unread one in a modal. The
 * milestone is kept in local state and the open flag in the profile slice; the modal needs both,
 * and the feed in front.
 */
import type Milestone from '@kovani/app/models/rewards/Milestone';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { getMilestonesUnlocked, setMileStoneModalOpen } from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { MilestoneModal } from '@kovani/app/ui-components/composite/sheets/MilestoneModal';
import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';

/** Shows the milestones reached since the learner last saw the home. */
export function MilestoneCelebration({ isFeedInFront }: { readonly isFeedInFront: boolean }) {
  const dispatch = useRootDispatch();
  const isWanted = useSelector(({ profile }: RootState) => profile.milestoneModalState === 'open');
  const [milestone, setMilestone] = useState<Milestone>();

  useEffect(() => {
    // An answer that comes after the unmount must change neither the state nor the store's flag.
    let isMounted = true;
    dispatch(quietly(getMilestonesUnlocked())).then((answer) => {
      // Without an answer, or with everything read, `unread` is undefined and no modal opens.
      const unread = answer?.data.achieved.find(({ read }) => !read);
      if (!isMounted || !unread) return;
      setMilestone(unread);
      dispatch(setMileStoneModalOpen('open'));
    });
    return () => {
      isMounted = false;
    };
  }, [dispatch]);

  // Resets both halves, so the flag doesn't stay open without a milestone.
  function onMileStoneModalClose() {
    setMilestone(undefined);
    dispatch(setMileStoneModalOpen(''));
  }
  // Leaving the feed hides the modal but keeps the milestone, so it shows again on return.
  return (
    isFeedInFront &&
    isWanted &&
    milestone && (
      <MilestoneModal showModal unlocked milestone={milestone} handleModalClose={onMileStoneModalClose} />
    )
  );
}
