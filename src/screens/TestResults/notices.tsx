import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { Picture, type PictureName } from '@kovani/app/ui-components/pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import type { ReactNode } from 'react';

interface Props {
  readonly picture: PictureName;
  readonly title: string;
  readonly text: string;
}

export const Notice = ({ picture, title, text }: Props) => (
  <KvView style={NOTICE}>
    <Picture name={picture} size={120} />
    <H2 text={title} style={CENTRED} />
    <P text={text} style={CENTRED} />
  </KvView>
);

/** `children` stand above the notice. */
export const ResultsPending = ({ children }: { readonly children?: ReactNode }) => (
  <ScreenWrapper>
    {children}
    <Notice
      picture="test"
      title="Results will be available soon"
      text="Your answers have been submitted! Your performance report will be available as soon as the allotted time for test is complete."
    />
  </ScreenWrapper>
);

export const NoAttempts = () => (
  <ScreenWrapper>
    <Notice
      picture="test"
      title="No attempts yet"
      text="Your results will show here once you finish this test."
    />
  </ScreenWrapper>
);

const NOTICE = {
  flex: 1,
  alignItems: 'center',
  justifyContent: 'center',
  gap: T.SPACING_TINY,
  padding: T.SPACING_LARGE,
} as const;
const CENTRED = { textAlign: 'center' } as const;
