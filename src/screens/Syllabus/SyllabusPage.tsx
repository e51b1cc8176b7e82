import { GradientLayer } from '@kovani/app/ui-components/layout/GradientLayer';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ReactNode } from 'react';

/** The frame of the syllabus's pages, on a ground like the sky. */
export function SyllabusPage({ children }: { readonly children: ReactNode }) {
  const { colors } = useKvTheme();
  return (
    <ScreenWrapper>
      <GradientLayer colors={[colors.bg, colors.skyBlue]} showGapLine={false} />
      {children}
    </ScreenWrapper>
  );
}
