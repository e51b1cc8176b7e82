import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { HomeHeaderBar } from '@kovani/app/screen-frame/headers/HomeHeaderBar';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { useSelector } from 'react-redux';

/** A placeholder for a home whose feature is not built yet. */
export default function HomeToCome({ navigation }: ScreenProps) {
  const goal = useSelector(selectCurrentGoal);
  const { routeName } = navigation.state;
  return (
    <ScreenWrapper>
      <HomeHeaderBar
        showAvatar
        heading={goal?.name}
        navigation={navigation}
        screenRoute={routeName}
        onMenuClick={navigation.openDrawer}
        onSearchClick={() => navigationHelper.gotoZelraSearch(navigation, routeName, 'global', goal)}
      />
      <KvView style={styles.page}>
        <Picture name="noClasses" />
        <H2 text="Nothing here yet" style={styles.heading} />
        <P text="This page isn't available in the app yet." style={styles.text} />
      </KvView>
    </ScreenWrapper>
  );
}

const styles = {
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: T.SPACING_MEDIUM },
  heading: { marginTop: T.SPACING_SMALL, marginBottom: T.SPACING_MINIMUM },
  text: { textAlign: 'center' },
} as const;
