import {
  type IconProps,
  RaiseHandEnabledIcon,
  RaiseHandFilledIcon,
} from '@kovani/class-player/kit/callIcons';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { ViewOption } from '@kovani/class-player/store/slices/sidebar';
import type { ComponentType } from 'react';
import {
  ChatFilledIcon,
  ChatHollowIcon,
  DoubtsActiveIcon,
  DoubtsIcon,
  ExitIcon,
  HandoutsActiveIcon,
  HandoutsTabIcon,
  NotesActiveIcon,
  NotesIcon,
  SettingsIcon,
} from '../controlIcons';

export interface NavButton {
  readonly key: ViewOption | 'VIDEO_CONTROLS_SETTINGS' | 'EXIT';
  readonly label: string;
  readonly testID: string;
  readonly coachMarkTestID?: string;
  readonly Icon: ComponentType<IconProps>;
  readonly ActiveIcon?: ComponentType<IconProps>;
  readonly isOffered?: (state: ClassState) => boolean;
}

const BUTTONS: readonly NavButton[] = [
  {
    key: 'CHAT',
    label: 'Chat Tab Button',
    testID: 'chat_tab_btn',
    Icon: ChatHollowIcon,
    ActiveIcon: ChatFilledIcon,
    isOffered: ({ chat }) => chat.isChatFeatureFlagEnabled,
  },
  {
    key: 'DOUBTS',
    label: 'Doubts Tab Button',
    testID: 'doubts_tab_btn',
    coachMarkTestID: 'doubts_coachmark',
    Icon: DoubtsIcon,
    ActiveIcon: DoubtsActiveIcon,
    isOffered: ({ doubts }) => doubts.isDoubtsFeatureFlagEnabled,
  },
  {
    key: 'LEARNER_NOTES',
    label: 'Notes Tab Button',
    testID: 'notes_tab_btn',
    coachMarkTestID: 'learner_notes_coachmark',
    Icon: NotesIcon,
    ActiveIcon: NotesActiveIcon,
    isOffered: ({ learnerNotes }) => learnerNotes.isLearnerNotesEnabled,
  },
  {
    key: 'RAISE_HAND',
    label: 'Raise a Hand Tab Button',
    testID: 'rah_tab_btn',
    coachMarkTestID: 'raise_hand_coachmark',
    Icon: RaiseHandEnabledIcon,
    ActiveIcon: RaiseHandFilledIcon,
    isOffered: ({ classData }) => !classData.isReplay && classData.rahFeatureEnabled === true,
  },
  {
    key: 'HANDOUTS',
    label: 'Handouts Tab Button',
    testID: 'handouts_tab_btn',
    Icon: HandoutsTabIcon,
    ActiveIcon: HandoutsActiveIcon,
    isOffered: ({ handouts }) => handouts.isHandoutsEnabled,
  },
  {
    key: 'VIDEO_CONTROLS_SETTINGS',
    label: 'Video Settings Button',
    testID: 'video_settings_btn',
    coachMarkTestID: 'video_control_settings_coachmark',
    Icon: SettingsIcon,
  },
  { key: 'EXIT', label: 'Hide Chat button', testID: 'hide_chat_btn', Icon: ExitIcon },
];

/** Top to bottom. */
export const selectNavButtons = (state: ClassState) =>
  BUTTONS.filter(({ isOffered }) => isOffered?.(state) ?? true);
