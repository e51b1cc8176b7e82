import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvImage,
  KvText,
  KvTextInput,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { withPlainDigits } from '@kovani/platform/text/digits';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { DARK } from './darkColors';

/** A discount code field's state and actions. */
export interface CodeEntry {
  readonly text: string;
  readonly appliedCode: string;
  /** What the learner sees, if the applied code makes none of it cheaper; otherwise empty. */
  readonly uncovered: string;
  readonly isApplying: boolean;
  /** Why the typed code is invalid; empty if it isn't known to be. */
  readonly error: string;
  readonly placeholder: string;
  /** If set, a note about coupons of up to this percentage replaces the field. */
  readonly couponPercent: number | undefined;
  readonly onChange: (text: string) => void;
  readonly onApply: () => void;
  readonly onRemove: () => void;
}

export const ReferralIcon = ({ size = T.SPACING_MEDIUM }: { readonly size?: number }) => (
  <KvImage source={{ uri: getImageUrl('referral_icon.png') }} style={{ width: size, height: size }} />
);

interface InputProps {
  readonly entry: CodeEntry;
  readonly placeholder: string;
  readonly color: string;
  readonly placeholderColor: string;
}

export const CodeInput = ({ entry, placeholder, color, placeholderColor }: InputProps) => (
  <KvTextInput
    value={entry.text}
    editable={!entry.isApplying}
    placeholder={placeholder}
    placeholderTextColor={placeholderColor}
    autoCapitalize="characters"
    autoCorrect={false}
    underlineColorAndroid="transparent"
    onChangeText={(code) => entry.onChange(withPlainDigits(code))}
    onSubmitEditing={entry.onApply}
    style={[styles.input, { color }]}
  />
);

export const RemoveCode = ({
  onPress,
  icon,
  color,
}: {
  onPress: () => void;
  icon: KvGlyph;
  color: string;
}) => (
  <KvTouchable aria-label="Remove the code" onPress={onPress} style={styles.action}>
    <Icon kvIcon name={icon} size="mid_save" color={color} />
  </KvTouchable>
);

interface Props {
  readonly entry: CodeEntry;
  readonly isKeyBoardShown: boolean;
}

/** The code field of the black screens. */
export function DarkCodeBlock({ entry, isKeyBoardShown }: Props) {
  const { colors } = useKvTheme();
  const { text, appliedCode, uncovered, error, couponPercent } = entry;
  if (couponPercent !== undefined && !appliedCode) return <CouponNote isDark percent={couponPercent} />;
  const ink = isKeyBoardShown && !appliedCode ? colors.black : DARK.text;
  const accent = isKeyBoardShown ? colors.success : DARK.success;
  const action = error
    ? { label: 'CLEAR', color: ink, onPress: () => entry.onChange('') }
    : { label: 'APPLY', color: text ? accent : ink, onPress: entry.onApply };
  return (
    <KvView style={styles.block}>
      {error !== '' && (
        <LiveRegion>
          <Span bold text={error} style={styles.error} />
        </LiveRegion>
      )}
      <KvView style={[styles.row, isKeyBoardShown && !appliedCode && { backgroundColor: colors.cardBg }]}>
        <ReferralIcon />
        {appliedCode ? (
          <>
            <LiveRegion style={styles.applied}>
              <KvText numberOfLines={2} style={styles.appliedText}>
                {uncovered ? '' : 'Awesome! '}
                <KvText style={styles.bold}>{appliedCode}</KvText>
                {uncovered ? ` doesn’t apply to ${uncovered}` : ' code applied'}
              </KvText>
            </LiveRegion>
            <RemoveCode icon="close" color={DARK.text} onPress={entry.onRemove} />
          </>
        ) : (
          <>
            <CodeInput
              entry={entry}
              placeholder={entry.placeholder}
              color={ink}
              placeholderColor={isKeyBoardShown ? colors.textSecondaryV8 : DARK.text}
            />
            {entry.isApplying ? (
              <KvView style={styles.action}>
                <Spinner label="Checking the code" size={T.SPACING_MEDIUM} />
              </KvView>
            ) : (
              <KvTouchable keepsFocus disabled={!text} onPress={action.onPress} style={styles.action}>
                <P bold text={action.label} style={{ color: action.color, opacity: text ? 1 : 0.5 }} />
              </KvTouchable>
            )}
          </>
        )}
      </KvView>
    </KvView>
  );
}

export function CouponNote({ percent, isDark }: { readonly percent: number; readonly isDark: boolean }) {
  const { colors } = useKvTheme();
  const accent = isDark ? DARK.success : colors.success;
  return (
    <KvView style={[styles.note, isDark && styles.darkNote]}>
      <Icon kvIcon name="award" color={accent} />
      <Span text="Apply coupons on next page" style={{ flex: 1, color: isDark ? '#F4F4F3' : '#3C4852' }} />
      {percent > 0 && (
        <KvView style={[styles.badge, { backgroundColor: isDark ? '#273A35' : '#E6F8F2' }]}>
          <Span bold text={`UP TO ${percent}% OFF`} style={{ color: accent }} />
        </KvView>
      )}
    </KvView>
  );
}

const styles = {
  block: { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL, gap: T.SPACING_TINY },
  error: { color: DARK.text },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingLeft: T.SPACING_XSMALL,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.4)',
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: 'rgba(255, 255, 255, 0.1)',
  },
  input: {
    flex: 1,
    minWidth: 0,
    height: 44,
    padding: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
    fontSize: T.P_SIZE,
    fontFamily: T.AVERTA_FONT_NORMAL,
  },
  applied: { flex: 1 },
  appliedText: { color: DARK.text, fontSize: T.SPAN_SIZE, fontFamily: T.AVERTA_FONT_NORMAL },
  bold: { color: DARK.text, fontSize: T.SPAN_SIZE, fontFamily: T.AVERTA_FONT_BOLD },
  action: { height: 44, justifyContent: 'center', paddingHorizontal: T.SPACING_XSMALL },
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  darkNote: { borderTopWidth: 1, borderTopColor: DARK.line },
  badge: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_DWARF,
    borderRadius: T.BORDER_RADIUS,
  },
} as const;
