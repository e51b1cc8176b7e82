import type { CSSProperties, MouseEvent } from 'react';
import type { WebAnchorProps } from './webAnchorProps';

/** A link to copy or to open in a tab of its own; a plain click stays with what the link stands in. */
export function WebAnchor({ href, useStyle, children }: WebAnchorProps) {
  if (!href) return children;
  return (
    <a href={href} tabIndex={-1} onClick={preventDefault} style={useStyle ? COLUMN : INLINE}>
      {children}
    </a>
  );
}

const preventDefault = (event: MouseEvent) => event.preventDefault();

const PLAIN: CSSProperties = { color: 'inherit', textDecoration: 'none' };
const INLINE: CSSProperties = { ...PLAIN, display: 'contents' };
const COLUMN: CSSProperties = { ...PLAIN, display: 'flex', flexDirection: 'column', alignItems: 'center' };
