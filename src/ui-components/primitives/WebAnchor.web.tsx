import type { CSSProperties, MouseEvent } from 'react';
import type { WebAnchorProps } from './webAnchorProps';

/** A link that can be copied or opened in a new tab; a plain click goes to the parent's handler. */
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
