import { moderateScale } from '@kovani/class-player/theme/scale';
import { StyleSheet, View } from 'react-native';
import { Button } from '../Button';
import { DialogHeader } from './DialogHeader';
import type { DialogBodyProps } from './dialogTypes';

/** Confirms an irreversible action. */
export function ActionDialogBody({
  title,
  description,
  IllustrationComponent,
  primaryAction = '',
  primaryAutomationId,
  onPrimary,
  secondaryAction = '',
  secondaryAutomationId,
  onSecondary,
  isPrimaryDisabled = false,
}: DialogBodyProps) {
  return (
    <>
      <DialogHeader title={title} description={description} IllustrationComponent={IllustrationComponent} />
      <View style={STYLES.buttons}>
        <Button
          type="OUTLINE"
          label={secondaryAction}
          automationId={secondaryAutomationId}
          onPress={onSecondary}
        />
        <Button
          type="DANGER"
          label={primaryAction}
          automationId={primaryAutomationId}
          disabled={isPrimaryDisabled}
          onPress={onPrimary}
        />
      </View>
    </>
  );
}

const STYLES = StyleSheet.create({
  buttons: { flexDirection: 'row', paddingHorizontal: moderateScale(8), paddingBottom: moderateScale(16) },
});
