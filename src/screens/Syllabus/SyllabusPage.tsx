import type { ReactNode } from 'react';
import { GradientLayer } from '../../ui-components/GradientLayer';
import { useKvTheme } from '../../ui-components/KvPrimitives';
import { ScreenWrapper } from '../../ui-components/ScreenWrapper';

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
