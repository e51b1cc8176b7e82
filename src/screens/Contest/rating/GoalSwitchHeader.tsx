/*
 * Draws a back button and a title that opens a sheet of goals when there is something to choose
 * from. The component holds only whether the sheet is open. The chosen goal belongs to the parent,
 * which learns of a choice through onGoalChange and must pass the new uid back for the title to
 * follow.
 */
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { selectAttemptedGoals } from '@kovani/app/store/slices/contest';
import { selectContestGoalName } from '@kovani/app/store/slices/contestLearner';
import type { RootState } from '@kovani/app/store/store';
import { GoalPickerSheet } from '@kovani/app/ui-components/composite/sheets/GoalPickerSheet';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HeadingAppbar } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';
import { useSelector } from 'react-redux';

interface Props {
  readonly goalUid: string;
  /** A fixed title, in place of the goal switch. */
  readonly title?: string;
  /**
   * Called only with a uid other than the current goalUid.
   */
  readonly onGoalChange: (goalUid: string) => void;
  readonly onBack: () => void;
}

/** A header whose title switches between the goals in which the learner has a rating. */
export function GoalSwitchHeader({ goalUid, title, onGoalChange, onBack }: Props) {
  const styles = sheets(useKvTheme());
  const goals = useSelector(selectAttemptedGoals);
  const knownName = useSelector((state: RootState) => selectContestGoalName(state, goalUid));
  // The sheet is mounted only while this is true, so it starts anew from the current goal at each
  // opening.
  const [isChoosing, setChoosing] = useState(false);
  // The second source covers a goal that isn't among the attempted ones, as is the case while that
  // list is still empty.
  const name = goals.find(({ uid }) => uid === goalUid)?.name ?? knownName;
  // A single goal leaves nothing to switch to, so the title then loses both its press and its
  // arrow.
  const canSwitch = !title && goals.length > 1;
  return (
    <KvView style={styles.bar}>
      <HeaderIcon iconName="arrow-back" onPress={onBack} />
      <KvTouchable disabled={!canSwitch} style={styles.title} onPress={() => setChoosing(true)}>
        <HeadingAppbar text={title ?? `${name} Vantor`} numberOfLines={1} style={styles.text} />
        {canSwitch && <Icon kvIcon name="keyboard-arrow-down" color="heading" />}
      </KvTouchable>
      {isChoosing && (
        <GoalPickerSheet
          options={goals}
          selectedOption={goalUid}
          onPressDone={(uid) => {
            // Closes the sheet even if the same goal was confirmed, in which case the parent isn't
            // told and nothing is reloaded.
            setChoosing(false);
            if (uid !== goalUid) onGoalChange(uid);
          }}
          onClose={() => setChoosing(false)}
        />
      )}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: T.SPACING_XXLARGE,
    paddingRight: T.SPACING_SMALL,
    borderBottomWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.bg,
  },
  title: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  text: { flexShrink: 1 },
}));
