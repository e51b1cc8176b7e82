import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { DARK, ON_WHITE } from '../../common/darkColors';
import type { CheckRow } from './checkList';

export const CheckRows = ({ rows }: { readonly rows: readonly CheckRow[] }) => (
  <Entrance slide={T.SPACING_XXLARGE} duration={700} style={styles.list}>
    {rows.map(({ name, isCrossed }) => {
      const color = isCrossed ? DARK.faint : DARK.text;
      return (
        <KvView
          key={name}
          {...(isCrossed && { accessible: true, role: 'img', 'aria-label': `Not included: ${name}` })}
          style={styles.row}
        >
          <Icon kvIcon name={isCrossed ? 'cross' : 'check-circle-extended'} size="mid" color={color} />
          <P text={name} style={[styles.name, { color }]} />
        </KvView>
      );
    })}
  </Entrance>
);

export const Chevron = () => (
  <Icon kvIcon name="chevron-right" size="document_save" color={ON_WHITE.darkBg} />
);

export const WHITE_ROW = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: T.SPACING_TINY,
  minHeight: 64,
  paddingVertical: T.SPACING_XSMALL,
  paddingLeft: T.SPACING_SMALL,
  paddingRight: T.SPACING_TINY,
  borderRadius: T.BORDER_RADIUS_BIG,
  backgroundColor: ON_WHITE.bg,
} as const;

const styles = {
  list: { gap: T.SPACING_MINIMUM },
  // Devanagari needs room above and below the line.
  name: { flex: 1, lineHeight: 1.5 * T.P_SIZE },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
} as const;
