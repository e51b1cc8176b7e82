import { CAN_CHAT_STATES } from '@kovani/class-player/constants/wire';
import type { ClassState, ClassStore, ClassThunk } from '@kovani/class-player/store/classState';
import {
  type SheetInteraction,
  type SheetType,
  setActiveBottomSheet,
  setActiveBottomSheetInteraction,
  setWaitingBottomSheet,
} from '@kovani/class-player/store/slices/app';
import { selectIsOwnCallActive } from '@kovani/class-player/store/slices/raiseHand';
import { updateScreen } from '@kovani/class-player/store/slices/screen';
import { watch } from '@kovani/class-player/store/watch';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import type { Subscription } from '@kovani/platform/types';

export const selectOpenSheet = ({ app }: ClassState): SheetType | null => app.activeBottomSheet?.type ?? null;

export const isSheetOpen = (state: ClassState, type: SheetType): boolean => selectOpenSheet(state) === type;

/** Hints and unasked sheets wait while the learner types, reads, has a sheet open, is invited to speak or speaks. */
export const isLearnerBusy = (state: ClassState): boolean =>
  state.app.isAnyInputFocused ||
  state.app.activeBottomSheet !== null ||
  state.screen.isIntroductionOpen ||
  state.raiseHand.isRaiseHandEducatorInviteActive ||
  selectIsOwnCallActive(state);

/** The learner writes in these, and they cover the whole class, so any sheet that follows opens unasked. */
const FORMS: readonly (SheetType | null)[] = ['REPORT', 'REPORT_MESSAGE'];

/** Replaces the open sheet, which counts as dismissed. A form isn't replaced: the new sheet opens after it. */
export const openSheet =
  (type: SheetType): ClassThunk =>
  (dispatch, getState) => {
    const open = selectOpenSheet(getState());
    if (open === type) return;
    if (FORMS.includes(open)) return dispatch(setWaitingBottomSheet(type));
    // First, because sheets that wait for their turn open as soon as none is open.
    dispatch(setActiveBottomSheet(type));
    dispatch(updateScreen({ showVideoControls: false }));
    dismissKeyboard();
  };

/** Closes only this type, so that a late timer can't close the sheet that replaced it. */
export const closeSheet =
  (type: SheetType, interaction: SheetInteraction = 'DISMISS'): ClassThunk =>
  (dispatch, getState) => {
    if (getState().app.waitingBottomSheet === type) dispatch(setWaitingBottomSheet(null));
    if (!isSheetOpen(getState(), type)) return;
    dispatch(setActiveBottomSheetInteraction(interaction));
    if (isSheetOpen(getState(), type)) dispatch(setActiveBottomSheet(null));
    const { activeBottomSheet, waitingBottomSheet } = getState().app;
    if (activeBottomSheet || !waitingBottomSheet) return;
    dispatch(setWaitingBottomSheet(null));
    dispatch(openSheet(waitingBottomSheet));
  };

/** Reports how each sheet of this type was closed. The handler may open the next one. */
export function onSheetClosed(
  store: ClassStore,
  type: SheetType,
  handler: (interaction: SheetInteraction) => void,
): Subscription {
  return watch(
    store,
    ({ app }) => app.activeBottomSheet,
    (sheet, previous) => {
      if (previous?.type === type && sheet?.type !== type) handler(previous.interaction ?? 'DISMISS');
    },
  );
}

const INTERACTION_SHEETS: Readonly<Record<keyof typeof CAN_CHAT_STATES, SheetType | null>> = {
  [CAN_CHAT_STATES.DEFAULT]: null,
  [CAN_CHAT_STATES.BANNED]: 'BANNED',
  [CAN_CHAT_STATES.BANNED_BY_MODERATOR]: 'BANNED',
  [CAN_CHAT_STATES.EMAIL_UNVERIFIED]: 'VERIFY_EMAIL',
  [CAN_CHAT_STATES.PHONE_UNVERIFIED]: 'VERIFY_MOBILE',
  [CAN_CHAT_STATES.SUBSCRIPTION]: 'AVAILABLE_TO_SUBSCRIBERS',
};

/** Explains why the learner may not chat or ask, if the server gave a reason. */
export const openInteractionSheet = (): ClassThunk => (dispatch, getState) => {
  const type = INTERACTION_SHEETS[getState().classData.canUserInteractState];
  if (type) dispatch(openSheet(type));
};
