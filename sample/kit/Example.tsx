import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import type { ReactNode } from 'react';

interface Props {
  readonly title: string;
  /** Puts the children beside each other, as many as fit in a line. */
  readonly row?: boolean;
  /** Uses the whole width, as the component does on a screen. */
  readonly wide?: boolean;
  readonly children: ReactNode;
}

/** A component in one of its states, under a caption that says which. */
export function Example({ title, row, wide, children }: Props) {
  return (
    <KvView style={{ paddingVertical: 12, paddingHorizontal: wide ? 0 : 16, gap: 8 }}>
      <Span text={title} style={wide && { paddingHorizontal: 16 }} />
      <KvView style={row ? ROW : COLUMN}>{children}</KvView>
    </KvView>
  );
}

const ROW = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 } as const;
const COLUMN = { gap: 12 } as const;
