/*
 * Draws the given questions and answers in a scrolling list, above a contact line that stays in
 * place and opens the support chat. The caller supplies the texts, and the colours come from the
 * current theme.
 */
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { DashedLine } from '@kovani/app/ui-components/layout/DashedLine';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props extends ScreenProps {
  /**
   * The question also serves as the React key, so no two entries may share the same one.
   */
  readonly faqs: readonly { readonly question: string; readonly answer: string }[];
  /** The text before "Contact us". */
  readonly prompt: string;
}

/** Questions with their answers, and the way to the support chat. */
export function FaqList({ faqs, prompt, navigation }: Props) {
  const theme = useKvTheme();
  // The sheets constant is declared further down, which works because it is read when the
  // component renders, after the module has finished loading.
  const styles = sheets(theme);
  return (
    <ScreenWrapper style={styles.page}>
      <KvScrollView contentContainerStyle={styles.list}>
        {faqs.map(({ question, answer }) => (
          <KvView key={question} style={styles.item}>
            <KvView style={styles.bullet} />
            <KvView style={styles.texts}>
              <H3 text={question} />
              <Span text={answer} style={styles.answer} />
            </KvView>
          </KvView>
        ))}
      </KvScrollView>
      <KvTouchable onPress={() => navigationHelper.gotoFreshDeskAIChatbot(navigation)} style={styles.contact}>
        <Span text={prompt} />
        <KvView>
          <Span bold color="primary" text="Contact us" />
          <DashedLine dashLength={2} dashGap={1} dashColor={theme.colors.heading} style={styles.underline} />
        </KvView>
      </KvTouchable>
    </ScreenWrapper>
  );
}

const BULLET = scaledSize(6);

/**
 * The bullet's top margin centres it on the first line of the question: with a line height of 20
 * and a bullet of 6 it is (20 - 6) / 2 = 7. Wrapping in contact lets the link drop below a long
 * prompt.
 */
const sheets = themedSheets((colors) => ({
  page: { backgroundColor: colors.bg },
  list: { gap: T.SPACING_MEDIUM, padding: T.SPACING_SMALL },
  item: { flexDirection: 'row', gap: T.SPACING_XSMALL },
  bullet: {
    width: BULLET,
    height: BULLET,
    marginTop: (T.H3_LINE_HEIGHT - BULLET) / 2,
    borderRadius: BULLET,
    backgroundColor: colors.heading,
  },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  answer: { lineHeight: 1.5 * T.fontSize12 },
  underline: { width: scaledSize(60) },
  contact: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', padding: T.SPACING_SMALL },
}));
