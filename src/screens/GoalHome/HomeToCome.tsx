import { useSelector } from 'react-redux';
import { navigationHelper } from '../../navigation/navigationHelper';
import type { ScreenProps } from '../../navigation/types';
import { HomeHeaderBar } from '../../screen-frame/headers/HomeHeaderBar';
import { selectCurrentGoal } from '../../store/slices/user';
import { KvView, THEME_CONSTANTS as T } from '../../ui-components/KvPrimitives';
import { Picture } from '../../ui-components/pictures/Picture';
import { ScreenWrapper } from '../../ui-components/ScreenWrapper';
import { H2, P } from '../../ui-components/texts';

/** Stands for the only page of a home whose feature is not part of the app yet. */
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
