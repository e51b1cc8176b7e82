import { GradientLayer } from '@kovani/app/ui-components/layout/GradientLayer';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ReactNode } from 'react';

/** The syllabus pages' container, with a sky-coloured background. */
export function SyllabusPage({ children }: { readonly children: ReactNode }) {
  const { colors } = useKvTheme();
  return (
    <ScreenWrapper>
      <GradientLayer colors={[colors.bg, colors.skyBlue]} showGapLine={false} />
      {children}
    </ScreenWrapper>
  );
}
