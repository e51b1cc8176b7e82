/*
 * Renders rich text that has already been parsed into blocks. `Blocks` hands each block to
 * `BlockView`, which chooses a view by `kind`; quotes and list items contain blocks again and go
 * back through `Blocks`, so they can nest. A paragraph with pictures is laid out as rows of views
 * instead of one text: lines hold words, words hold parts, and a phrase among the parts holds
 * words again. `look` is passed down unchanged, and a list item's marker travels along to become
 * part of a spoken label.
 */
import { RIGHT_TO_LEFT } from '@kovani/platform/text/direction';
import { KvText, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import type { Alignment, Block, Line, List, Paragraph, PicturedParagraph, Word } from './blockTypes';
import { BULLET } from './listMarker';
import type { Look } from './look';
import { TableBlock } from './TableBlock';
import { TextPicture } from './TextPicture';
import { TextRuns } from './TextRuns';

interface Props {
  readonly blocks: readonly Block[];
  readonly look: Look;
  /** The marker of the list item, which screen readers say together with its first paragraph. */
  readonly marker?: string;
}

/**
 * Just the first block gets the marker, or screen readers would repeat it at each paragraph of the
 * item.
 */
export function Blocks({ blocks, look, marker }: Props) {
  return blocks.map((block, index) => (
    <BlockView key={block.key} block={block} look={look} marker={index === 0 ? marker : undefined} />
  ));
}

interface BlockProps {
  readonly block: Block;
  readonly look: Look;
  readonly marker?: string;
}

function BlockView({ block, look, marker }: BlockProps) {
  switch (block.kind) {
    case 'paragraph':
      return (
        <KvText
          accessibilityLabel={labelOf(block, marker)}
          style={[look.text, { textAlign: block.align }, block.isCode && codeStyle(look)]}
        >
          <TextRuns runs={block.runs} look={look} />
        </KvText>
      );
    case 'pictured':
      return <Pictured paragraph={block} look={look} marker={marker} />;
    case 'list':
      return <ListView list={block} look={look} />;
    case 'quote':
      return (
        <KvView style={[STYLES.quote, { borderColor: look.lineColor }]}>
          <Blocks blocks={block.blocks} look={look} />
        </KvView>
      );
    case 'table':
      return <TableBlock table={block} look={look} />;
    case 'rule':
      return <KvView style={[STYLES.rule, { backgroundColor: look.lineColor }]} />;
  }
}

/** Undefined if the text says it all. */
function labelOf(block: Paragraph | PicturedParagraph, marker: string | undefined): string | undefined {
  // Without a marker, `spoken` alone decides, and if that is undefined the text speaks for itself.
  if (!marker) return block.spoken;
  // A pictured paragraph has no `runs` of its own, so it adds only its `spoken`. For a paragraph,
  // the marker "2." and the text "Add" give "2. Add".
  const text = block.kind === 'paragraph' ? block.runs.map((run) => run.text).join('') : '';
  return `${marker} ${block.spoken ?? text}`;
}

interface PicturedProps extends Omit<BlockProps, 'block'> {
  readonly paragraph: PicturedParagraph;
}

/** Whether the paragraph has nothing but pictures that can be opened. They are buttons, which say what they show. */
const hasOnlyButtons = ({ lines }: PicturedParagraph, { openPicture, namesRow }: Look) =>
  openPicture !== undefined &&
  !namesRow &&
  lines.every(({ words }) =>
    words.every(({ parts }) => parts.every((part) => part.kind === 'picture' && part.latex === undefined)),
  );

/** To screen readers, its words are one text. Android then needs a view of its own for it. */
function Pictured({ paragraph, look, marker }: PicturedProps) {
  const { lines, align } = paragraph;
  const columnGap = wordSpace(look);
  // A label makes the paragraph one text to screen readers, so one that consists of picture
  // buttons goes without. With a marker it gets a label all the same, since the marker has to be
  // said.
  const label = !marker && hasOnlyButtons(paragraph, look) ? undefined : labelOf(paragraph, marker);
  return (
    <KvView accessibilityLabel={label} importantForAccessibility={label ? 'yes' : 'auto'}>
      {lines.map((line) => (
        <KvView
          key={line.key}
          style={[STYLES.line, line.isRightToLeft && STYLES.fromRight, justify(align, line), { columnGap }]}
        >
          {line.words.map((word) => (
            <WordView key={word.key} word={word} isRightToLeft={line.isRightToLeft} look={look} />
          ))}
        </KvView>
      ))}
    </KvView>
  );
}

interface WordProps {
  readonly word: Word;
  readonly isRightToLeft: boolean;
  readonly look: Look;
}

function WordView({ word: { parts }, isRightToLeft, look }: WordProps) {
  const views = parts.map((part) => (
    <PartView key={part.key} part={part} isRightToLeft={isRightToLeft} look={look} />
  ));
  // Parts of one word share a row that doesn't wrap, so a picture and the letters attached to it
  // stay on the same line. A single part needs no such row.
  if (views.length < 2) return views;
  return <KvView style={[STYLES.joined, isRightToLeft && STYLES.fromRight]}>{views}</KvView>;
}

interface PartProps extends Omit<WordProps, 'word'> {
  readonly part: Word['parts'][number];
}

function PartView({ part, isRightToLeft, look }: PartProps) {
  switch (part.kind) {
    case 'picture':
      return <TextPicture picture={part} look={look} />;
    // A phrase runs against the direction of its line, so both the row and the flag for its words
    // are flipped. A phrase inside it flips back.
    case 'phrase':
      return (
        <KvView style={[STYLES.line, !isRightToLeft && STYLES.fromRight, { columnGap: wordSpace(look) }]}>
          {part.words.map((word) => (
            <WordView key={word.key} word={word} isRightToLeft={!isRightToLeft} look={look} />
          ))}
        </KvView>
      );
    case 'letters':
      return (
        <KvText
          // Android would leave out its links, too.
          importantForAccessibility={part.runs.some(({ marks }) => marks.link) ? 'auto' : 'no'}
          style={[look.text, STYLES.word]}
        >
          <TextRuns runs={part.runs} look={look} />
        </KvText>
      );
  }
}

function ListView({ list, look }: { readonly list: List; readonly look: Look }) {
  // An empty list gives -Infinity here, which does no harm because there is then no item to use
  // the width.
  const longest = Math.max(...list.items.map(({ marker }) => marker.length));
  // All items share the width of the longest marker, so that their contents line up. At font size
  // 16, "10." has 3 characters and gets 16 * (0.6 + 1.8) = 38.4.
  const width = look.text.fontSize * (0.6 + 0.6 * longest);
  // Android skips a marker that the first paragraph already says in its label. Before any other
  // block, such as a table, a number stays readable by itself, because `BlockView` doesn't pass it
  // on there. A bullet is never said.
  return (
    <KvView>
      {list.items.map(({ key, marker, blocks }) => (
        <KvView key={key} style={[STYLES.item, isFromRight(blocks[0]) && STYLES.fromRight]}>
          <KvText
            importantForAccessibility={marker === BULLET || isText(blocks[0]) ? 'no' : 'auto'}
            style={[
              look.text,
              { width, color: look.markerColor },
              marker === BULLET && { fontSize: look.text.fontSize * 0.5 },
              isFromRight(blocks[0]) && STYLES.markerFromRight,
            ]}
          >
            {isFromRight(blocks[0]) ? RIGHT_TO_LEFT + marker : marker}
          </KvText>
          <KvView style={STYLES.content}>
            <Blocks blocks={blocks} look={look} marker={marker === BULLET ? undefined : marker} />
          </KvView>
        </KvView>
      ))}
    </KvView>
  );
}

/**
 * Applied after `look.text`, so this line height wins: 24 at font size 16.
 */
const codeStyle = ({ text, codeBackground }: Look) => ({
  lineHeight: text.fontSize * 1.5,
  padding: T.SPACING_TINY,
  borderRadius: T.BORDER_RADIUS,
  backgroundColor: codeBackground,
});

/**
 * Stands in for the space character between words that are separate views: 4 at font size 16.
 */
const wordSpace = ({ text }: Look) => text.fontSize * 0.25;

/** A line from the right also starts there. */
function justify(align: Alignment | undefined, { isRightToLeft }: Line) {
  if (align === 'center') return STYLES.centred;
  // In a reversed row the start is the right edge, so `right` needs `atEnd` only in a line from
  // the left. In one from the right, `true !== true` yields false, which a style array ignores.
  return (align === 'right') !== isRightToLeft && STYLES.atEnd;
}

/**
 * Accepts undefined because an item may have no blocks, and `blocks[0]` is then missing.
 */
const isText = (block: Block | undefined): block is Paragraph | PicturedParagraph =>
  block?.kind === 'paragraph' || block?.kind === 'pictured';

/**
 * An item that begins with anything but text keeps its marker on the left.
 */
const isFromRight = (block: Block | undefined) => isText(block) && block.isRightToLeft;

/**
 * Later entries of a style array win, so `fromRight` has to follow `line`, `item` or `joined`,
 * whose `row` would otherwise undo it.
 */
const STYLES = {
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  fromRight: { flexDirection: 'row-reverse' },
  centred: { justifyContent: 'center' },
  atEnd: { justifyContent: 'flex-end' },
  word: { flexShrink: 1 },
  joined: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%' },
  item: { flexDirection: 'row' },
  markerFromRight: { textAlign: 'right' },
  content: { flex: 1 },
  quote: { paddingLeft: T.SPACING_XSMALL, borderLeftWidth: T.BORDER_WIDTH_MID },
  rule: { height: T.BORDER_WIDTH, marginVertical: T.SPACING_TINY },
} as const;
