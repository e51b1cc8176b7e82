import { KvText, KvView } from '../primitives/KvPrimitives';
import type { SmallLettersProps } from './look';

/** A power or an index. A phone's text can't raise its letters, so they are a view that stands on the line. */
export function SmallLetters({ text, script, look, style }: SmallLettersProps) {
  const fontSize = look.text.fontSize * script.size;
  const lineHeight = fontSize * LINE;
  const translateY = lineHeight * DEPTH - look.text.fontSize * script.raise;
  return (
    <>
      {JOINER}
      <KvView style={{ transform: [{ translateY }] }}>
        <KvText style={[look.text, style, { fontSize, lineHeight }]}>{text}</KvText>
      </KvView>
      {JOINER}
    </>
  );
}

const LINE = 1.4;

/** How much of its line's height the font leaves below the letters. */
const DEPTH = 0.25;

/** Keeps a power on the line of its base. */
const JOINER = '\u2060';
