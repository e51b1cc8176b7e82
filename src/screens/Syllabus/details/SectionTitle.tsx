/*
 * Draws a section heading with an optional detail, such as "2/5", at the end of the same line.
 */
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { memo } from 'react';

interface Props {
  readonly text: string;
  /** Shown at the end of the line. */
  readonly detail?: string;
}

export const SectionTitle = memo(({ text, detail }: Props) => (
  <KvView style={ROW}>
    <H2 text={text} style={TEXT} />
    {detail !== undefined && <P text={detail} />}
  </KvView>
));

const ROW = {
  flexDirection: 'row',
  alignItems: 'center',
  paddingHorizontal: T.SPACING_SMALL,
  paddingTop: T.SPACING_MEDIUM,
  paddingBottom: T.SPACING_TINY,
} as const;
/**
 * Takes up the free width, which pushes the detail to the far end.
 */
const TEXT = { flex: 1 };
