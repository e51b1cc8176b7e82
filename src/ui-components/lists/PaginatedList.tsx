import { onHostEvent } from '@kovani/platform/host';
import { readNumber } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { RefreshControl } from '@kovani/platform/ui/refreshControl';
import { Component, createRef, type ReactNode } from 'react';
import { FlatList, type FlatListProps, type StyleProp, type ViewStyle } from 'react-native';
import { KvView } from '../primitives/KvPrimitives';
import { FailureView } from '../status/FailureView';
import { ScreenLoader } from '../status/ScreenLoader';
import { EmptyMessage, NextPageNote } from './ListEnds';
import { ListRow, Separator, SeparatorStyle } from './ListRow';
import { rowKeys } from './rowKeys';

/** What the list reads of a `PaginatedListState`. */
interface ListPages<Row> {
  readonly results: readonly Row[];
  readonly next?: string | null;
  readonly isFetching?: boolean;
  readonly loaded?: boolean;
  readonly pageCount?: number;
}

interface OwnProps<Row> {
  readonly paginate?: ListPages<Row>;
  /** What to show in place of the list's `results`. */
  readonly rows?: readonly Row[];
  /** Names the property (or a dotted path) that tells the rows apart. */
  readonly keyProperty?: string;
  readonly loadMore?: (page: number) => unknown;
  readonly renderItem?: (item: Row, index: number) => ReactNode;
  /** A new identity builds a new list, which starts at its top. */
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
  /** Asks for the next page while the pages that came hold no rows. */
  readonly callNextOnEmpty?: boolean;
  /** Lets the host app ask for the next page. */
  readonly useForceHandleEndListener?: boolean;
  readonly scrollIndex?: number | string;
  readonly scrollToTop?: boolean;
  readonly scrollToOffset?: number;
  /** What stands below the last row. */
  readonly renderEnd?: () => ReactNode;
  readonly addDummyFooter?: boolean;
  readonly dummyFooterHeight?: number;
  readonly updateDownloadState?: (value: unknown) => void;
}

/** Whatever else the platform's list understands goes to it as it is. */
export type PaginatedListProps<Row> = OwnProps<Row> &
  Omit<FlatListProps<Row>, keyof OwnProps<Row> | 'data' | 'keyExtractor' | 'onEndReached'>;

interface State {
  /** How often the list has asked its owner for a page. */
  readonly page: number;
  readonly isFetching: boolean;
  /** The address whose page the list has asked for and is waiting for. */
  readonly askedNext?: string | null;
  /** The address whose page was asked for and did not come. */
  readonly failedNext?: string | null;
}

