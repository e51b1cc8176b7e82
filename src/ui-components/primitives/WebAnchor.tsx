import type { WebAnchorProps } from './webAnchorProps';

/** Makes its children a link where the app is a web page. A phone draws them alone. */
export function WebAnchor({ children }: WebAnchorProps) {
  return children;
}
