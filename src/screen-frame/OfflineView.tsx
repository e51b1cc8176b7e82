import type { Navigation } from '@kovani/app/navigation/types';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { NoInternetCard } from './NoInternetCard';

export interface OfflineViewOptions {
  readonly showZelraDownloads?: boolean;
  readonly showSpecialClassDownloads?: boolean;
  readonly hideDownloads?: boolean;
  readonly hideToolbar?: boolean;
}

/** What a screen shows in place of its content while the learner is offline. */
export function OfflineView({
  navigation,
  hideToolbar = false,
  ...downloads
}: OfflineViewOptions & { readonly navigation: Navigation }) {
  const { dark, colors } = useKvTheme();
  return (
    <ScreenWrapper
      hideToolbar={hideToolbar}
      statusBarColor={dark ? undefined : colors.grey}
      style={{
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: colors.bg,
        paddingBottom: T.SPACING_XLARGE,
      }}
    >
      <NoInternetCard navigation={navigation} {...downloads} />
    </ScreenWrapper>
  );
}
