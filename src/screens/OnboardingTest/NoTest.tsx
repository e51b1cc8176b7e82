/*
 * A page whose one action is going back, rendered by the first-week screens when they have no test
 * or question to show.
 */
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';

export const NoTest = ({ onBack }: { readonly onBack: () => void }) => (
  <ScreenWrapper>
    <EmptyStateCard
      title="This test isn't available"
      subTitle="It has no questions yet."
      action={{ label: 'Go back', onPress: onBack }}
    />
  </ScreenWrapper>
);
