import { Fragment } from 'react';
import type { TextStyle } from 'react-native';
import { KvText, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import type { Marks, TextRun } from './blockTypes';
import type { Look } from './look';
import { openLink } from './openLink';
import { SmallLetters } from './SmallLetters';

interface Props {
  readonly runs: readonly TextRun[];
  readonly look: Look;
}

/** Texts that follow one another, to stand inside a `KvText` in the look's text style. */
export function TextRuns({ runs, look }: Props) {
  return runs.map((run) => <Fragment key={run.key}>{drawRun(run, look)}</Fragment>);
}

function drawRun({ text, marks }: TextRun, look: Look) {
  const style = styleOf(marks, look);
  const { link, script } = marks;
  if (script) return <SmallLetters text={text} script={script} look={look} style={style} />;
  if (!style) return text;
  return (
    <KvText
      style={style}
      accessibilityRole={link ? 'link' : undefined}
      onPress={link ? () => openLink(link) : undefined}
    >
      {text}
    </KvText>
  );
}

/** How large the letters of a heading are beside the text's. */
const TITLE_SIZE = T.H2_SIZE / T.P_SIZE;

function styleOf(marks: Marks, look: Look): TextStyle | undefined {
  const { bold, italic, underline, struck, code, link, title } = marks;
  if (!(bold || italic || underline || struck || code || link || title)) return undefined;
  const lines = [(underline || link) && 'underline', struck && 'line-through'].filter(Boolean).join(' ');
  return {
    ...(bold && { fontFamily: T.AVERTA_FONT_BOLD }),
    ...(code && { fontFamily: 'monospace' }),
    ...(italic && { fontStyle: 'italic' }),
    ...(lines && { textDecorationLine: lines as TextStyle['textDecorationLine'] }),
    ...(title && { fontSize: look.text.fontSize * TITLE_SIZE }),
    ...(link && { color: look.linkColor }),
  };
}
