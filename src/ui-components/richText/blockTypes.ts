/** The formatting of a text run. */
export interface Marks {
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
  readonly struck?: boolean;
  readonly code?: boolean;
  /** Uses the heading font size. */
  readonly title?: boolean;
  readonly script?: Script;
  /** The URL that a press opens. */
  readonly link?: string;
}

/** Superscript or subscript metrics, relative to the base font size. */
export interface Script {
  readonly size: number;
  /** Negative for subscript. */
  readonly raise: number;
  /** The script that contains it. */
  readonly around?: Script;
}

export interface TextRun {
  readonly kind: 'text';
  readonly key: number;
  /** A line break is a "\n". */
  readonly text: string;
  readonly marks: Marks;
}

export interface Size {
  readonly width?: number;
  readonly height?: number;
}

export interface Picture {
  readonly kind: 'picture';
  readonly key: number;
  readonly url: string;
  /** Stands in the place of an image that is unavailable. A formula has its code here. */
  readonly alt: string;
  /** The code of a formula. */
  readonly latex?: string;
  /** The size from the `style` attribute, if there is one. */
  readonly styled?: Size;
  /** The style comes from `data-style`, which wins over the attributes. */
  readonly isStyleFixed: boolean;
  /** The size from the `width` and `height` attributes. */
  readonly named: Size;
}

export type Inline = TextRun | Picture;

export type Alignment = 'center' | 'right';

export interface Paragraph {
  readonly kind: 'paragraph';
  readonly key: number;
  readonly align?: Alignment;
  readonly isRightToLeft: boolean;
  /** A code block, with its own background. */
  readonly isCode?: boolean;
  readonly runs: readonly TextRun[];
  /** What screen readers say, if the text alone doesn't. */
  readonly spoken?: string;
}

/** A paragraph with inline images, which a text view can't lay out; it is laid out word by word. */
export interface PicturedParagraph {
  readonly kind: 'pictured';
  readonly key: number;
  readonly align?: Alignment;
  readonly isRightToLeft: boolean;
  readonly lines: readonly Line[];
  readonly spoken?: string;
}

export interface Line {
  readonly key: number;
  readonly isRightToLeft: boolean;
  readonly words: readonly Word[];
}

/** What no line may break, such as a formula and the comma after it. */
export interface Word {
  readonly key: number;
  readonly parts: readonly (Letters | Picture | Phrase)[];
}

/** Words that run against the direction of their line, such as an equation in Urdu. */
export interface Phrase {
  readonly kind: 'phrase';
  readonly key: number;
  readonly words: readonly Word[];
}

export interface Letters {
  readonly kind: 'letters';
  readonly key: number;
  readonly runs: readonly TextRun[];
}

export interface List {
  readonly kind: 'list';
  readonly key: number;
  readonly items: readonly ListItem[];
}

interface ListItem {
  readonly key: number;
  readonly marker: string;
  readonly blocks: readonly Block[];
}

interface Quote {
  readonly kind: 'quote';
  readonly key: number;
  readonly blocks: readonly Block[];
}

export interface Table {
  readonly kind: 'table';
  readonly key: number;
  /** The table's HTML, sanitised to allowed tags and attributes. */
  readonly html: string;
  /** What its cells say, one after the other. */
  readonly spoken: string;
}

interface Rule {
  readonly kind: 'rule';
  readonly key: number;
}

/** A block-level element. */
export type Block = Paragraph | PicturedParagraph | List | Quote | Table | Rule;
