import type { Benefits } from '@kovani/class-player/store/models/openHouse';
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

/** Called after the dialog closes. `source` is undefined if it was unmounted with the other screens. */
export type PostExit = (source: ExitSourceName | undefined) => void;

/** A `postExit` that runs only after the primary button. */
export const withPrimaryExit =
  (run: () => void): PostExit =>
  (source) => {
    if (source === ExitSource.PRIMARY) run();
  };

export interface DialogContent {
  readonly title?: string;
  readonly description?: string;
  readonly IllustrationComponent?: ComponentType;
  readonly primaryAction?: string;
  readonly primaryAutomationId?: string;
  readonly secondaryAction?: string;
  readonly secondaryAutomationId?: string;
  readonly isPrimaryDisabled?: boolean;

  // Read by one type each
  /** The learner whom an educator acts on. */
  readonly avatar?: string;
  readonly feed?: number;
  readonly isEducator?: boolean;
  readonly onLeaveRoom?: () => void;
  readonly extraInfo?: Benefits;
}

export interface DialogParams extends DialogContent {
  readonly type: keyof typeof DIALOG_TYPE;
  readonly onPrimary?: () => void;
  readonly onSecondary?: () => void;
  /** Called on a backdrop tap or back press. */
  readonly onDismiss?: () => void;
  readonly postExit?: PostExit;
  /** Whether the dialog closes after a button's handler runs. Defaults to true. */
  readonly dismissOnAction?: boolean;
  /** Whether the dialog can be closed without choosing a button. Defaults to true. */
  readonly dismissable?: boolean;
}

export interface DialogBodyProps extends DialogContent {
  /** These run the caller's handler, then close the dialog if `dismissOnAction` is set. */
  readonly onPrimary: () => void;
  readonly onSecondary: () => void;
  /** Like `onSecondary`, with a handler of the body's choice. */
  readonly closeAfter: (handler: (() => void) | undefined) => void;
  /** Same as a backdrop tap. */
  readonly dismiss: () => void;
}
