import type { ComponentType } from 'react';
import { ActionDialogBody } from './ActionDialogBody';
import type { DIALOG_TYPE, DialogBodyProps } from './dialogTypes';

/** The body component of each dialog type. A type without one opens an empty sheet. */
export const dialogBodies: Readonly<
  Partial<Record<keyof typeof DIALOG_TYPE, ComponentType<DialogBodyProps>>>
> = {
  DANGER: ActionDialogBody,
};
