/*
 * Draws the special classes of a goal as a paginated list, under an intro that links to the
 * featured educators. It selects the classes from the store by goal and dispatches the request for
 * further pages itself. The first page and the refresh belong to the screen around it, which also
 * decides what a press on a class does. That lets the booking page and the home tab share the list
 * while opening different detail pages.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import { specialClassesData } from '@kovani/app/store/slices/zelra';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, P } from '@kovani/app/ui-components/primitives/texts';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { useCallback } from 'react';

interface Props extends ScreenProps {
  readonly goalUid: string;
  readonly onPress: (specialClass: Programme) => void;
  /**
   * This and onRefresh reach PaginatedList through the rest object `pull`. A prop added here and
   * not taken out by name would be passed on to the list as well.
   */
  readonly refreshing: boolean;
  readonly onRefresh: () => void;
}

/** A goal's special classes. The screen requests the first page. */
export function SpecialClassList({ navigation, goalUid, onPress, ...pull }: Props) {
  const dispatch = useRootDispatch();
  const classes = useRootSelector((state) => specialClassesData.select(state, goalUid));
  // Keeps the same function while navigation and onPress stay the same. The screens pass a class
  // field as onPress, which holds; an arrow written inline in their render would make a new
  // function each time and undo this.
  const renderClass = useCallback(
    (specialClass: Programme) => (
      <ZelraProgrammeCardV2
        course={specialClass}
        onPress={onPress}
        onPressEducatorName={(username) =>
          navigationHelper.gotoZelraEducatorProfileScreen(navigation, username)
        }
        style={STYLES.card}
      />
    ),
    [navigation, onPress],
  );
  const openEducators = () => navigationHelper.gotoFeaturedEducatorsScreen(navigation, goalUid);
  // The intro appears only once there is at least one class, so a goal without classes shows the
  // empty view alone, without the link to the educators. The empty view in turn waits for
  // `loaded`, so it doesn't flash up during the first request.
  return (
    <PaginatedList
      id={goalUid}
      paginate={classes}
      header={classes.results.length > 0}
      renderHeader={() => <Intro onEducatorsPress={openEducators} />}
      renderItem={renderClass}
      loadMore={() => dispatch(specialClassesData.loadMore(goalUid))}
      initialNumToRender={3}
      renderEmpty={classes.loaded}
      renderCustomEmptyView={renderEmpty}
      {...pull}
    />
  );
}

function Intro({ onEducatorsPress }: { readonly onEducatorsPress: () => void }) {
  // The border colour depends on the theme, so it is added at render and can't live in the
  // constant STYLES.
  const { divider } = useKvTheme().colors;
  return (
    <KvView style={STYLES.intro}>
      <H2 text="Special classes" />
      <P text="Free live classes, no subscription needed" />
      <KvTouchable
        accessibilityRole="link"
        onPress={onEducatorsPress}
        style={[STYLES.educators, { borderColor: divider }]}
      >
        <Icon kvIcon name="users" color="heading" />
        <H3 text="Featured educators" style={STYLES.label} />
        <Icon kvIcon name="chevron2_right" color="inactive" />
      </KvTouchable>
    </KvView>
  );
}

/**
 * Passed as renderCustomEmptyView. The list's own renderEmpty prop is a boolean that says whether
 * an empty view may show at all.
 */
const renderEmpty = () => (
  <EmptyStateCard
    iconName="star-circle-outline"
    title="No special classes yet"
    subTitle="Free live classes will show up here"
  />
);

/**
 * `flex: 1` on the label takes up the free width of the row and so pushes the arrow to its far
 * end.
 */
const STYLES = {
  intro: { padding: T.SPACING_SMALL },
  educators: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    marginTop: T.SPACING_SMALL,
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  label: { flex: 1 },
  card: { marginHorizontal: T.SPACING_SMALL, marginBottom: T.SPACING_MEDIUM },
} as const;
