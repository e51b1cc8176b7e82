import { byName } from '@kovani/class-player/utils/byName';
import type { ComponentType } from 'react';

export const DIALOG_TYPE = byName(
  'GENERIC',
  'DANGER',
  'WARNING',
  'SINGLE_ACTION',
  'FEEDBACK',
  'EDUCATOR_ACTIONS_ON_LEARNER',
  'OPENHOUSE_GUIDELINES',
  'EDUCATOR_LEAVE_OR_END_ROOM',
  'ONLY_FOR_SORVEX_FOR_FREE_LEARNER',
);

/** How a dialog was closed. */
export const ExitSource = byName('PRIMARY', 'SECONDARY', 'DISMISS');

export type ExitSourceName = keyof typeof ExitSource;

/** Called once the dialog has gone; without a source when it went with the screens around it. */
export type PostExit = (source: ExitSourceName | undefined) => void;

/** A `postExit` that runs only after the primary button. */
export const withPrimaryExit =
  (run: () => void): PostExit =>
  (source) => {
    if (source === ExitSource.PRIMARY) run();
  };

/** What a dialog shows. */
export interface DialogContent {
  readonly title?: string;
  readonly description?: string;
  readonly IllustrationComponent?: ComponentType;
  readonly primaryAction?: string;
  readonly primaryAutomationId?: string;
  readonly secondaryAction?: string;
  readonly secondaryAutomationId?: string;
  readonly isPrimaryDisabled?: boolean;
}

export interface DialogParams extends DialogContent {
  readonly type: keyof typeof DIALOG_TYPE;
  readonly onPrimary?: () => void;
  readonly onSecondary?: () => void;
  /** Called when the learner taps beside the dialog or goes back. */
  readonly onDismiss?: () => void;
  readonly postExit?: PostExit;
  /** Whether the dialog closes after a button's handler; true unless given. */
  readonly dismissOnAction?: boolean;
  /** Whether the learner can close it without an answer; true unless given. */
  readonly dismissable?: boolean;
}

export interface DialogBodyProps extends DialogContent {
  /** Run the handler that the dialog was opened with, then close it if it closes on an action. */
  readonly onPrimary: () => void;
  readonly onSecondary: () => void;
  /** As if the learner tapped beside the dialog. */
  readonly dismiss: () => void;
}
