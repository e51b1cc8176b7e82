import { openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { readNumber, readRecord, readText } from '@kovani/platform/read';
import { EmiEligibilityForm } from './EmiEligibilityForm';

const readParams = paramsReader('PhoneUpdateScreen', {
  // A link can only pass the bare amount.
  totalAmount: (value) => readNumber(readRecord(value).amount ?? value),
  // A bank's id is a number to some openers, and the server gets it as it came.
  bankId: (value): string | number => (typeof value === 'number' ? value : readText(value)),
  bankName: readText,
});

class PhoneUpdateScreen extends BaseScreen {
  protected override onScreenMount() {
    const { navigation } = this.props;
    navigation.setParams({ gotoFaqScreen: () => openRoute(navigation, 'EMIFAQScreen', {}) });
  }

  protected override renderScreen() {
    const { totalAmount, bankId, bankName } = readParams(this.props.navigation);
    return (
      <ScreenWrapper>
        <EmiEligibilityForm
          amount={totalAmount}
          bankId={bankId}
          bankName={bankName}
          setStateAfterCheck={this._goBack}
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('PhoneUpdateScreen', null, null, PhoneUpdateScreen);
