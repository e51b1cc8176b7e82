/*
 * Draws the content of the goal drawer from two parts of the store, the current goal and the
 * followed ones. Opening the panel requests the followed goals if they are not known yet, and the
 * list fills in when the store has them. Choosing a goal navigates to its home, while a page link
 * first closes the drawer and then navigates.
 */
import { navigateTo } from '@kovani/app/navigation/navigateTo';
import type { RouteName } from '@kovani/app/navigation/routeNames';
import { CLOSE_DRAWER, navigate } from '@kovani/app/router/actions';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { type ExploreRootState, getFollowedObjectives } from '@kovani/app/store/slices/explore';
import { selectCurrentGoal, type UserRootState } from '@kovani/app/store/slices/user';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvImage,
  KvScrollView,
  KvStyleSheet,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { firstCharacter } from '@kovani/platform/text/characters';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { useEffect } from 'react';
import { useSelector } from 'react-redux';

/**
 * The fields that the rows need; the current goal and the followed ones both have to fit it, as
 * they share one list.
 */
interface Goal {
  readonly uid: string;
  readonly name: string;
  readonly icon: string;
}

type GoalsRootState = UserRootState & ExploreRootState;

/** Pages to which no tab of a goal's home leads. */
const PAGES = [
  { routeName: 'SpecialClassRedirectionScreen', label: 'Free live classes', icon: 'star-circle-outline' },
  { routeName: 'MyLibrarySpotifyVariation', label: 'My library', icon: 'save-outline' },
  { routeName: 'FaqScreen', label: 'Help and support', icon: 'help-outline' },
] as const;

/** The learner's followed goals, where selecting one opens its home, and links to a few pages. */
export function GoalPanel() {
  const styles = sheets(useKvTheme());
  const dispatch = useRootDispatch();
  const current = useSelector(selectCurrentGoal);
  const known = useSelector(({ explore }: GoalsRootState) => explore.followedObjectives);
  // `null` means not loaded yet, unlike an empty list, which means that no goal is followed. The
  // message about having no goals depends on this difference.
  const isUnknown = known === null;
  useEffect(() => {
    // Runs on mount and when `isUnknown` changes, so a list that stays `null` does not cause
    // repeated requests while the panel is mounted.
    if (isUnknown) dispatch(getFollowedObjectives());
  }, [dispatch, isUnknown]);
  const followed = known ?? [];
  const isFollowed = followed.some(({ uid }) => uid === current?.uid);
  // Puts the current goal first if the followed ones lack it: current C with A and B gives C, A,
  // B, but current B leaves A, B as they are. This avoids a duplicate row and key, and shows the
  // current goal even before the list is loaded.
  const goals: readonly Goal[] = current?.uid && !isFollowed ? [current, ...followed] : followed;
  // The route name doubles as the key of the navigation. The drawer's closing is dispatched first,
  // so that it does not stay open over the page.
  const openPage = (routeName: RouteName) => {
    dispatch({ type: CLOSE_DRAWER });
    dispatch(navigate({ routeName, key: routeName }));
  };
  return (
    <KvScrollView contentContainerStyle={styles.panel}>
      <Beginning slidesIn label="Your goals" of="goals">
        <H2 text="Your goals" style={styles.heading} />
      </Beginning>
      {goals.length === 0 && !isUnknown && (
        <P text="You don't follow any goals yet." style={styles.heading} />
      )}
      {goals.map(({ uid, name, icon }) => {
        // With no current goal this compares with `undefined`, so no row is marked.
        const isCurrent = uid === current?.uid;
        return (
          <KvTouchable
            key={uid}
            accessibilityRole="radio"
            aria-checked={isCurrent}
            style={[styles.row, isCurrent && styles.currentGoal]}
            onPress={() =>
              dispatch(
                navigateTo({ routeName: 'GoalHome', key: 'navigation_reset', params: { goalId: uid } }),
              )
            }
          >
            <KvView aria-hidden style={styles.icon}>
              <P text={firstCharacter(name)} color="primary" />
              <KvImage source={{ uri: icon }} style={KvStyleSheet.absoluteFill} />
            </KvView>
            <P text={name} bold={isCurrent} color="primary" numberOfLines={2} style={styles.name} />
            {isCurrent && <Icon kvIcon name="check" size="small" color="success" />}
          </KvTouchable>
        );
      })}
      <KvView style={styles.pages}>
        {PAGES.map(({ routeName, label, icon }) => (
          <KvTouchable key={routeName} style={styles.row} onPress={() => openPage(routeName)}>
            <KvView style={styles.pageIcon}>
              <Icon kvIcon name={icon} color="heading" />
            </KvView>
            <P text={label} color="primary" style={styles.name} />
          </KvTouchable>
        ))}
      </KvView>
    </KvScrollView>
  );
}

/**
 * In a goal's icon the picture lies over the first letter of the name, which stays visible while
 * there is no picture to cover it. `overflow: 'hidden'` cuts the picture to the circle that a
 * radius of half the width makes.
 */
const sheets = themedSheets((colors) => ({
  panel: { paddingVertical: T.SPACING_MEDIUM },
  heading: { paddingHorizontal: T.SPACING_SMALL, marginBottom: T.SPACING_XSMALL },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: T.SPACING_XXLARGE,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_TINY,
  },
  currentGoal: { backgroundColor: colors.cardBgV1 },
  icon: {
    width: T.SPACING_XLARGE,
    height: T.SPACING_XLARGE,
    borderRadius: T.SPACING_XLARGE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: colors.divider,
  },
  pages: {
    marginTop: T.SPACING_XSMALL,
    paddingTop: T.SPACING_XSMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  pageIcon: { width: T.SPACING_XLARGE, alignItems: 'center' },
  name: { flex: 1, marginHorizontal: T.SPACING_XSMALL },
}));
