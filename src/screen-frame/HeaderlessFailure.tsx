import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { type FailureProps, FailureView } from '@kovani/app/ui-components/status/FailureView';
import { HeaderIcon } from './headers/HeaderIcon';

interface Props extends FailureProps {
  readonly onBack: () => void;
}

/** The failure view for a screen without a header, with a way back. */
export const HeaderlessFailure = ({ onBack, ...failure }: Props) => (
  <ScreenWrapper>
    <KvView style={BAR}>
      <HeaderIcon iconName="arrow-back" onPress={onBack} />
    </KvView>
    <FailureView {...failure} />
  </ScreenWrapper>
);

const BAR = { alignItems: 'flex-start', padding: T.SPACING_MINIMUM } as const;
