import type { ComponentProps } from 'react';
import { type MenuChoice, OverflowMenu } from '../../controls/OverflowMenu';
import { KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { Breadcrumb } from './Breadcrumb';

interface Props extends ComponentProps<typeof Breadcrumb> {
  readonly showMenu?: boolean;
  readonly options?: readonly string[];
  readonly onChoose: (choice: MenuChoice) => void;
}

/** A card's breadcrumb line with an overflow menu at its end. */
export function MenuBreadcrumb({ showMenu, options = [], onChoose, style, ...place }: Props) {
  return (
    <KvView style={[STYLES.row, style]}>
      <Breadcrumb {...place} style={STYLES.place} />
      {showMenu && options.length > 0 && (
        <KvView style={STYLES.menu}>
          <OverflowMenu isExp icon="more-horiz" labels={options} onPress={onChoose} />
        </KvView>
      )}
    </KvView>
  );
}

/** Gives the menu a full-size touch target without making the line taller. */
const INSET = (T.BUTTON_HEIGHT_DEFAULT - T.ICON_SIZE_MID) / 2;

const STYLES = {
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  place: { flex: 1 },
  menu: { marginVertical: -INSET, marginRight: -INSET },
} as const;
