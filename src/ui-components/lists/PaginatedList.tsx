import { onHostEvent } from '@kovani/platform/host';
import { readNumber } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { RefreshControl } from '@kovani/platform/ui/refreshControl';
import { Component, type ComponentType, createRef, type ReactNode } from 'react';
import { FlatList, type FlatListProps, type StyleProp, type ViewStyle } from 'react-native';
import { KvView } from '../primitives/KvPrimitives';
import { FailureView } from '../status/FailureView';
import { ScreenLoader } from '../status/ScreenLoader';
import { EmptyMessage, NextPageFooter } from './ListEnds';
import { ListRow, Separator, SeparatorStyle } from './ListRow';
import type { ListViewProps } from './listView';
import { rowKeys } from './rowKeys';

/** The fields of a `PaginatedListState` that the list uses. */
interface ListPages<Row> {
  readonly results: readonly Row[];
  readonly next?: string | null;
  readonly isFetching?: boolean;
  readonly loaded?: boolean;
  readonly pageCount?: number;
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
  /** Keeps requesting the next page while the loaded pages are empty. */
  readonly callNextOnEmpty?: boolean;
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

/** Other props are passed through to the underlying list. */
export type PaginatedListProps<Row> = OwnProps<Row> &
  Omit<FlatListProps<Row>, keyof OwnProps<Row> | 'data' | 'keyExtractor' | 'onEndReached'>;

interface State {
  /** Number of pages requested from the parent so far. */
  readonly page: number;
  readonly isFetching: boolean;
  /** URL of the page request in flight. */
  readonly requestedNext?: string | null;
  /** URL of the page request that failed. */
  readonly failedNext?: string | null;
}

/**
 * Infinite-scroll list. Renders the rows its parent has loaded and requests the next page near the end: once
 * per URL, and after a failure only when the user scrolls to the end again.
 */
export class PaginatedList<Row = unknown> extends Component<PaginatedListProps<Row>, State> {
  override readonly state: State = { page: 0, isFetching: false };

  readonly #list = createRef<FlatList<Row>>();
  readonly #shownRows = new Set<string>();
  #hostListener?: Subscription;
  #isAsking = false;
  #hasScrolled = false;
  #scrolledIndex: OwnProps<Row>['scrollIndex'];
  #isRowFar = false;
  #scrolling?: ReturnType<typeof setTimeout>;
  #lastMeasuredIndex = -1;
  #failedScrollAttempts = 0;
  #height = 0;
  #contentHeight = Number.POSITIVE_INFINITY;
  #keys: readonly string[] = [];
  #keyedRows?: readonly Row[];

  static getDerivedStateFromProps(
    { paginate }: Pick<OwnProps<unknown>, 'paginate'>,
    state: State,
  ): Partial<State> | null {
    const isFetching = paginate?.isFetching ?? false;
    if (isFetching === state.isFetching) return null;
    if (isFetching) return { isFetching, failedNext: undefined };
    const hasFailed = state.requestedNext === paginate?.next;
    return { isFetching, requestedNext: undefined, failedNext: hasFailed ? state.requestedNext : undefined };
  }

  override componentDidMount() {
    if (this.props.useForceHandleEndListener) {
      this.#hostListener = onHostEvent('loadNextPage', this.#handleEnd);
    }
    this.#requestWhileEmpty();
    this.#followScrollIndex();
  }

  override componentDidUpdate(previous: Readonly<PaginatedListProps<Row>>, before: State) {
    const { scrollToTop, scrollToOffset = 0 } = this.props;
    if (before.isFetching && !this.state.isFetching) this.#hasScrolled = false;
    this.#requestWhileEmpty();
    this.#followScrollIndex();
    if (scrollToTop && !previous.scrollToTop) {
      this.#list.current?.scrollToOffset({ offset: scrollToOffset, animated: true });
    }
  }

