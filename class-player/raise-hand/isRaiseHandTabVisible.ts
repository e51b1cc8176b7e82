import { areControlsVisible } from '@kovani/class-player/controls/controlRules';
import type { ClassState } from '@kovani/class-player/store/classState';

/** While nothing covers it, the raise-hand tab shows the invitation and the call. Otherwise, an overlay does. */
export const isRaiseHandTabVisible = (state: ClassState): boolean =>
  state.sidebar.sidebarActiveView === 'RAISE_HAND' &&
  state.screen.isChatVisible &&
  state.app.activeBottomSheet === null &&
  state.doubts.fullScreenImage === '' &&
  !areControlsVisible(state);
