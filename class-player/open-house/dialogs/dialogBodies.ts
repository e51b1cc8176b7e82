import type { ComponentType } from 'react';
import { ActionDialogBody } from './ActionDialogBody';
import type { DIALOG_TYPE, DialogBodyProps } from './dialogTypes';

/** What each type of dialog draws. A type without a body opens an empty sheet. */
export const dialogBodies: Readonly<
  Partial<Record<keyof typeof DIALOG_TYPE, ComponentType<DialogBodyProps>>>
> = {
  DANGER: ActionDialogBody,
};
