import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Notice } from '@kovani/app/ui-components/status/Notice';
import type { Reminder } from './openPayment';

interface Props {
  readonly reminder: Reminder;
  readonly onOpenPayment: () => void;
  readonly onViewPlans: () => void;
  readonly onBack: () => void;
}

/** Comes before plans that don't take an earlier payment into account. */
export const PaymentReminder = ({ reminder, onOpenPayment, onViewPlans, onBack }: Props) => (
  <ScreenWrapper>
    <KvView style={styles.bar}>
      <HeaderIcon iconName="arrow-back" onPress={onBack} />
    </KvView>
    <Notice picture="notes" title={reminder.title} subTitle={reminder.text} />
    <ButtonRow style={styles.buttons}>
      <Button size="fullWidth" type="hollow" label="View plans" onPress={onViewPlans} />
      <Button size="fullWidth" label={reminder.button} onPress={onOpenPayment} />
    </ButtonRow>
  </ScreenWrapper>
);

const styles = {
  bar: { alignItems: 'flex-start', padding: T.SPACING_MINIMUM },
  buttons: { margin: T.SPACING_SMALL },
} as const;
