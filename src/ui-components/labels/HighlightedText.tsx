import type { StyleProp, TextStyle } from 'react-native';
import { KvText, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

interface Props {
  readonly textToHighlight?: string | null;
  readonly searchWords: readonly string[];
  readonly highlightStyle?: StyleProp<TextStyle>;
  /** Applied to the text and the words before matching. It must preserve the text's length. */
  readonly sanitize?: (text: string) => string;
  readonly style?: StyleProp<TextStyle>;
  readonly numberOfLines?: number;
  readonly ellipsizeMode?: 'head' | 'middle' | 'tail';
}

const identity = (text: string) => text;

interface Chunk {
  readonly start: number;
  readonly text: string;
  readonly isMatch: boolean;
}

/** Splits the whole text into chunks. Words match literally and case-insensitively. */
function findChunks(text: string, words: readonly string[], sanitize = identity): readonly Chunk[] {
  const patterns = words
    .map((word) => sanitize(word).trim())
    .filter(Boolean)
    .sort((one, other) => other.length - one.length)
    .map((word) => word.replaceAll(/[\\^$.*+?()[\]{}|]/g, '\\$&'));
  if (patterns.length === 0) return [{ start: 0, text, isMatch: false }];
  let end = 0;
  return sanitize(text)
    .split(new RegExp(`(${patterns.join('|')})`, 'i'))
    .map(({ length }, index) => {
      const start = end;
      end += length;
      return { start, text: text.slice(start, end), isMatch: index % 2 === 1 };
    });
}

/** Text with the search words highlighted. */
export function HighlightedText(props: Props) {
  const { textToHighlight, searchWords, highlightStyle, sanitize, style, numberOfLines, ellipsizeMode } =
    props;
  const chunks = findChunks(textToHighlight ?? '', searchWords, sanitize);
  return (
    <KvText style={[FONT, style]} numberOfLines={numberOfLines} ellipsizeMode={ellipsizeMode}>
      {chunks.map(({ start, text, isMatch }) =>
        isMatch ? (
          <KvText key={start} style={highlightStyle}>
            {text}
          </KvText>
        ) : (
          text
        ),
      )}
    </KvText>
  );
}

const FONT = { fontFamily: T.AVERTA_FONT_NORMAL };
