import { Beginning } from '@kovani/platform/ui/Beginning';
import type { StyleProp, ViewStyle } from 'react-native';
import { Button } from '../controls/Button';
import { AnalyticsComponent, type EventProps, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { H2, P } from '../primitives/texts';
import { CustomModal } from './CustomModal';

interface Props extends EventProps {
  readonly headerMessage?: string;
  readonly message?: string;
  readonly buttonText?: string;
  /** Adds a second button, which cancels. */
  readonly cancelText?: string;
  /** Must perform the action and close the dialog. */
  readonly actionConfirmation: () => void;
  /** Called when the learner cancels. */
  readonly setModalVisible?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** Confirms an irreversible action. Visible for as long as it is mounted. */
export class ConfirmModal extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'confirm_modal', 'Component Name': 'Confirm Modal' };
  }

  override render() {
    const { headerMessage, message, buttonText, actionConfirmation, setModalVisible, style } = this.props;
    const { cancelText, uiKey, eventData, eventExtraData, eventRedirection } = this.props;
    return (
      <CustomModal showModal handleModalClose={setModalVisible} innerWrapperStyle={[STYLES.panel, style]}>
        {/* With the focus on the question, a second press of Enter doesn't confirm it. */}
        <Beginning isInModal label={[headerMessage, message].filter(Boolean).join(' ')} of="question">
          <H2 isTitle={false} text={headerMessage} />
          {message ? <P text={message} style={STYLES.below} /> : null}
        </Beginning>
        <Button
          label={buttonText}
          onPress={actionConfirmation}
          uiKey={uiKey}
          eventData={eventData}
          eventExtraData={eventExtraData}
          eventRedirection={eventRedirection}
          containerStyle={STYLES.below}
          style={STYLES.button}
        />
        {cancelText ? (
          <Button
            type="hollow"
            label={cancelText}
            onPress={setModalVisible}
            containerStyle={STYLES.below}
            style={STYLES.button}
          />
        ) : null}
      </CustomModal>
    );
  }
}

const STYLES = {
  panel: { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_MEDIUM },
  below: { marginTop: T.SPACING_SMALL },
  button: { width: 'auto', minHeight: T.BUTTON_HEIGHT_DEFAULT },
} as const;
