import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';

const FAQS = [
  {
    que: 'What is EMI?',
    ans: 'With equated monthly instalments (EMI) you pay for your subscription month by month instead of all at once. You choose a tenure of 3 to 24 months.',
  },
  {
    que: 'How do I pay with EMI?',
    ans: 'Instalment plans are available on the credit cards of eleven banks. Choose your plan, then pick the credit card EMI option among the payment methods.',
  },
  {
    que: 'What is no cost EMI?',
    ans: 'You pay no processing fee and no interest. Your bank still charges interest, but we take the same amount off the price upfront.\n\nNo cost EMI is available on selected subscriptions and tenures only.',
  },
  { que: 'Which plans have no cost EMI?', ans: 'Only the 6, 12 and 24 month plans.' },
  {
    que: 'What is EMI with interest?',
    ans: 'Your bank charges interest on the instalments. Once you have chosen a card, you see the tenures, the interest and the monthly amount.',
  },
  {
    que: 'Do I earn reward points on EMI payments?',
    ans: 'That is up to your bank. Please ask them about your card.',
  },
] as const;

class EMIFAQScreen extends BaseScreen {
  protected override renderScreen() {
    return (
      <ScreenWrapper>
        <KvScrollView contentContainerStyle={styles.list}>
          {FAQS.map(({ que, ans }) => (
            <KvView key={que} style={styles.row}>
              <H3 text="•" />
              <KvView style={styles.texts}>
                <H3 text={que} />
                <Span color="primary" text={ans} style={styles.answer} />
              </KvView>
            </KvView>
          ))}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

const styles = {
  list: {
    paddingHorizontal: T.SPACING_SMALL,
    paddingTop: T.SPACING_MEDIUM,
    paddingBottom: T.SPACING_XLARGE,
    gap: T.SPACING_LARGE,
  },
  row: { flexDirection: 'row', gap: T.SPACING_TINY },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  answer: { lineHeight: T.fontSize12 + 6 },
} as const;

export default connectScreen('EMIFAQScreen', null, null, EMIFAQScreen);
