import { openInHost } from '@kovani/app/navigation/operations/opens';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  readonly html: string;
  /** URL of the question paper. */
  readonly questionPaper?: string;
  readonly onClose: () => void;
}

export const openQuestionPaper = (url: string) =>
  openInHost('openPDFViewActivityWithoutEvent', url, 'Download Question Paper');

export function InstructionsSheet({ html, questionPaper, onClose }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const footer = questionPaper ? (
    <ButtonRow style={styles.button}>
      <Button
        size="fullWidth"
        type="hollow"
        label="Download question paper"
        testId="sub_test_info_bs_download_question_paper_button"
        onPress={() => openQuestionPaper(questionPaper)}
      />
    </ButtonRow>
  ) : null;
  return (
    <CustomBottomSheet showBottomSheet hideBSHeader handleBSClose={onClose} footer={footer}>
      <KvView style={styles.content}>
        <KvView style={styles.banner}>
          <Icon kvIcon name="info" size="mid_save" color="verified" />
          <H3 text="INSTRUCTIONS" style={styles.title} />
        </KvView>
        <HtmlContent html={html} customFontColor={theme.colors.heading} />
      </KvView>
    </CustomBottomSheet>
  );
}

const sheets = themedSheets((colors) => ({
  content: { minHeight: scaledSize(250), padding: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.lightBlue,
  },
  title: { color: colors.blue },
  button: { margin: T.SPACING_SMALL },
}));
