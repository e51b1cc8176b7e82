/*
 * Tells the learner that a test has no attempts yet and that results follow once it is finished.
 */
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Notice } from '@kovani/app/ui-components/status/Notice';

export const NoAttempts = () => (
  <ScreenWrapper>
    <Notice
      picture="test"
      title="No attempts yet"
      subTitle="Your results will show here once you finish this test."
    />
  </ScreenWrapper>
);
