import { readFlag, readRecord, type UnknownRecord } from '@kovani/platform/read';

/** Whether a class record names a low-latency stream. A schedule has the flag in another place than a class's own page. */
export const isLowLatency = ({ isLlHLSEnabled, is_llhls_enabled, llhls }: UnknownRecord): boolean =>
  readFlag(isLlHLSEnabled) || readFlag(is_llhls_enabled) || readFlag(readRecord(llhls).is_enabled);
