import type { ComponentType, ReactElement, Ref } from 'react';
import type { FlatList, FlatListProps } from 'react-native';

/** Props whose types differ between `FlatList` and the recycling library. */
type Narrowed = 'data' | 'renderItem' | 'ItemSeparatorComponent' | 'onEndReached';
type FlatListOnly = 'onStartReached' | 'onViewableItemsChanged' | 'viewabilityConfigCallbackPairs';

/** The props that `PaginatedList` gives the view that lays out its rows. */
export interface ListViewProps<Row> extends Omit<FlatListProps<Row>, Narrowed | FlatListOnly> {
  readonly ref?: Ref<Pick<FlatList, 'scrollToOffset' | 'scrollToIndex'>>;
  readonly data: readonly Row[];
  readonly renderItem: (row: { readonly item: Row; readonly index: number }) => ReactElement | null;
  readonly ItemSeparatorComponent?: ComponentType;
  readonly onEndReached?: () => void;
}
