import { Notice } from '@kovani/app/ui-components/status/Notice';

/** The marks of an attempt aren't published yet. */
export const PendingNotice = () => (
  <Notice
    picture="test"
    title="Results will be available soon"
    subTitle="Your answers have been submitted! Your performance report will be available as soon as the allotted time for test is complete."
  />
);
