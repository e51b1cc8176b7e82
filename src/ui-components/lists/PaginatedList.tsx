import { isBeingRead, listReaders } from '@kovani/app/store/lists/listReaders';
import { showNewerRows } from '@kovani/app/store/lists/pagedList';
import { onHostEvent } from '@kovani/platform/host';
import type { Subscription } from '@kovani/platform/types';
import { RefreshControl } from '@kovani/platform/ui/refreshControl';
import { Component, type ComponentType, createRef, type ReactNode } from 'react';
import { FlatList, type FlatListProps, type StyleProp, type ViewStyle } from 'react-native';
import { ReactReduxContext, type ReactReduxContextValue, shallowEqual } from 'react-redux';
import { KvView } from '../primitives/KvPrimitives';
import { FailureView } from '../status/FailureView';
import { ScreenLoader } from '../status/ScreenLoader';
import { EmptyMessage, NextPageFooter } from './ListEnds';
import { ListRow, Separator, SeparatorStyle } from './ListRow';
import type { ListViewProps } from './listView';
import { RowScroll } from './RowScroll';
import { rowKeys } from './rowKeys';

/** The fields of a `PaginatedListState` that the list uses. */
interface ListPages<Row> {
  readonly results: readonly Row[];
  readonly next?: string | null;
  readonly isFetching?: boolean;
  /** A request has ended. */
  readonly loaded?: boolean;
  /** The page whose request failed last. */
  readonly failed?: 'first' | 'next';
  readonly reason?: string;
  readonly pageCount?: number;
  readonly id?: string;
  /** Set while a newer first page waits, because it would move the rows. */
  readonly newer?: object;
}

interface OwnProps<Row> {
  readonly paginate?: ListPages<Row>;
  /** Rendered instead of the list's `results`. */
  readonly rows?: readonly Row[];
  /** The property (or dotted path) used as the row key. */
  readonly keyProperty?: string;
  readonly loadMore?: (page: number) => unknown;
  readonly renderItem?: (item: Row, index: number) => ReactNode;
  /** Replaces `FlatList`. Passed in, so that only the screens that use `RecyclingList` load its library. */
  readonly listView?: ComponentType<ListViewProps<Row>>;
  /** Changing it remounts the list, scrolled to the top. */
  readonly id?: string;
  /** With or without a header, the first row is the content's second child. */
  readonly header?: boolean;
  readonly renderHeader?: () => ReactNode;
  readonly renderEmpty?: boolean;
  readonly renderCustomEmptyView?: () => ReactNode;
  readonly emptyMsg?: string;
  readonly isInitialDataLoading?: boolean;
  readonly renderLoader?: () => ReactNode;
  readonly seperator?: boolean;
  readonly seperatorStyle?: StyleProp<ViewStyle>;
  readonly refreshing?: boolean;
  readonly onRefresh?: () => void;
  readonly refreshColor?: string;
  readonly refreshTintColor?: string;
  /** The owner offers newer rows. Otherwise they appear as soon as the user is at the top. */
  readonly offersNewer?: boolean;
  /** Lets the host app trigger loading of the next page. */
  readonly useForceHandleEndListener?: boolean;
  readonly scrollIndex?: number | string;
  readonly scrollToTop?: boolean;
  readonly scrollToOffset?: number;
  /** Rendered below the last row. */
  readonly renderEnd?: () => ReactNode;
  readonly addDummyFooter?: boolean;
  readonly dummyFooterHeight?: number;
  readonly updateDownloadState?: (value: unknown) => void;
}

interface State {
  readonly isOpening: boolean;
  /** The server sends one page without rows after the other. */
  readonly isStuck: boolean;
}

/** Other props are passed through to the underlying list. */
export type PaginatedListProps<Row> = OwnProps<Row> &
  Omit<FlatListProps<Row>, keyof OwnProps<Row> | 'data' | 'keyExtractor' | 'onEndReached'>;

/**
 * Infinite-scroll list. Renders the rows its parent has loaded and requests the next page near the end, or at once
 * after a page without rows. If that fails, it tries again when the user asks for it, refreshes, or returns to the end.
 */
