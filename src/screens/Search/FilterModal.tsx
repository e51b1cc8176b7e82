/*
 * Lists the values of one search filter in a modal and reports the pressed one with the filter's
 * key. It has no state and always asks for the modal to be shown, so the parent closes it by no
 * longer rendering it, both on `handleFilterClose` and after a choice.
 */
import type SearchFilter from '@kovani/app/models/search/SearchFilter';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import {
  KvScrollView,
  KvTouchable,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  /** The filter whose values are listed. */
  readonly dropdownItems: SearchFilter;
  /**
   * Receives the whole value record, not just the name shown in the row.
   */
  readonly onChoose: (key: string, value: UnknownRecord) => void;
  readonly handleFilterClose: () => void;
}

/** The values of a filter in a dialog. */
export function FilterModal({ dropdownItems: { key, values }, onChoose, handleFilterClose }: Props) {
  return (
    <CustomModal showModal handleModalClose={handleFilterClose}>
      <KvScrollView style={STYLES.list}>
        {values?.map((value) => {
          // The name is both the label and the React key, so the names within a filter have to be
          // unique.
          const name = readText(value.name);
          return (
            <KvTouchable key={name} onPress={() => onChoose(key, value)} style={STYLES.row}>
              <P color="primary" text={name} />
            </KvTouchable>
          );
        })}
      </KvScrollView>
    </CustomModal>
  );
}

const STYLES = {
  list: { maxHeight: scaledSize(450) },
  row: { minHeight: 48, justifyContent: 'center', paddingHorizontal: T.SPACING_MEDIUM },
} as const;
