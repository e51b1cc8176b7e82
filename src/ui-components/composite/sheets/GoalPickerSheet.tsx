/*
 * Shows goals as radio rows in a bottom sheet with a "Done" button. A tap on a row changes only
 * local state; the parent learns of the choice when the button passes it on, and closing the sheet
 * drops it. Confirming doesn't call `onClose`, so the parent has to take the sheet away itself.
 */
import { Fragment, useState } from 'react';
import { Button } from '../../controls/Button';
import { ButtonRow } from '../../controls/ButtonRow';
import { Icon } from '../../icons/Icon';
import { Divider } from '../../layout/Divider';
import { CustomBottomSheet } from '../../overlays/CustomBottomSheet';
import { KvScrollView, KvTouchable, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { P } from '../../primitives/texts';

interface Props {
  readonly options: readonly { readonly uid: string; readonly name: string }[];
  /**
   * A uid from `options`. If none matches, no row is checked, and "Done" without a tap hands this
   * same value back.
   */
  readonly selectedOption: string;
  readonly onPressDone: (goalUid: string) => void;
  readonly onClose: () => void;
}

/** Lets the learner pick one of their goals; the choice counts once "Done" is pressed. */
export function GoalPickerSheet({ options, selectedOption, onPressDone, onClose }: Props) {
  // The prop only seeds the state, so a later change of `selectedOption` doesn't move the mark
  // while the sheet is mounted.
  const [choice, setChoice] = useState(selectedOption);
  // Stands outside the scroll view, so a long list of goals can't scroll the button away.
  const footer = (
    <ButtonRow style={STYLES.footer}>
      <Button type="fill" size="fullWidth" label="Done" onPress={() => onPressDone(choice)} />
    </ButtonRow>
  );
  return (
    <CustomBottomSheet showBottomSheet title="Your goals" footer={footer} handleBSClose={onClose}>
      <KvScrollView>
        {options.map(({ uid, name }, index) => {
          // The uid decides the mark and is also the row's key, so it must be unique within
          // `options`.
          const checked = uid === choice;
          return (
            <Fragment key={uid}>
              {index > 0 && <Divider />}
              <KvTouchable
                accessibilityRole="radio"
                accessibilityState={{ checked }}
                onPress={() => setChoice(uid)}
                style={STYLES.row}
              >
                <Icon
                  kvIcon
                  name={checked ? 'radio-on' : 'check-circle-outline'}
                  color={checked ? 'success' : 'light_blue'}
                />
                <P bold={checked} color={checked ? 'primary' : undefined} text={name} style={STYLES.name} />
                {checked && <Icon kvIcon name="check1" color="heading" />}
              </KvTouchable>
            </Fragment>
          );
        })}
      </KvScrollView>
    </CustomBottomSheet>
  );
}

const STYLES = {
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_SMALL, padding: T.SPACING_SMALL },
  name: { flex: 1 },
  footer: { margin: T.SPACING_SMALL },
} as const;
