import type { ReactNode } from 'react';

export interface WebAnchorProps {
  readonly href?: string;
  /** Puts the children in a centred column. */
  readonly useStyle?: boolean;
  readonly children?: ReactNode;
}
