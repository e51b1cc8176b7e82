import Milestone from '@kovani/app/models/Milestone';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { getMilestonesUnlocked, setMileStoneModalOpen } from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';
import { MilestoneModal } from '@kovani/app/ui-components/composite/MilestoneModal';
import { readPath, readRecords } from '@kovani/platform/read';
import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';

/** Shows the milestones reached since the learner last saw the home. */
export function MilestoneCelebration() {
  const dispatch = useRootDispatch();
  const isWanted = useSelector(({ profile }: RootState) => profile.milestoneModalState === 'open');
  const [milestone, setMilestone] = useState<Milestone>();

  useEffect(() => {
    let isHere = true;
    dispatch(getMilestonesUnlocked()).then((answer) => {
      const reached = readRecords(readPath(answer, 'result.achieved')).map((entry) => new Milestone(entry));
      const isNew = reached.find(({ read }) => !read);
      if (!isHere || !isNew) return;
      setMilestone(isNew);
      dispatch(setMileStoneModalOpen('open'));
    });
    return () => {
      isHere = false;
    };
  }, [dispatch]);

  function close() {
    setMilestone(undefined);
    dispatch(setMileStoneModalOpen(''));
  }
  return (
    isWanted &&
    milestone && <MilestoneModal showModal unlocked milestone={milestone} handleModalClose={close} />
  );
}
