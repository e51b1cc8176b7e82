/*
 * Lays out a titled section with a thick top border: a padded heading with an optional secondary
 * line, then the children.
 */
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import type { ReactNode } from 'react';

interface Props {
  readonly title: string;
  /**
   * Undefined or empty text leaves out the line under the title.
   */
  readonly text?: string;
  readonly testId?: string;
  readonly children?: ReactNode;
}

/** A block of a result page, below a divider bar. */
export function ReportBlock({ title, text, testId, children }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.block}>
      <KvView style={styles.heading}>
        <H2 text={title} testId={testId} />
        {text ? <P color="secondary" text={text} /> : null}
      </KvView>
      {children}
    </KvView>
  );
}

/**
 * Only the heading is padded, so the children span the full width and bring their own insets.
 */
const sheets = themedSheets((colors) => ({
  block: { borderTopWidth: T.SPACING_TINY, borderColor: colors.bgV3 },
  heading: { padding: T.SPACING_SMALL, gap: T.SPACING_MINIMUM },
}));
