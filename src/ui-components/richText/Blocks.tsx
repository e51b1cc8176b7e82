import { KvText, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import type { Alignment, Block, Line, List, PicturedParagraph, Word } from './blockTypes';
import { BULLET } from './listMarker';
import type { Look } from './look';
import { TableBlock } from './TableBlock';
import { TextPicture } from './TextPicture';
import { TextRuns } from './TextRuns';

interface Props {
  readonly blocks: readonly Block[];
  readonly look: Look;
}

export function Blocks({ blocks, look }: Props) {
  return blocks.map((block) => <BlockView key={block.key} block={block} look={look} />);
}

function BlockView({ block, look }: { readonly block: Block; readonly look: Look }) {
  switch (block.kind) {
    case 'paragraph':
      return (
        <KvText style={[look.text, { textAlign: block.align }, block.isCode && codeStyle(look)]}>
          <TextRuns runs={block.runs} look={look} />
        </KvText>
      );
    case 'pictured':
      return <Pictured paragraph={block} look={look} />;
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

function Pictured({ paragraph, look }: { readonly paragraph: PicturedParagraph; readonly look: Look }) {
  const { lines, align } = paragraph;
  const columnGap = look.text.fontSize * WORD_SPACE;
  return (
    <KvView>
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

function WordView({ word, isRightToLeft, look }: WordProps) {
  if (word.equation) {
    return (
      <KvView style={[STYLES.line, { columnGap: look.text.fontSize * WORD_SPACE }]}>
        {word.equation.map((each) => (
          <WordView key={each.key} word={each} isRightToLeft={false} look={look} />
        ))}
      </KvView>
    );
  }
  const parts = word.parts.map((part) =>
    part.kind === 'picture' ? (
      <TextPicture key={part.key} picture={part} look={look} />
    ) : (
      <KvText key={part.key} style={[look.text, STYLES.word]}>
        <TextRuns runs={part.runs} look={look} />
      </KvText>
    ),
  );
  if (parts.length < 2) return parts;
  return <KvView style={[STYLES.joined, isRightToLeft && STYLES.fromRight]}>{parts}</KvView>;
}

function ListView({ list, look }: { readonly list: List; readonly look: Look }) {
  const longest = Math.max(...list.items.map(({ marker }) => marker.length));
  const width = look.text.fontSize * (0.6 + 0.6 * longest);
  return (
    <KvView>
      {list.items.map(({ key, marker, blocks }) => (
        <KvView key={key} style={[STYLES.item, isFromRight(blocks[0]) && STYLES.fromRight]}>
          <KvText
            style={[
              look.text,
              { width, color: look.markerColor },
              marker === BULLET && { fontSize: look.text.fontSize * 0.5 },
            ]}
          >
            {marker}
          </KvText>
          <KvView style={STYLES.content}>
            <Blocks blocks={blocks} look={look} />
          </KvView>
        </KvView>
      ))}
    </KvView>
  );
}

const codeStyle = ({ text, codeBackground }: Look) => ({
  lineHeight: text.fontSize * 1.5,
  padding: T.SPACING_TINY,
  borderRadius: T.BORDER_RADIUS,
  backgroundColor: codeBackground,
});

/** The space between words, as a fraction of the font size. */
const WORD_SPACE = 0.25;

/** A line from the right also starts there. */
function justify(align: Alignment | undefined, { isRightToLeft }: Line) {
  if (align === 'center') return STYLES.centred;
  return (align === 'right') !== isRightToLeft && STYLES.atEnd;
}

const isFromRight = (block: Block | undefined) =>
  (block?.kind === 'paragraph' || block?.kind === 'pictured') && block.isRightToLeft;

const STYLES = {
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  fromRight: { flexDirection: 'row-reverse' },
  centred: { justifyContent: 'center' },
  atEnd: { justifyContent: 'flex-end' },
  word: { flexShrink: 1 },
  joined: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%' },
  item: { flexDirection: 'row' },
  content: { flex: 1 },
  quote: { paddingLeft: T.SPACING_XSMALL, borderLeftWidth: T.BORDER_WIDTH_MID },
  rule: { height: T.BORDER_WIDTH, marginVertical: T.SPACING_TINY },
} as const;
