import type Programme from '@kovani/app/models/course/Programme';
import { programmeOf } from '@kovani/app/models/modelOf';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { selectList } from '@kovani/app/store/lists/paginatorState';
import { fetchSpecialClassData } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';
import { useCallback } from 'react';
import { useSelector } from 'react-redux';

interface Props extends ScreenProps {
  readonly goalUid: string;
  readonly onPress: (specialClass: Programme) => void;
  readonly refreshing: boolean;
  readonly onRefresh: () => void;
}

/** A goal's special classes. The screen requests the first page. */
export function SpecialClassList({ navigation, goalUid, onPress, ...pull }: Props) {
  const dispatch = useRootDispatch();
  const classes = useSelector((state: RootState) => selectList(state, 'specialClassesData', goalUid));
  const renderClass = useCallback(
    (row: unknown) => (
      <ZelraProgrammeCardV2
        course={programmeOf(row)}
        onPress={onPress}
        onPressEducatorName={(username) =>
          navigationHelper.gotoZelraEducatorProfileScreen(navigation, username)
        }
        style={STYLES.card}
      />
    ),
    [navigation, onPress],
  );
  return (
    <PaginatedList
      id={goalUid}
      paginate={classes}
      header={classes.results.length > 0}
      renderHeader={renderIntro}
      renderItem={renderClass}
      loadMore={() => dispatch(fetchSpecialClassData(goalUid, true))}
      initialNumToRender={3}
      renderEmpty={classes.loaded}
      renderCustomEmptyView={renderEmpty}
      {...pull}
    />
  );
}

const renderIntro = () => (
  <KvView style={STYLES.intro}>
    <H2 text="Special classes" />
    <P text="Free live classes, no subscription needed" />
  </KvView>
);

const renderEmpty = () => (
  <EmptyStateCard
    iconName="star-circle-outline"
    title="No special classes yet"
    subTitle="Free live classes will show up here"
  />
);

const STYLES = {
  intro: { padding: T.SPACING_SMALL },
  card: { marginHorizontal: T.SPACING_SMALL, marginBottom: T.SPACING_MEDIUM },
} as const;
