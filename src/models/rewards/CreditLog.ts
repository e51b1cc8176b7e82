import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { readOptionalNumber, readRecord, readText } from '@kovani/platform/read';

/** One credit transaction. */
export default class CreditLog {
  readonly id: string;
  /** 1 is a credit; any other number a debit. */
  readonly type: number | undefined;
  readonly amount: string;
  /** Ready to display. */
  readonly modifiedAt: string;

  constructor(value?: unknown) {
    const json = readRecord(value);
    this.id = readText(json.transaction_uid);
    this.type = readOptionalNumber(json.type);
    this.amount = readText(json.amount);
    this.modifiedAt = DateTimeUtils.formatDate(readText(json.modified_at));
  }
}
