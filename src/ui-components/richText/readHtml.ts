import { hasRightToLeft } from '@kovani/platform/text/direction';
import { Parser } from 'htmlparser2';
import type { Alignment, Block, Inline, Marks } from './blockTypes';
import { cutIntoLines } from './cutIntoLines';
import { isolateDirections, markDirections, runsFromRight } from './directions';
import { listMarker } from './listMarker';
import { marksInside } from './marks';
import { readTag, type Tag } from './markup';
import { readPicture } from './pictures';
import { speakLine, textOf } from './speakLine';
import { ADDED, SpokenTable } from './speakTable';
import { closeTableTag, encodeText, openTableTag, tablePicture } from './tableTags';
import { trimLine } from './trimLine';

const tags = (names: string) => new Set(names.split(' '));

/** Tags whose content is never displayed. */
const HIDDEN_TAGS = tags(
  'audio button canvas embed head iframe noframes noscript object script select style svg template textarea title video',
);

const ON_OWN_LINES = tags(
  'address article aside blockquote center dd div dl dt figcaption figure footer form h1 h2 h3 h4 h5 h6 header hr li main nav ol p pre section table ul',
);

/** Lists and quotes nested deeper than this merge into their parent. */
const MAX_INDENTS = 6;

/** No real content nests this deep. HTML that does is parsed without its tags. */
const MAX_OPEN_TAGS = 200;

const ALIGNMENTS = new Map<string | undefined, Alignment>([
  ['center', 'center'],
  ['right', 'right'],
  ['end', 'right'],
]);

interface OpenList {
  readonly tag: Tag;
  readonly items: { readonly key: number; readonly marker: string; readonly blocks: Block[] }[];
}

interface OpenTable {
  /** The texts and pictures of its cells have their place in it as their key. */
  readonly html: string[];
  readonly spoken: SpokenTable;
}

/** Where the next text goes and how it is formatted. */
interface Place {
  readonly blocks: Block[];
  readonly marks: Marks;
  readonly indents: number;
  readonly align?: Alignment;
  readonly list?: OpenList;
  /** The enclosing table. */
  readonly table?: OpenTable;
  readonly isSilent?: boolean;
  readonly keepsSpaces?: boolean;
}

/** Parses HTML into blocks, tolerating unknown, unclosed and wrongly nested tags. */
export function readHtml(html: string): readonly Block[] {
  const reader = new Reader();
  const parser = new Parser({
    onopentag(name, attributes) {
      reader.openTag(readTag(name, attributes));
      if (reader.openTags > MAX_OPEN_TAGS) parser.pause();
    },
    onclosetag: (name) => reader.closeTag(name),
    ontext: (text) => reader.addText(text),
  });
  parser.write(html);
  if (reader.openTags > MAX_OPEN_TAGS) return readHtml(html.replaceAll(/<[^<>]*>?/g, ' '));
  parser.end();
  return reader.finish();
}

let lastKey = 0;

/** Keys are unique across documents, so that an image's state is never reused for another image. */
function nextKey(): number {
  lastKey += 1;
  return lastKey;
}

function writeTable({ html, spoken }: OpenTable): string {
  const written = [...html];
  for (const line of spoken.lines.filter((each) => hasRightToLeft(textOf(each)))) {
    for (const { key } of line) if (key !== ADDED) written[key] = '';
    for (const { inline, before, after } of markDirections(line)) {
      if (inline.key === ADDED) continue;
      const shown = inline.kind === 'text' ? encodeText(inline.text) : html[inline.key];
      written[inline.key] += before + shown + after;
    }
  }
  return written.join('');
}

class Reader {
  private readonly blocks: Block[] = [];
  private place: Place = { blocks: this.blocks, marks: {}, indents: 0 };
  private readonly placesAround: Place[] = [];
  private line: Inline[] = [];
  /** What the current line ends with; a new line starts as 'break'. */
  private lineEnd: 'text' | 'space' | 'break' = 'break';

  get openTags() {
    return this.placesAround.length;
  }

  finish(): readonly Block[] {
    this.endLine();
    return this.blocks;
  }

  openTag(tag: Tag) {
    const { isSilent, table } = this.place;
    this.placesAround.push(this.place);
    if (isSilent) return;
    if (HIDDEN_TAGS.has(tag.name) || tag.style.display === 'none')
      this.place = { ...this.place, isSilent: true };
    else if (tag.name === 'img') this.addPicture(tag);
    else if (table) this.enterInTable(tag, table);
    else if (tag.name === 'br') this.addBreak();
    else this.place = this.enter(tag);
  }

  closeTag(name: string) {
    const { isSilent, table } = this.place;
    const around = this.placesAround.pop() ?? this.place;
    if (!isSilent && table) {
      table.html.push(closeTableTag(name));
      table.spoken.closeTag(name);
      if (!around.table) {
        const spoken = table.spoken.speak();
        around.blocks.push({ kind: 'table', key: nextKey(), html: writeTable(table), spoken });
      }
    } else if (!isSilent && ON_OWN_LINES.has(name)) this.endLine();
    this.place = around;
  }