export class PaginatedList<Row = unknown> extends Component<PaginatedListProps<Row>, State> {
  static override contextType = ReactReduxContext;

  override state: State = { isOpening: true, isStuck: false };

  readonly #list = createRef<FlatList<Row>>();
  readonly #rowScroll = new RowScroll(this.#list);
  readonly #shownRows = new Set<string>();
  #hostListener?: Subscription;
  /** Number of pages requested from the parent so far. */
  #page = 0;
  /** The pages whose end was reached last. Each state of the list asks for its next page once. */
  #ended?: ListPages<Row>;
  /** The rows when the next page was last requested, until it has changed their end. */
  #rowsAtEnd?: readonly Row[];
  /** The number of `paginate.results` then, of which the owner may show only some as `rows`. */
  #resultsAtEnd = 0;
  #emptyPages = 0;
  #height = 0;
  #contentHeight = Number.POSITIVE_INFINITY;
  #keys: readonly string[] = [];
  #keyedRows?: readonly Row[];
  #openingTimer?: ReturnType<typeof setTimeout>;

  override componentDidMount() {
    if (this.props.useForceHandleEndListener) {
      this.#hostListener = onHostEvent('loadNextPage', this.#handleEnd);
    }
    this.#skipEmptyPages();
    this.#rowScroll.follow(this.props.scrollIndex, this.#rows().length);
    this.#awaitOpening();
    this.#notePlace(0);
  }

  override componentDidUpdate(previous: Readonly<PaginatedListProps<Row>>) {
    const { paginate, refreshing, scrollToTop, scrollToOffset = 0 } = this.props;
    if (paginate?.next !== previous.paginate?.next) this.#ended = undefined;
    // The list view reports each end once, even if a refresh then overtakes the next page.
    if (previous.refreshing && !refreshing && this.#ended) this.#handleEnd();
    this.#skipEmptyPages();
    if (this.props.id !== previous.id) this.#notePlace(0);
    else this.#showNewer();
    this.#rowScroll.follow(this.props.scrollIndex, this.#rows().length);
    this.#awaitOpening();
    if (scrollToTop && !previous.scrollToTop) {
      this.#list.current?.scrollToOffset({ offset: scrollToOffset, animated: true });
    }
  }

  override componentWillUnmount() {
    this.#hostListener?.remove();
    this.#rowScroll.dispose();
    clearTimeout(this.#openingTimer);
    listReaders.delete(this);
    this.#showNewer();
  }

  scrollToTop() {
    this.#list.current?.scrollToOffset({ offset: 0, animated: false });
  }

  updateDownloadState(value: unknown) {
    this.props.updateDownloadState?.(value);
  }

  #rows(): readonly Row[] {
    return this.props.rows ?? this.props.paginate?.results ?? NO_ROWS;
  }

  // The reader's place

  /** For `listReaders`. */
  get listId() {
    return this.props.paginate?.id;
  }

  #notePlace(offset: number) {
    if (offset > 0 || this.props.offersNewer) listReaders.add(this);
    else listReaders.delete(this);
    this.#showNewer();
  }

