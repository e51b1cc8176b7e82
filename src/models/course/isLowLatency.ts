import { readFlag, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** Whether a class record names a low-latency stream. A schedule has the flag in another place than a class's own page. */
export function isLowLatency(record: UnknownRecord): boolean {
  const { isLlHLSEnabled, is_llhls_enabled, llhls } = optional(record);
  return readFlag(isLlHLSEnabled) || readFlag(is_llhls_enabled) || readFlag(readRecord(llhls).is_enabled);
}
