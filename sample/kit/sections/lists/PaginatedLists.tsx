/*
 * Shows a paginated list in four states: filled and endless, empty, loading its first page, and
 * failed on it. The first is fed by `usePages`, which imitates a server with timers and hands the
 * list its state and a `load` callback. The others get fixed state, so they stay as they are.
 */
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvImage, KvView, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { useState } from 'react';
import { Example } from '../../Example';

interface Lesson {
  readonly uid: string;
  readonly name: string;
  readonly educator: string;
}

/**
 * The second topic is long on purpose to reach the two-line limit in `renderLesson`. The 4 in
 * `pageOf` has to match this length.
 */
const TOPICS = [
  'Motion in a straight line',
  'Newton’s laws and how to draw free-body diagrams for systems with pulleys and inclined planes',
  'Work and energy',
  'Rotation',
];

const pageOf = (page: number): readonly Lesson[] =>
  Array.from({ length: 20 }, (_, place) => {
    // Pages count from 1, places from 0. Page 2, place 0 gives 20: uid `L20`, name `21. Motion in
    // a straight line`. Uids so stay unique across pages.
    const index = (page - 1) * 20 + place;
    return {
      uid: `L${index}`,
      name: `${index + 1}. ${TOPICS[index % 4]}`,
      educator: 'Dr. Meera Krishnamurthy',
    };
  });

interface Pages {
  readonly results: readonly Lesson[];
  readonly next: string | null;
  readonly isFetching: boolean;
  readonly failed?: 'next';
}

/** Fifty pages that take a moment to come; every fourth fails at first. */
function usePages() {
  const [list, setList] = useState<Pages>({ results: pageOf(1), next: 'page/2', isFetching: false });
  const load = () => {
    // Derived from what is loaded: 20 lessons lead to page 2, 60 to page 4. This holds as long as
    // pages have exactly 20 lessons.
    const page = list.results.length / 20 + 1;
    setList({ ...list, isFetching: true, failed: undefined });
    setTimeout(() => {
      // `list` is the value from when `load` was called, so it still has the failure that was just
      // cleared in state. The first try at page 4 fails and keeps 60 lessons; the next one asks
      // for page 4 again, sees `failed` and goes through.
      if (page % 4 === 0 && !list.failed) {
        setList({ ...list, isFetching: false, failed: 'next' });
      } else {
        // Page 50 gives null, which ends the list at 1000 lessons.
        const next = page < 50 ? `page/${page + 1}` : null;
        // Leaves `failed` out, so that page 8 fails on its first try too.
        setList({ results: [...list.results, ...pageOf(page)], next, isFetching: false });
      }
    }, 600);
  };
  return { list, load };
}

export function Examples() {
  const { colors } = useKvTheme();
  const { list, load } = usePages();
  const [refreshing, setRefreshing] = useState(false);
  const refresh = () => {
    setRefreshing(true);
    // Ends the spinner after a second; the loaded pages stay.
    setTimeout(() => setRefreshing(false), 1000);
  };
  const frame = { height: 300, borderWidth: 1, borderColor: colors.border };
  return (
    <>
      <Example wide title="Endless, with a bar that stays">
        <KvView style={{ height: 480 }}>
          <PaginatedList
            paginate={list}
            loadMore={load}
            renderItem={renderLesson}
            seperator
            header
            renderHeader={renderBar}
            stickyHeaderIndices={[0]}
            refreshing={refreshing}
            onRefresh={refresh}
            refreshColor={colors.success}
          />
        </KvView>
      </Example>
      <Example title="Nothing there">
        <KvView style={frame}>
          <PaginatedList paginate={{ results: [] }} renderEmpty emptyMsg="No courses found" />
        </KvView>
      </Example>
      <Example title="First page on its way">
        <KvView style={frame}>
          <PaginatedList paginate={{ results: [], isFetching: true }} />
        </KvView>
      </Example>
      <Example title="First page failed">
        <KvView style={frame}>
          <PaginatedList paginate={{ results: [], failed: 'first' }} />
        </KvView>
      </Example>
    </>
  );
}

const renderLesson = ({ name, educator }: Lesson) => (
  <KvView style={{ flexDirection: 'row', gap: 12, padding: 16 }}>
    <KvImage source={{ uri: formatUtils.getImageUrl('goals/KSCGY.svg') }} style={{ width: 48, height: 48 }} />
    <KvView style={{ flex: 1, gap: 4 }}>
      <H3 text={name} numberOfLines={2} style={{ lineHeight: 20 }} />
      <Span text={educator} />
    </KvView>
  </KvView>
);

/**
 * `Bar` reads the theme through a hook, so it has to be rendered as a component and not called as
 * a plain function.
 */
const renderBar = () => <Bar />;

function Bar() {
  const { colors } = useKvTheme();
  return (
    <KvView style={{ padding: 16, backgroundColor: colors.bgV2 }}>
      <P bold text="All lessons" />
    </KvView>
  );
}
