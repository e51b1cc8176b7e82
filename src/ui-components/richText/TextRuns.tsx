import { Fragment } from 'react';
import type { TextStyle } from 'react-native';
import { KvText, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import type { Marks, TextRun } from './blockTypes';
import type { Look } from './look';
import { openLink } from './openLink';
import { SubSuperscript } from './SubSuperscript';

interface Props {
  readonly runs: readonly TextRun[];
  readonly look: Look;
}

/** Consecutive text runs; render them inside a `KvText` with the base text style. */
export function TextRuns({ runs, look }: Props) {
  return runs.map((run) => <Fragment key={run.key}>{renderRun(run, look)}</Fragment>);
}

function renderRun({ text, marks }: TextRun, look: Look) {
  const style = styleOf(marks, look);
  const { link, script } = marks;
  if (script) return <SubSuperscript text={text} script={script} look={look} style={style} />;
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

/** Heading font size relative to body text. */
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
