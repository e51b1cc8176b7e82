import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import type { ReactNode } from 'react';
import { textSize } from './quizStyles';

interface Props {
  readonly title?: string;
  readonly onClose: () => void;
  readonly children: ReactNode;
}

/** A sheet without a header, as high as its content. */
export const QuizSheet = ({ title, onClose, children }: Props) => (
  <CustomBottomSheet showBottomSheet hideBSHeader handleBSClose={onClose} innerWrapperStyle={NO_MINIMUM}>
    <KvView style={SHEET_BODY}>
      {title ? <H2 text={title} style={SHEET_TITLE} /> : null}
      {children}
    </KvView>
  </CustomBottomSheet>
);

const NO_MINIMUM = { minHeight: 0 };
export const SHEET_BODY = { gap: T.SPACING_MEDIUM, padding: T.SPACING_SMALL, paddingTop: T.SPACING_MEDIUM };
export const SHEET_TITLE = { ...textSize(T.fontSize18), textAlign: 'center' } as const;
