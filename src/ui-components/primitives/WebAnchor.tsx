import type { WebAnchorProps } from './webAnchorProps';

/** Wraps its children in a link on the web. On native it renders only the children. */
export function WebAnchor({ children }: WebAnchorProps) {
  return children;
}
