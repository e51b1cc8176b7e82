import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import { KvTouchable, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Title } from '@kovani/app/ui-components/primitives/texts';

interface ReportOptionsProps {
  readonly onClose: () => void;
  readonly onReport: () => void;
  readonly onChat: () => void;
}

/** Offers the two ways of getting help with a problem. */
export function ReportOptions({ onClose, onReport, onChat }: ReportOptionsProps) {
  const rows = [
    { text: 'Report a problem', glyph: 'report-triangle', onPress: onReport },
    { text: 'Chat with us', glyph: 'messages', onPress: onChat },
  ] as const;
  return (
    <CustomModal showModal handleModalClose={onClose} innerWrapperStyle={styles.panel}>
      <H2 text="How can we help you?" style={styles.heading} />
      {rows.map(({ text, glyph, onPress }) => (
        <KvTouchable key={text} style={styles.row} onPress={onPress}>
          <Icon kvIcon name={glyph} size="small" color="heading" />
          <Title text={text} numberOfLines={1} style={styles.text} />
        </KvTouchable>
      ))}
    </CustomModal>
  );
}

const styles = {
  panel: { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_MEDIUM },
  heading: { marginBottom: T.SPACING_TINY },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 48 },
  text: { flexShrink: 1, marginHorizontal: T.SPACING_SMALL },
} as const;
