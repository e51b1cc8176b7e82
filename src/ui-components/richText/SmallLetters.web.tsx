import { KvText } from '../primitives/KvPrimitives';
import type { SmallLettersProps } from './look';

/** A power or an index. */
export function SmallLetters({ text, script, look, style }: SmallLettersProps) {
  const { fontSize } = look.text;
  const raised = { fontSize: fontSize * script.size, lineHeight: 0, top: -fontSize * script.raise };
  return <KvText style={[style, raised]}>{text}</KvText>;
}
