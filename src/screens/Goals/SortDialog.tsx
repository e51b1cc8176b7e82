/*
 * Shows the sort options in a modal as a group of radio rows. Options are identified by their
 * place in labels, both in selected and in what onSelect receives. The owner holds the selection
 * and the visibility.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Title } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly isShown: boolean;
  /**
   * Each label is also the React key of its row, so no two may be equal.
   */
  readonly labels: readonly string[];
  /** The index of the selected option. */
  readonly selected: number;
  /**
   * A tap only reports the place and doesn't close the dialog; the owner has to set isShown to
   * false. With the second of three rows selected, a tap on the first calls onSelect(0).
   */
  readonly onSelect: (place: number) => void;
  readonly onClose: () => void;
}

export function SortDialog({ isShown, labels, selected, onSelect, onClose }: Props) {
  const { heading, success } = useKvTheme().colors;
  return (
    <CustomModal showModal={isShown} handleModalClose={onClose} innerWrapperStyle={STYLES.panel}>
      {labels.map((label, place) => (
        <KvTouchable
          key={label}
          accessibilityRole="radio"
          accessibilityState={{ checked: place === selected }}
          onPress={() => onSelect(place)}
          style={STYLES.option}
        >
          <Title
            text={`${label} courses`}
            style={[STYLES.text, { color: place === selected ? success : heading }]}
          />
          {place === selected && <Icon kvIcon name="check" size="mid_save" color="success" />}
        </KvTouchable>
      ))}
    </CustomModal>
  );
}

/**
 * The text fills the row, so the check mark sits at the far edge and its appearance doesn't move
 * the label's start.
 */
const STYLES = {
  panel: { paddingVertical: T.SPACING_TINY },
  option: { flexDirection: 'row', alignItems: 'center', minHeight: 48, paddingHorizontal: T.SPACING_SMALL },
  text: { flex: 1 },
} as const;
