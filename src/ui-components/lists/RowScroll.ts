import { readNumber } from '@kovani/platform/read';
import type { RefObject } from 'react';
import type { FlatList, FlatListProps } from 'react-native';

type ListView = Pick<FlatList, 'scrollToIndex' | 'scrollToOffset'>;

/** Scrolls a list to a row, even if the row isn't rendered yet. */
export class RowScroll {
  readonly #list: RefObject<ListView | null>;
  #rowCount = 0;
  /** The last value that `follow` got, and the last that it is done with. */
  #wanted?: number | string;
  #target?: number | string;
  #timer?: ReturnType<typeof setTimeout>;
  #lastMeasuredIndex = -1;
  #failedAttempts = 0;

  constructor(list: RefObject<ListView | null>) {
    this.#list = list;
  }

  /** Scrolls to the row with this index as soon as the row exists, once per value. The number 0 is no index. */
  follow(target: number | string | undefined, rowCount: number) {
    this.#rowCount = rowCount;
    this.#wanted = target;
    if (target === this.#target) return;
    const index = target ? Math.trunc(readNumber(target, -1)) : -1;
    if (index >= rowCount) return;
    this.#target = target;
    this.#failedAttempts = 0;
    this.dispose();
    if (index >= 0) this.#scrollTo(index);
  }

  /** Scrolls repeatedly: the row can only reach the top once the rows below it are rendered. */
  #scrollTo(index: number, times = 4) {
    if (times === 0 || index >= this.#rowCount) return;
    this.#after(150, () => this.#scrollTo(index, times - 1));
    this.#list.current?.scrollToIndex({ index, animated: true });
  }

  /** For `onScrollToIndexFailed`: scrolls towards a row that isn't rendered yet, while that renders more rows. */
  readonly approach: NonNullable<FlatListProps<unknown>['onScrollToIndexFailed']> = (row) => {
    const hasProgressed = row.highestMeasuredFrameIndex > this.#lastMeasuredIndex;
    this.#failedAttempts = hasProgressed ? 0 : this.#failedAttempts + 1;
    this.#lastMeasuredIndex = row.highestMeasuredFrameIndex;
    this.dispose();
    if (this.#failedAttempts > 20) return;
    this.#after(100, () => this.#scrollTo(row.index));
    this.#list.current?.scrollToOffset({ offset: row.index * row.averageItemLength, animated: false });
  };

  #after(milliseconds: number, run: () => void) {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(run, milliseconds);
  }

  /** For `onScrollBeginDrag`: the user has taken over, also from a row that doesn't exist yet. */
  readonly stop = () => {
    this.#target = this.#wanted;
    this.dispose();
  };

  dispose() {
    clearTimeout(this.#timer);
  }
}
