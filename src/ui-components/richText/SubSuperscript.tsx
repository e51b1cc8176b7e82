import { KvText, KvView } from '../primitives/KvPrimitives';
import type { SubSuperscriptProps } from './look';

/**
 * Superscript or subscript. Native text can't shift its baseline, so this is an inline view. Its paragraph has a label that
 * says it in its place.
 */
export function SubSuperscript({ text, script, look, style }: SubSuperscriptProps) {
  const fontSize = look.text.fontSize * script.size;
  const lineHeight = fontSize * LINE;
  const translateY = lineHeight * DESCENT - look.text.fontSize * script.raise;
  return (
    <>
      {JOINER}
      <KvView importantForAccessibility="no-hide-descendants" style={{ transform: [{ translateY }] }}>
        <KvText style={[look.text, style, { fontSize, lineHeight }]}>{text}</KvText>
      </KvView>
      {JOINER}
    </>
  );
}

const LINE = 1.4;

/** The fraction of the line height below the baseline. */
const DESCENT = 0.25;

/** Prevents a line break between a superscript and its base. */
const JOINER = '\u2060';
