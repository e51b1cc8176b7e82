import { KvText } from '../primitives/KvPrimitives';
import type { SubSuperscriptProps } from './look';

/** Superscript or subscript. */
export function SubSuperscript({ text, script, look, style }: SubSuperscriptProps) {
  const { fontSize } = look.text;
  const raised = { fontSize: fontSize * script.size, lineHeight: 0, top: -fontSize * script.raise };
  return <KvText style={[style, raised]}>{text}</KvText>;
}
