import {
  type IconProps,
  RaiseHandEnabledIcon,
  RaiseHandFilledIcon,
} from '@kovani/class-player/kit/callIcons';
import { isLowLatencyClass } from '@kovani/class-player/session/classKind';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { ViewOption } from '@kovani/class-player/store/slices/sidebar';
import { byName } from '@kovani/class-player/utils/byName';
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

export const NonViewOptions = byName('VIDEO_CONTROLS_SETTINGS', 'EXIT');

export interface NavButton {
  readonly key: ViewOption | keyof typeof NonViewOptions;
  readonly accessibilityId: string;
  readonly testAutomationId: string;
  readonly coachMarkTestAutomationId?: string;
  readonly Icon: ComponentType<IconProps>;
  readonly ActiveIcon?: ComponentType<IconProps>;
  readonly isOffered?: (state: ClassState) => boolean;
}

const BUTTONS: readonly NavButton[] = [
  {
    key: 'CHAT',
    accessibilityId: 'Chat Tab Button',
    testAutomationId: 'chat_tab_btn',
    Icon: ChatHollowIcon,
    ActiveIcon: ChatFilledIcon,
    isOffered: ({ chat }) => chat.isChatFeatureFlagEnabled,
  },
  {
    key: 'DOUBTS',
    accessibilityId: 'Doubts Tab Button',
    testAutomationId: 'doubts_tab_btn',
    coachMarkTestAutomationId: 'doubts_coachmark',
    Icon: DoubtsIcon,
    ActiveIcon: DoubtsActiveIcon,
    isOffered: ({ doubts }) => doubts.isDoubtsFeatureFlagEnabled,
  },
  {
    key: 'LEARNER_NOTES',
    accessibilityId: 'Notes Tab Button',
    testAutomationId: 'notes_tab_btn',
    coachMarkTestAutomationId: 'learner_notes_coachmark',
    Icon: NotesIcon,
    ActiveIcon: NotesActiveIcon,
    isOffered: ({ learnerNotes }) => learnerNotes.isLearnerNotesEnabled,
  },
  {
    key: 'RAISE_HAND',
    accessibilityId: 'Raise a Hand Tab Button',
    testAutomationId: 'rah_tab_btn',
    coachMarkTestAutomationId: 'raise_hand_coachmark',
    Icon: RaiseHandEnabledIcon,
    ActiveIcon: RaiseHandFilledIcon,
    isOffered: (state) =>
      state.classData.isLive && state.classData.rahFeatureEnabled === true && !isLowLatencyClass(state),
  },
  {
    key: 'HANDOUTS',
    accessibilityId: 'Handouts Tab Button',
    testAutomationId: 'handouts_tab_btn',
    Icon: HandoutsTabIcon,
    ActiveIcon: HandoutsActiveIcon,
    isOffered: ({ handouts }) => handouts.isHandoutsEnabled,
  },
  {
    key: NonViewOptions.VIDEO_CONTROLS_SETTINGS,
    accessibilityId: 'Video Settings Button',
    testAutomationId: 'video_settings_btn',
    coachMarkTestAutomationId: 'video_control_settings_coachmark',
    Icon: SettingsIcon,
  },
  {
    key: NonViewOptions.EXIT,
    accessibilityId: 'Hide Chat button',
    testAutomationId: 'hide_chat_btn',
    Icon: ExitIcon,
  },
];

/** Top to bottom. */
export const selectNavButtons = (state: ClassState) =>
  BUTTONS.filter(({ isOffered }) => isOffered?.(state) ?? true);
