import { PaginatedList, type PaginatedListProps } from '@kovani/app/ui-components/lists/PaginatedList';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { Component, type ReactNode } from 'react';
import { FloatingPill } from './FloatingPill';

export interface SectionRow {
  readonly key: string;
  /** The index of the row's section. */
  readonly section: number;
}

export interface ContentsProps {
  /** The index of the visible section. */
  readonly currentIndex: number;
  readonly isShown: boolean;
  readonly onSelect: (section: number) => void;
  readonly onClose: () => void;
}

interface Props<Content, Row> extends PaginatedListProps<Row> {
  readonly content: Content;
  /** Called once per `content` value. */
  readonly toRows: (content: Content) => readonly Row[];
  /** The button that opens the table of contents; omit it to have none. */
  readonly pill?: { readonly icon: KvGlyph; readonly label: string };
  readonly renderContents: (contents: ContentsProps) => ReactNode;
}

interface State {
  readonly isShown: boolean;
  readonly currentIndex: number;
  /** The row to scroll to, as a text: the list ignores the number 0. */
  readonly scrollIndex?: string;
}

interface InView {
  readonly viewableItems: readonly { readonly item: SectionRow }[];
}

/** A long sectioned list with a table of contents. Scrolling renders only new rows. */
export class ListWithContents<Content, Row extends SectionRow> extends Component<Props<Content, Row>, State> {
  override state: State = { isShown: false, currentIndex: 0 };

  #content?: Content;
  #rows: readonly Row[] = [];
  #inView = 0;
  #chosen?: number;

  readonly #follow = ({ viewableItems }: InView) => {
    const rows = viewableItems.map(({ item }) => item);
    const isAtEnd = rows.at(-1)?.key === this.#rows.at(-1)?.key;
    // Near the end of the list, the selected section may be too short to reach the top.
    const chosen = isAtEnd ? rows.find(({ section }) => section === this.#chosen) : undefined;
    this.#inView = (chosen ?? rows[0])?.section ?? this.#inView;
  };

  readonly #open = () => this.setState({ isShown: true, currentIndex: this.#inView, scrollIndex: undefined });

  readonly #close = () => this.setState({ isShown: false });

  readonly #select = (section: number) => {
    this.#chosen = section;
    this.#inView = section;
    const rowIndex = this.#rows.findIndex((row) => row.section === section);
    this.setState({ isShown: false, scrollIndex: String(rowIndex) });
  };

  override render() {
    const { content, toRows, pill, renderContents, ...list } = this.props;
    const { isShown, currentIndex, scrollIndex } = this.state;
    if (content !== this.#content) {
      this.#content = content;
      this.#rows = toRows(content);
    }
    return (
      <>
        <PaginatedList
          {...list}
          rows={this.#rows}
          keyProperty="key"
          scrollIndex={scrollIndex}
          onViewableItemsChanged={this.#follow}
        />
        {pill && !isShown && <FloatingPill {...pill} onPress={this.#open} />}
        {pill && renderContents({ currentIndex, isShown, onSelect: this.#select, onClose: this.#close })}
      </>
    );
  }
}
