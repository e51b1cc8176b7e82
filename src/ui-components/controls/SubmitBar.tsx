/*
 * Lays out a full-width button in a padded bar and derives its look from the form's two flags. An
 * incomplete form gives the `disabled` type; while sending, a complete form keeps the `fill` type
 * but is disabled and shows the loader.
 */
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { Button } from './Button';

interface Props {
  readonly label?: string;
  readonly isComplete: boolean;
  readonly isSending?: boolean;
  readonly themeColor?: string;
  readonly onPress: () => void;
}

/** A form's submit button, disabled while the form is incomplete or being submitted. */
export const SubmitBar = ({ label = 'Submit', isComplete, isSending, themeColor, onPress }: Props) => (
  <KvView style={BAR}>
    <Button
      size="fullWidth"
      label={label}
      type={isComplete ? 'fill' : 'disabled'}
      disabled={!isComplete || isSending}
      showLoader={isSending}
      themeColor={themeColor}
      onPress={onPress}
    />
  </KvView>
);

const BAR = { flexDirection: 'row', minHeight: 76, padding: T.SPACING_SMALL } as const;
