import type { UnknownRecord } from '../read';

export type HostSheetName = 'NegativeFeedbackBSManager' | 'QuestionsListBSManager';

export interface HostSheetProps {
  readonly name: HostSheetName;
  /** Sent once, when the sheet mounts. */
  readonly properties: UnknownRecord;
  /** The event holds `action`, and further fields for some actions. */
  readonly onChange: (event: UnknownRecord) => void;
}

/** A host that lacks a sheet counts as having closed it, so that nothing waits for it. */
export const CLOSE_BOTTOMSHEET = 'CLOSE_BOTTOMSHEET';
