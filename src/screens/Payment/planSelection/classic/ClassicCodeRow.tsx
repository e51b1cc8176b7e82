import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { type CodeEntry, CodeInput, CouponNote, ReferralIcon, RemoveCode } from '../../common/CodeBlock';
import { getDiscountTextPlanWise, type Offer } from '../codePrices';

interface Props {
  readonly entry: CodeEntry;
  readonly selected: Offer | undefined;
  readonly isKeyBoardShown: boolean;
}

export function ClassicCodeRow({ entry, selected, isKeyBoardShown }: Props) {
  const { colors, dark } = useKvTheme();
  if (entry.appliedCode) {
    const isCovered = selected?.isAvailable && selected.discount && selected.code === entry.appliedCode;
    const covered = isCovered ? selected : undefined;
    const color = covered ? colors.success : colors.inactive;
    return (
      <KvView style={[styles.row, styles.applied]}>
        <Icon kvIcon name="check-circle" color={color} />
        <LiveRegion style={styles.result}>
          <H3 text={getDiscountTextPlanWise(covered)} numberOfLines={1} style={{ color }} />
          <P text={`'${entry.appliedCode}'`} numberOfLines={1} style={styles.code} />
        </LiveRegion>
        <RemoveCode icon="close-circle" color={colors.iconInactive} onPress={entry.onRemove} />
      </KvView>
    );
  }
  if (entry.couponPercent !== undefined) return <CouponNote isDark={dark} percent={entry.couponPercent} />;
  return (
    <KvView style={styles.row}>
      <CodeInput
        entry={entry}
        placeholder="Have a referral code?"
        color={colors.heading}
        placeholderColor={colors.textSecondary}
      />
      {entry.isApplying ? (
        <Spinner label="Checking the code" size={T.SPACING_MEDIUM} />
      ) : entry.text || isKeyBoardShown ? (
        <Button
          noBorder
          keepsFocus
          type="transparent"
          size="small"
          label="Apply"
          disabled={!entry.text}
          onPress={entry.onApply}
        />
      ) : (
        <ReferralIcon />
      )}
    </KvView>
  );
}

const styles = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    height: 48,
    paddingHorizontal: T.SPACING_SMALL,
  },
  applied: { paddingRight: T.SPACING_MINIMUM },
  result: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  code: { flex: 1 },
} as const;
