/** How a stretch of text is set. */
export interface Marks {
  readonly bold?: boolean;
  readonly italic?: boolean;
  readonly underline?: boolean;
  readonly struck?: boolean;
  readonly code?: boolean;
  /** A heading, in larger letters. */
  readonly title?: boolean;
  readonly script?: Script;
  /** The web page that a press opens. */
  readonly link?: string;
}

/** Small letters above or below the line, measured by the letters on it. */
export interface Script {
  readonly size: number;
  /** Negative below the line. */
  readonly raise: number;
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
  readonly address: string;
  /** What stands in for it while it can't be shown. */
  readonly alt: string;
  readonly isFormula: boolean;
  /** The size that its style asks for; nothing without a style. */
  readonly styled?: Size;
  /** The size that its attributes name. */
  readonly named: Size;
}

export type Inline = TextRun | Picture;

export type Alignment = 'center' | 'right';

export interface Paragraph {
  readonly kind: 'paragraph';
  readonly key: number;
  readonly align?: Alignment;
  /** Lines of a program, on a ground of their own. */
  readonly isProgram?: boolean;
  readonly runs: readonly TextRun[];
}

/** A paragraph with pictures on its lines, which no text view can set: it is laid out word by word. */
export interface PicturedParagraph {
  readonly kind: 'pictured';
  readonly key: number;
  readonly align?: Alignment;
  readonly lines: readonly Line[];
}

export interface Line {
  readonly key: number;
  readonly words: readonly Word[];
}

/** What stays together on a line: a formula, say, with the comma behind it. */
export interface Word {
  readonly key: number;
  readonly parts: readonly (Letters | Picture)[];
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

export interface ListItem {
  readonly key: number;
  readonly marker: string;
  readonly blocks: readonly Block[];
}

export interface Quote {
  readonly kind: 'quote';
  readonly key: number;
  readonly blocks: readonly Block[];
}

export interface Table {
  readonly kind: 'table';
  readonly key: number;
  /** The table's own markup, with nothing in it but known tags and attributes. */
  readonly html: string;
}

export interface Rule {
  readonly kind: 'rule';
  readonly key: number;
}

/** What stands below one another in a content. */
export type Block = Paragraph | PicturedParagraph | List | Quote | Table | Rule;
