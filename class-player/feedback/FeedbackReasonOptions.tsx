/*
 * Draws a list of reasons that can be ticked, as chips or as full-width rows. It holds no state:
 * the parent passes the ticked reasons in and gets a new array back through onChange after each
 * press. The press handling is shared, and the two looks differ just in the component drawn inside
 * the Pressable and in the container's style.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import type { FeedbackReason } from '@kovani/class-player/requests/feedbackService';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { StyleSheet, View } from 'react-native';

interface Props {
  readonly reasons: readonly FeedbackReason[];
  /**
   * Compared by identity, so these must be the same objects as in reasons; equal copies would show
   * as unticked.
   */
  readonly selected: readonly FeedbackReason[];
  /** Called with the ticked reasons in list order. */
  readonly onChange: (selected: readonly FeedbackReason[]) => void;
  /** Full-width rows with check boxes instead of chips. */
  readonly isLiveMentoring?: boolean;
}

/**
 * A press rebuilds the selection by filtering the full list, flipping the pressed reason and
 * keeping the others as they were. With reasons A, B, C and C ticked, pressing A gives A, C;
 * pressing C then gives A. Anything selected that isn't in reasons drops out.
 */
export function FeedbackReasonOptions({ reasons, selected, onChange, isLiveMentoring = false }: Props) {
  const { BORDER } = usePlayerTheme();
  // Both components take the same props, so they can be swapped here; the chip makes no use of
  // isLast.
  const Reason = isLiveMentoring ? FeedbackReasonCheckRow : FeedbackReasonChip;
  return (
    <View style={isLiveMentoring ? [STYLES.rows, { borderColor: BORDER }] : STYLES.chips}>
      {reasons.map((reason, index) => (
        <Pressable
          key={String(reason.id)}
          role="checkbox"
          aria-checked={selected.includes(reason)}
          testID={`feedback_option_btn_${index + 1}`}
          onPress={() => onChange(reasons.filter((other) => selected.includes(other) !== (other === reason)))}
          style={!isLiveMentoring && STYLES.cell}
        >
          <Reason
            text={reason.name}
            isSelected={selected.includes(reason)}
            isLast={index === reasons.length - 1}
          />
        </Pressable>
      ))}
    </View>
  );
}

interface ReasonProps {
  readonly text: string;
  readonly isSelected: boolean;
  readonly isLast: boolean;
}

/**
 * The check mark is drawn in both states and just fades when unticked, so ticking doesn't shift
 * the text by an icon's width.
 */
function FeedbackReasonChip({ text, isSelected }: ReasonProps) {
  const theme = usePlayerTheme();
  const color = isSelected ? 'TEXT_PRIMARY' : 'TEXT_SECONDARY';
  return (
    <View style={[STYLES.chip, { borderColor: isSelected ? theme.TEXT_PRIMARY : theme.BORDER }]}>
      <KvIcon name="check" size={16} color={theme[color]} style={!isSelected && STYLES.faint} />
      <ThemedText weight={isSelected ? 'semibold' : 'normal'} color={color} style={STYLES.chipText}>
        {text}
      </ThemedText>
    </View>
  );
}

function FeedbackReasonCheckRow({ text, isSelected, isLast }: ReasonProps) {
  const { TEXT_PRIMARY, BORDER, BORDER_SECONDARY, BG_MAIN } = usePlayerTheme();
  // The box has a fixed size, so the row doesn't move when the check mark appears in it.
  const box = isSelected
    ? { backgroundColor: TEXT_PRIMARY, borderColor: TEXT_PRIMARY }
    : { borderColor: BORDER_SECONDARY };
  return (
    <View style={STYLES.row}>
      <View style={[STYLES.box, box]}>{isSelected && <KvIcon name="check" size={16} color={BG_MAIN} />}</View>
      <View style={[STYLES.rowText, !isLast && { borderBottomWidth: 1, borderColor: BORDER }]}>
        <ThemedText weight="semibold" size={14}>
          {text}
        </ThemedText>
      </View>
    </View>
  );
}

/**
 * Half-width cells put two chips on a line. Their right and bottom padding makes the gaps, since a
 * gap beside two 50% cells would overflow the line and wrap the second.
 */
const STYLES = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
  cell: { width: '50%', paddingRight: 8, paddingBottom: 8 },
  chip: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    padding: 8,
    borderWidth: 1,
    borderRadius: 8,
  },
  chipText: { flexShrink: 1, maxWidth: 200 },
  faint: { opacity: 0.4 },
  rows: { borderBottomWidth: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 16 },
  box: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 4,
  },
  rowText: { flex: 1, paddingVertical: 14, paddingRight: 16 },
});