  #showNewer() {
    const { paginate } = this.props;
    if (!paginate?.newer || paginate.isFetching || isBeingRead(paginate.id)) return;
    const context = this.context as ReactReduxContextValue | null;
    context?.store.dispatch(showNewerRows(paginate.id));
  }

  // Pagination

  readonly #requestPage = () => {
    this.#page += 1;
    this.#rowsAtEnd = this.#rows();
    this.#resultsAtEnd = this.props.paginate?.results.length ?? 0;
    this.props.loadMore?.(this.#page);
  };

  readonly #handleEnd = () => {
    const { paginate } = this.props;
    if (paginate === this.#ended) return;
    this.#ended = paginate;
    if (paginate?.next && !paginate.isFetching) this.#requestPage();
  };

  /** A server that filters after paging sends pages without rows, after which the list view reports no end. */
  #skipEmptyPages() {
    const { paginate } = this.props;
    if (!paginate || paginate.isFetching) return;
    const rows = this.#rows();
    // A page can also extend the last row, such as a streak.
    const isEndUnchanged =
      rows.length === this.#rowsAtEnd?.length && shallowEqual(rows.at(-1), this.#rowsAtEnd.at(-1));
    if (!paginate.next || (rows.length > 0 && !isEndUnchanged)) {
      this.#rowsAtEnd = undefined;
      this.#emptyPages = 0;
      if (this.state.isStuck) this.setState({ isStuck: false });
    } else if (paginate.next !== this.#ended?.next && !this.state.isStuck) {
      // The page had rows, but none that the owner shows, such as those of one goal.
      if (paginate.results.length > this.#resultsAtEnd) this.#emptyPages = 0;
      this.#emptyPages += 1;
      if (this.#emptyPages > MAX_EMPTY_PAGES) this.setState({ isStuck: true });
      else this.#handleEnd();
    }
  }

  readonly #retry = () => {
    this.#emptyPages = 0;
    this.#ended = this.props.paginate;
    this.setState({ isStuck: false });
    this.#requestPage();
  };

  /** FlatList can miss the end of rows that it draws in its first pass, and they may be too few to scroll. */
  #requestWhileShort() {
    const { horizontal, initialNumToRender = FIRST_ROWS } = this.props;
    const { length } = this.#rows();
    const isAllDrawn = length > 0 && length <= initialNumToRender;
    if (!horizontal && isAllDrawn && this.#contentHeight <= this.#height) this.#handleNewEnd();
  }

  /** Unlike the user, this would repeat a failing request without end. */
  #handleNewEnd() {
    if (this.props.paginate?.next !== this.#ended?.next) this.#handleEnd();
  }

  readonly #handleLayout: FlatListProps<Row>['onLayout'] = (event) => {
    this.#height = event.nativeEvent.layout.height;
    this.props.onLayout?.(event);
    this.#requestWhileShort();
  };

  readonly #handleContentSize = (width: number, height: number) => {
    this.#contentHeight = height;
    this.props.onContentSizeChange?.(width, height);
    this.#requestWhileShort();
  };

  readonly #handleDrag: FlatListProps<Row>['onScrollBeginDrag'] = (event) => {
    this.props.onScrollBeginDrag?.(event);
    this.#rowScroll.stop();
  };

  readonly #handleScroll: FlatListProps<Row>['onScroll'] = (event) => {
    this.props.onScroll?.(event);
    const { x, y } = event.nativeEvent.contentOffset;
    this.#notePlace(this.props.horizontal ? x : y);
    this.#endOpening();
  };

  #awaitOpening() {
    if (this.#rows().length > 0) this.#openingTimer ??= setTimeout(this.#endOpening, OPENING_TIME);
  }

  readonly #endOpening = () => {
    if (this.state.isOpening) this.setState({ isOpening: false });
  };

  // Rendering

  readonly #keyOf = (_row: Row, index: number) => this.#keys[index] ?? String(index);

  readonly #renderRow = ({ item, index }: { readonly item: Row; readonly index: number }) => {
    const { renderItem, extraData } = this.props;
    if (!renderItem) return null;
    return (
      <ListRow
        id={this.#keyOf(item, index)}
        item={item}
        index={index}
        renderContent={renderItem}
        shown={this.#shownRows}
        extraData={extraData}
      />
    );
  };

  #renderEmptyView(): ReactNode {
    const { paginate, isInitialDataLoading, renderLoader, renderCustomEmptyView, emptyMsg } = this.props;
    if (isInitialDataLoading && renderLoader) return renderLoader();
    if (paginate?.isFetching) return this.props.refreshing ? null : (renderLoader?.() ?? <ScreenLoader />);
    if (paginate?.failed === 'first' && !paginate.pageCount)
      return <FailureView text={paginate.reason} onRetry={this.#requestPage} />;
    // Before the first request, nobody knows whether it is empty.
    if (!this.props.renderEmpty || paginate?.next || paginate?.loaded === false) return null;
    if (renderCustomEmptyView) return renderCustomEmptyView();
    return emptyMsg ? <EmptyMessage text={emptyMsg} /> : null;
  }

  #renderFooter(isEmpty: boolean): ReactNode {
    const { paginate, refreshing, isInitialDataLoading, renderLoader } = this.props;
    if (!paginate || (isInitialDataLoading && renderLoader)) return null;
    const { next, isFetching, failed, reason } = paginate;
    const canRetry = failed === 'next' || this.state.isStuck;
    if (isFetching && !refreshing) return isEmpty ? null : <NextPageFooter isFetching />;
    if (next)
      return <NextPageFooter reason={failed && reason} onRetry={canRetry ? this.#retry : undefined} />;
    return this.props.addDummyFooter ? <KvView style={{ height: this.props.dummyFooterHeight }} /> : null;
  }

  override render() {
    const { header, renderHeader, isInitialDataLoading, onRefresh, refreshing = false } = this.props;
    const { refreshColor = '#000', refreshTintColor } = this.props;
    const ListView = this.props.listView ?? FlatList;
    const rows = this.#rows();
    if (rows !== this.#keyedRows) {
      this.#keys = rowKeys(rows, this.props.keyProperty ?? 'uid');
      this.#keyedRows = rows;
    }
    return (
      <SeparatorStyle value={this.props.seperatorStyle}>
        <ListView
          initialNumToRender={FIRST_ROWS}
          maxToRenderPerBatch={5}
          windowSize={this.state.isOpening ? FIRST_WINDOW : WINDOW}
          showsVerticalScrollIndicator={false}
          keyboardShouldPersistTaps="always"
          keyboardDismissMode="on-drag"
          {...this.props}
          key={this.props.id}
          ref={this.#list}
          data={rows}
          keyExtractor={this.#keyOf}
          renderItem={this.#renderRow}
          ListHeaderComponent={<KvView>{header && !isInitialDataLoading && renderHeader?.()}</KvView>}
          ListEmptyComponent={<KvView style={STYLES.fill}>{this.#renderEmptyView()}</KvView>}
          ListFooterComponent={
            <KvView>
              {this.#renderFooter(rows.length === 0)}
              {this.props.renderEnd?.()}
            </KvView>
          }
          ItemSeparatorComponent={this.props.seperator ? Separator : undefined}
          // Don't stretch a short list to fill the screen, or it would never detect its end.
          contentContainerStyle={[rows.length === 0 && STYLES.content, this.props.contentContainerStyle]}
          viewabilityConfig={VIEWABILITY}
          onEndReached={this.#handleEnd}
          onEndReachedThreshold={0.9}
          onLayout={this.#handleLayout}
          onScroll={this.#handleScroll}
          onScrollBeginDrag={this.#handleDrag}
          onContentSizeChange={this.#handleContentSize}
          onScrollToIndexFailed={this.#rowScroll.approach}
          onRefresh={undefined}
          refreshControl={
            onRefresh && (
              <RefreshControl
                refreshing={refreshing}
                onRefresh={onRefresh}
                colors={[refreshColor]}
                tintColor={refreshTintColor}
              />
            )
          }
        />
      </SeparatorStyle>
    );
  }
}

const FIRST_ROWS = 5;

/** The rows kept rendered, in heights of the list: half of them lie ahead. */
const WINDOW = 16;

/** One height ahead. The others wait, so that they don't delay the opening of the screen. */
const FIRST_WINDOW = 3;

/** Milliseconds from the first rows until the others follow: a fling stops where the rendered rows end. */
const OPENING_TIME = 1000;

/** A paged list has skipped some itself before each of these. */
const MAX_EMPTY_PAGES = 3;

const NO_ROWS: readonly never[] = [];

const VIEWABILITY = { itemVisiblePercentThreshold: 60, waitForInteraction: false };

const STYLES = {
  fill: { flex: 1 },
  content: { flexGrow: 1 },
} as const;
