import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Notice } from '@kovani/app/ui-components/status/Notice';
import type { ReactNode } from 'react';

/** `children` are rendered above the notice. */
export const ResultsPending = ({ children }: { readonly children?: ReactNode }) => (
  <ScreenWrapper>
    {children}
    <Notice
      picture="test"
      title="Results will be available soon"
      subTitle="Your answers have been submitted! Your performance report will be available as soon as the allotted time for test is complete."
    />
  </ScreenWrapper>
);

export const NoAttempts = () => (
  <ScreenWrapper>
    <Notice
      picture="test"
      title="No attempts yet"
      subTitle="Your results will show here once you finish this test."
    />
  </ScreenWrapper>
);