/**
 * The app's endless list. It draws what its owner has loaded and asks for the next page when the reader
 * comes near the end: once for each address, and after a failure only when the reader comes there anew.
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
  #lastDrawn = -1;
  #vainApproaches = 0;
  #keys: readonly string[] = [];
  #keyedRows?: readonly Row[];

  static getDerivedStateFromProps(
    { paginate }: Pick<OwnProps<unknown>, 'paginate'>,
    state: State,
  ): Partial<State> | null {
    const isFetching = paginate?.isFetching ?? false;
    if (isFetching === state.isFetching) return null;
    if (isFetching) return { isFetching, failedNext: undefined };
    const hasFailed = state.askedNext === paginate?.next;
    return { isFetching, askedNext: undefined, failedNext: hasFailed ? state.askedNext : undefined };
  }

  override componentDidMount() {
    if (this.props.useForceHandleEndListener) {
      this.#hostListener = onHostEvent('loadNextPage', this.#handleEnd);
    }
    this.#askWhileEmpty();
    this.#followScrollIndex();
  }

  override componentDidUpdate(previous: Readonly<PaginatedListProps<Row>>, before: State) {
    const { scrollToTop, scrollToOffset = 0 } = this.props;
    if (before.isFetching && !this.state.isFetching) this.#hasScrolled = false;
    this.#askWhileEmpty();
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

  // The next page

  readonly #ask = () => {
    if (this.#isAsking) return;
    this.#isAsking = true;
    this.#hasScrolled = false;
    this.setState(
      ({ page }) => ({ page: page + 1, askedNext: this.props.paginate?.next }),
      () => {
        this.#isAsking = false;
        this.props.loadMore?.(this.state.page);
      },
    );
  };

  /** The page was not asked for yet, or in vain. */
  #isNew(next: string): boolean {
    return next !== this.state.askedNext && next !== this.state.failedNext;
  }

  readonly #handleEnd = () => {
    const { next, isFetching } = this.props.paginate ?? {};
    if (next && !isFetching && (this.#isNew(next) || this.#hasScrolled)) this.#ask();
  };

  #askWhileEmpty() {
    const { callNextOnEmpty, paginate } = this.props;
    if (!callNextOnEmpty || !paginate?.next || paginate.isFetching || this.#rows().length > 0) return;
    if (this.#isNew(paginate.next)) this.#ask();
  }

  // Scrolling

  readonly #handleScroll: FlatListProps<Row>['onScroll'] = (event) => {
    this.#hasScrolled = true;
    this.props.onScroll?.(event);
  };

  /** Goes to the row that the owner names, as soon as it is there. */
  #followScrollIndex() {
    const { scrollIndex } = this.props;
    if (scrollIndex === this.#scrolledIndex) return;
    const index = scrollIndex ? Math.trunc(readNumber(scrollIndex, -1)) : -1;
    if (index >= this.#rows().length) return;
    this.#scrolledIndex = scrollIndex;
    this.#vainApproaches = 0;
    clearTimeout(this.#scrolling);
    if (index >= 0) this.#goToRow(index);
  }

  /** Goes there repeatedly: the row comes to the top only as the rows below it are drawn, too. */
  #goToRow(index: number, times = 4) {
    if (times === 0 || index >= this.#rows().length) return;
    this.#isRowFar = false;
    this.#list.current?.scrollToIndex({ index, animated: true });
    if (!this.#isRowFar) this.#scrolling = setTimeout(() => this.#goToRow(index, times - 1), 150);
  }

  /** The row is too far away to have been drawn: goes towards it for as long as that draws more rows. */
  readonly #approachRow: FlatListProps<Row>['onScrollToIndexFailed'] = (far) => {
    const { index, averageItemLength, highestMeasuredFrameIndex } = far;
    this.#isRowFar = true;
    this.#vainApproaches = highestMeasuredFrameIndex > this.#lastDrawn ? 0 : this.#vainApproaches + 1;
    this.#lastDrawn = highestMeasuredFrameIndex;
    if (this.#vainApproaches > 20) return;
    this.#list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
    this.#scrolling = setTimeout(() => this.#goToRow(index), 100);
  };

  // Drawing

  readonly #keyOf = (_row: Row, index: number) => this.#keys[index] ?? String(index);

  readonly #renderRow = ({ item, index }: { readonly item: Row; readonly index: number }) => {
    const { renderItem, extraData } = this.props;
    if (!renderItem) return null;
    return (
      <ListRow
        id={this.#keyOf(item, index)}
        item={item}
        index={index}
        draw={renderItem}
        shown={this.#shownRows}
        extraData={extraData}
      />
    );
  };

  #renderEmptyView(): ReactNode {
    const { paginate, isInitialDataLoading, renderLoader, renderCustomEmptyView, emptyMsg } = this.props;
    if (isInitialDataLoading && renderLoader) return renderLoader();
    if (paginate?.isFetching) return this.props.refreshing ? null : <ScreenLoader />;
    if (paginate?.loaded && paginate.pageCount === 0) return <FailureView onRetry={this.#ask} />;
    const isMoreToCome = this.props.callNextOnEmpty && paginate?.next;
    if (!this.props.renderEmpty || isMoreToCome) return null;
    if (renderCustomEmptyView) return renderCustomEmptyView();
    return emptyMsg ? <EmptyMessage text={emptyMsg} /> : null;
  }

  #renderFooter(isEmpty: boolean): ReactNode {
    const { paginate, refreshing, isInitialDataLoading, renderLoader } = this.props;
    if (!paginate || (isInitialDataLoading && renderLoader)) return null;
    const { next, isFetching } = paginate;
    if (isFetching && !refreshing) return isEmpty ? null : <NextPageNote isFetching />;
    if (next) return <NextPageNote onRetry={next === this.state.failedNext ? this.#ask : undefined} />;
    return this.props.addDummyFooter ? <KvView style={{ height: this.props.dummyFooterHeight }} /> : null;
  }

  override render() {
    const { header, renderHeader, isInitialDataLoading, onRefresh, refreshing = false } = this.props;
    const { refreshColor = '#000', refreshTintColor } = this.props;
    const rows = this.#rows();
    if (rows !== this.#keyedRows) {
      this.#keys = rowKeys(rows, this.props.keyProperty ?? 'uid');
      this.#keyedRows = rows;
    }
    return (
      <SeparatorStyle value={this.props.seperatorStyle}>
        <FlatList
          initialNumToRender={5}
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
          // Rows that don't fill the screen must not be stretched to it: the list would never see its end.
          contentContainerStyle={[rows.length === 0 && STYLES.content, this.props.contentContainerStyle]}
          viewabilityConfig={VIEWABILITY}
          onEndReached={this.#handleEnd}
          onEndReachedThreshold={0.9}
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

const NO_ROWS: readonly never[] = [];

const VIEWABILITY = { itemVisiblePercentThreshold: 60, waitForInteraction: false };

const STYLES = {
  fill: { flex: 1 },
  content: { flexGrow: 1 },
} as const;
