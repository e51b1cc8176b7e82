/*
 * Shows a milestone as a poster in a modal and marks it as read in the store. Pressing a share
 * target starts the sharing and closes the modal at once.
 */
import type Milestone from '@kovani/app/models/rewards/Milestone';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { milestoneRead } from '@kovani/app/store/slices/profile';
import { useEffect } from 'react';
import { Poster } from '../../images/Poster';
import { CustomModal } from '../../overlays/CustomModal';
import { THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { shareAchievement } from './milestoneParts';

interface Props {
  readonly milestone: Milestone;
  readonly showModal: boolean;
  readonly handleModalClose: () => void;
  /** The milestone was just reached. */
  readonly unlocked?: boolean;
}

/** Celebrates a milestone, which the learner can share with friends. */
export function MilestoneModal({ milestone, showModal, handleModalClose, unlocked = false }: Props) {
  const { id, title, hatName, description, sharedPicture: picture, shareText, read } = milestone;
  const dispatch = useRootDispatch();
  // Follows mounting and not `showModal`, so rendering this hidden marks the milestone too. Once
  // `read` arrives as true, the effect runs again and dispatches nothing.
  useEffect(() => {
    if (!read) dispatch(milestoneRead(id));
  }, [dispatch, id, read]);

  // The referral link arrives later through a callback, so sharing goes on after the modal has
  // closed.
  function share(target: string) {
    shareAchievement({ target, message: shareText, picture });
    handleModalClose();
  }
  return (
    <CustomModal showModal={showModal} handleModalClose={handleModalClose}>
      <Poster
        dedicate
        disableButton
        socialShare
        image={picture}
        title={unlocked ? title : `${hatName || 'Milestone'} unlocked!`}
        description={description}
        shareFunc={share}
        style={POSTER}
      />
    </CustomModal>
  );
}

/**
 * Kept outside the component so that each render passes the same object.
 */
const POSTER = { paddingTop: T.SPACING_MEDIUM };
