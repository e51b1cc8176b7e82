/*
 * Times how long 1,000 mounted rows take to react when only the loading flag flips, against a
 * plain FlatList that gets the same flip through extraData. Each side keeps one React root, so its
 * first call mounts the rows and later calls only update them.
 */
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { createElement, type ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { FlatList } from 'react-native';
import { compare } from '../compare';

const rows = Array.from({ length: 1000 }, (_, index) => ({ uid: `LESSON${index}`, name: `Lesson ${index}` }));

const renderLesson = ({ name }: { readonly name: string }) => createElement(H3, { text: name });

/** Re-renders a list on each call, toggling whether its next page is loading. */
function redraw(draw: (isFetching: boolean) => ReactNode) {
  const root = createRoot(document.createElement('div'));
  let isFetching = false;
  return () => {
    isFetching = !isFetching;
    // A bare render may only schedule the work; flushSync has React finish it before the call
    // returns, so the timer covers it.
    flushSync(() => root.render(draw(isFetching)));
  };
}

compare('a list of 1,000 rendered rows that begins to load more, against one that re-renders them', {
  run: redraw((isFetching) =>
    createElement(PaginatedList<(typeof rows)[number]>, {
      initialNumToRender: rows.length,
      paginate: { results: rows, isFetching },
      renderItem: renderLesson,
    }),
  ),
  baseline: redraw((isFetching) =>
    createElement(FlatList<(typeof rows)[number]>, {
      initialNumToRender: rows.length,
      data: rows,
      extraData: isFetching,
      // This function is new on each draw, as extraData is, so the FlatList never sees unchanged
      // props.
      renderItem: ({ item }) => renderLesson(item),
    }),
  ),
});