  addText(text: string) {
    const { isSilent, table, keepsSpaces, marks } = this.place;
    if (isSilent) return;
    const shown = text.replaceAll('↵', '');
    if (table) {
      const line = shown.replaceAll(/[ \t\r\n\f]+/g, ' ');
      table.spoken.add({ kind: 'text', key: table.html.length, text: line, marks });
      table.html.push(encodeText(shown));
    } else if (keepsSpaces) this.addRun(shown);
    else {
      const line = shown.replaceAll(/[ \t\r\n\f]+/g, ' ');
      this.addRun(this.lineEnd !== 'text' && line.startsWith(' ') ? line.slice(1) : line);
    }
  }

  private addRun(text: string) {
    if (!text) return;
    const { marks } = this.place;
    const last = this.line.at(-1);
    if (last?.kind === 'text' && last.marks === marks) {
      this.line[this.line.length - 1] = { ...last, text: last.text + text };
    } else this.line.push({ kind: 'text', key: nextKey(), text, marks });
    this.lineEnd = text.endsWith(' ') ? 'space' : 'text';
  }

  private addPicture(tag: Tag) {
    const picture = readPicture(tag);
    const { table } = this.place;
    const inline = picture && { ...picture, key: nextKey() };
    if (!inline) this.addText(tag.attributes.alt || tag.attributes['data-latex'] || '');
    else if (table) {
      table.spoken.add({ ...inline, key: table.html.length });
      table.html.push(tablePicture(inline));
    } else {
      this.line.push(inline);
      this.lineEnd = 'text';
    }
  }

  /** Two consecutive breaks start a new paragraph. */
  private addBreak() {
    if (this.lineEnd === 'break') return this.endLine();
    this.addRun('\n');
    this.lineEnd = 'break';
  }

  private endLine() {
    const line = trimLine(this.line);
    const { blocks, keepsSpaces } = this.place;
    const text = textOf(line);
    const isRtl = runsFromRight(text);
    const runs = line.filter((inline) => inline.kind === 'text');
    const paragraph = {
      key: nextKey(),
      isRightToLeft: isRtl,
      align: this.place.align ?? (isRtl ? 'right' : undefined),
      spoken: speakLine(line),
    } as const;
    if (runs.length < line.length)
      blocks.push({ ...paragraph, kind: 'pictured', lines: cutIntoLines(line, isRtl) });
    else if (hasRightToLeft(text)) {
      const isolated = isolateDirections(runs);
      // Screen readers get the text without the invisible signs.
      const spoken = paragraph.spoken ?? (textOf(isolated) === text ? undefined : text);
      blocks.push({ ...paragraph, kind: 'paragraph', isCode: keepsSpaces, runs: isolated, spoken });
    } else if (runs.length > 0) blocks.push({ ...paragraph, kind: 'paragraph', isCode: keepsSpaces, runs });
    this.line = [];
    this.lineEnd = 'break';
  }

  private enterInTable(tag: Tag, { html, spoken }: OpenTable) {
    html.push(openTableTag(tag));
    spoken.openTag(tag);
    this.place = { ...this.place, marks: marksInside(tag, this.place.marks) };
  }

  /** Returns the parser context inside a tag. */
  private enter(tag: Tag): Place {
    const { name, style, attributes } = tag;
    const { place } = this;
    const marks = marksInside(tag, place.marks);
    if (!ON_OWN_LINES.has(name)) return marks === place.marks ? place : { ...place, marks };
    this.endLine();
    const align = name === 'center' ? name : ALIGNMENTS.get(style['text-align'] ?? attributes.align);
    const inside: Place = {
      ...place,
      marks,
      align: align ?? place.align,
      keepsSpaces: place.keepsSpaces || name === 'pre',
    };
    switch (name) {
      case 'table':
        return { ...inside, table: { html: [openTableTag(tag)], spoken: new SpokenTable() } };
      case 'hr':
        place.blocks.push({ kind: 'rule', key: nextKey() });
        return inside;
      case 'li':
        return place.list ? { ...inside, blocks: this.addItem(place.list) } : inside;
      case 'ul':
      case 'ol':
      case 'blockquote':
        return place.indents < MAX_INDENTS ? this.indent(tag, inside) : inside;
      default:
        return inside;
    }
  }

  private addItem({ tag, items }: OpenList): Block[] {
    const blocks: Block[] = [];
    items.push({ key: nextKey(), marker: listMarker(tag, items.length), blocks });
    return blocks;
  }

  private indent(tag: Tag, inside: Place): Place {
    const indents = inside.indents + 1;
    if (tag.name === 'blockquote') {
      const blocks: Block[] = [];
      inside.blocks.push({ kind: 'quote', key: nextKey(), blocks });
      return { ...inside, indents, blocks, list: undefined };
    }
    const list: OpenList = { tag, items: [] };
    // Some editors emit a nested list as a sibling of its parent item.
    const blocks = inside.list?.items.at(-1)?.blocks ?? inside.blocks;
    blocks.push({ kind: 'list', key: nextKey(), items: list.items });
    return { ...inside, indents, list };
  }
}