  override componentWillUnmount() {
    this.#hostListener?.remove();
    clearTimeout(this.#scrolling);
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

  // Pagination

  readonly #requestNextPage = () => {
    if (this.#isAsking) return;
    this.#isAsking = true;
    this.#hasScrolled = false;
    this.setState(
      ({ page }) => ({ page: page + 1, requestedNext: this.props.paginate?.next }),
      () => {
        this.#isAsking = false;
        this.props.loadMore?.(this.state.page);
      },
    );
  };

  /** True if the page hasn't been requested yet, or its request failed. */
  #isNew(next: string): boolean {
    return next !== this.state.requestedNext && next !== this.state.failedNext;
  }

  readonly #handleEnd = () => {
    const { next, isFetching } = this.props.paginate ?? {};
    if (next && !isFetching && (this.#isNew(next) || this.#hasScrolled)) this.#requestNextPage();
  };

  #requestWhileEmpty() {
    const { callNextOnEmpty, paginate } = this.props;
    if (!callNextOnEmpty || !paginate?.next || paginate.isFetching || this.#rows().length > 0) return;
    if (this.#isNew(paginate.next)) this.#requestNextPage();
  }

  /** FlatList can miss the end of rows that it draws in its first pass, and they may be too few to scroll. */
  #requestWhileShort() {
    const { horizontal, initialNumToRender = FIRST_ROWS } = this.props;
    const { length } = this.#rows();
    const isAllDrawn = length > 0 && length <= initialNumToRender;
    if (!horizontal && isAllDrawn && this.#contentHeight <= this.#height) this.#handleEnd();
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

  // Scrolling

  readonly #handleScroll: FlatListProps<Row>['onScroll'] = (event) => {
    this.#hasScrolled = true;
    this.props.onScroll?.(event);
  };

  /** Scrolls to the row index from props as soon as that row exists. */
  #followScrollIndex() {
    const { scrollIndex } = this.props;
    if (scrollIndex === this.#scrolledIndex) return;
    const index = scrollIndex ? Math.trunc(readNumber(scrollIndex, -1)) : -1;
    if (index >= this.#rows().length) return;
    this.#scrolledIndex = scrollIndex;
    this.#failedScrollAttempts = 0;
    clearTimeout(this.#scrolling);
    if (index >= 0) this.#goToRow(index);
  }

  /** Scrolls repeatedly: the row can only reach the top once the rows below it are rendered. */
  #goToRow(index: number, times = 4) {
    if (times === 0 || index >= this.#rows().length) return;
    this.#isRowFar = false;
    this.#list.current?.scrollToIndex({ index, animated: true });
    if (!this.#isRowFar) this.#scrolling = setTimeout(() => this.#goToRow(index, times - 1), 150);
  }

  /** The row isn't rendered yet: keep scrolling towards it while that renders more rows. */
  readonly #approachRow: FlatListProps<Row>['onScrollToIndexFailed'] = (far) => {
    const { index, averageItemLength, highestMeasuredFrameIndex } = far;
    this.#isRowFar = true;
    this.#failedScrollAttempts =
      highestMeasuredFrameIndex > this.#lastMeasuredIndex ? 0 : this.#failedScrollAttempts + 1;
    this.#lastMeasuredIndex = highestMeasuredFrameIndex;
    if (this.#failedScrollAttempts > 20) return;
    this.#list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
    this.#scrolling = setTimeout(() => this.#goToRow(index), 100);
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
    if (paginate?.isFetching) return this.props.refreshing ? null : <ScreenLoader />;
    if (paginate?.loaded && paginate.pageCount === 0) return <FailureView onRetry={this.#requestNextPage} />;
    const hasMorePages = this.props.callNextOnEmpty && paginate?.next;
    if (!this.props.renderEmpty || hasMorePages) return null;
    if (renderCustomEmptyView) return renderCustomEmptyView();
    return emptyMsg ? <EmptyMessage text={emptyMsg} /> : null;
  }

  #renderFooter(isEmpty: boolean): ReactNode {
    const { paginate, refreshing, isInitialDataLoading, renderLoader } = this.props;
    if (!paginate || (isInitialDataLoading && renderLoader)) return null;
    const { next, isFetching } = paginate;
    if (isFetching && !refreshing) return isEmpty ? null : <NextPageFooter isFetching />;
    if (next)
      return <NextPageFooter onRetry={next === this.state.failedNext ? this.#requestNextPage : undefined} />;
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
          windowSize={16}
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
          onContentSizeChange={this.#handleContentSize}
          onScroll={this.#handleScroll}
          onScrollToIndexFailed={this.#approachRow}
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

const NO_ROWS: readonly never[] = [];

const VIEWABILITY = { itemVisiblePercentThreshold: 60, waitForInteraction: false };

const STYLES = {
  fill: { flex: 1 },
  content: { flexGrow: 1 },
} as const;
