/*
 * Shows the referral block in its two placements, in each case without a loaded user or a chosen
 * goal.
 */
import { LearnerReferralBlock } from '@kovani/app/ui-components/composite/LearnerReferralBlock';
import { Example } from '../../Example';

/**
 * The `userFullData` wrapper stays present with null `data`, so reading `userFullData.data` works.
 */
const NOBODY = { userFullData: { data: null }, currentGoal: null };

export function Examples() {
  return (
    <>
      <Example title="Above a list, with its close button">
        <LearnerReferralBlock {...NOBODY} isCloseButtonVisible />
      </Example>
      <Example title="In the drawer">
        <LearnerReferralBlock {...NOBODY} isDrawerNav />
      </Example>
    </>
  );
}
