/*
 * Shows a panel at the bottom of the screen that asks for a phone number. What looks like an input
 * is a touchable with sample text: nothing is typed here, and a press on it goes to the parent,
 * which starts the verification. The component keeps no state, so it stays open until the parent
 * stops rendering it.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { inserted } from '@kovani/platform/text/direction';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  /**
   * Should not be empty, as it completes the greeting; `FeedPrompts` checks this before it renders
   * the prompt.
   */
  readonly firstName: string;
  readonly onPhoneInputPress: () => void;
  /**
   * Called by the close button and by the modal's own close request, so both ways out have the
   * same effect.
   */
  readonly onClose: () => void;
}

/** Prompts the learner to verify a phone number; the host app does the verification. */
export function PhonePrompt({ firstName, onPhoneInputPress, onClose }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <CustomModal
      showModal
      animationType="slide"
      handleModalClose={onClose}
      outerWrapperStyle={styles.layer}
      innerWrapperStyle={styles.panel}
    >
      <KvView style={styles.close}>
        <Button noBorder kvIcon type="hollow" size="mini" icon="close" label="Close" onPress={onClose} />
      </KvView>
      <H2 text={`Hey ${inserted(firstName)}`} />
      <P text="Please verify your account by providing your phone number" />
      <Span text="Mobile number*" style={styles.label} />
      <KvTouchable accessibilityLabel="Mobile number" onPress={onPhoneInputPress} style={styles.field}>
        <KvImage source={FLAG} style={styles.flag} />
        <Icon kvIcon name="arrow-drop-down" size="mid_save" color="heading" />
        <P color="primary" text="+91" />
        <P text="99XXX XXX22" style={styles.placeholder} />
      </KvTouchable>
      <Span text="We’ll text a code to verify your phone" />
    </CustomModal>
  );
}

/**
 * Built once when the module loads, so the image receives the same source object on every render.
 */
const FLAG = { uri: formatUtils.getImageUrl('flags/in.png') };

/**
 * `layer` pushes the panel to the bottom, and the panel rounds just its upper corners to sit flush
 * with the edge. The negative margin of `close` equals the panel's `gap`, so the two cancel out
 * and the heading follows the button without extra space.
 */
const sheets = themedSheets((colors) => ({
  layer: { justifyContent: 'flex-end' },
  panel: {
    width: '100%',
    padding: T.SPACING_SMALL,
    paddingBottom: T.SPACING_LARGE,
    gap: T.SPACING_TINY,
    borderTopLeftRadius: T.BORDER_RADIUS_HUGE,
    borderTopRightRadius: T.BORDER_RADIUS_HUGE,
    borderBottomLeftRadius: 0,
    borderBottomRightRadius: 0,
  },
  close: { alignSelf: 'flex-end', marginBottom: -T.SPACING_TINY },
  label: { marginTop: T.SPACING_TINY, color: colors.success },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    height: T.BUTTON_HEIGHT_DEFAULT,
    borderBottomWidth: T.BORDER_WIDTH,
    borderBottomColor: colors.success,
  },
  flag: { width: scaledSize(24), height: scaledSize(16) },
  placeholder: { flex: 1 },
}));
