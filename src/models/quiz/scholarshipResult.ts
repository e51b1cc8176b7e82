import {
  readNumber,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** A scholarship code was won. */
export const SCHOLAR_WIN = 1;
/** A discount code, with the offer to take the test again. */
export const SCHOLAR_REATTEMPT = 2;

export function readScholarshipResult(response: unknown) {
  const entry = readRecord(readPath(response, 'data.0'));
  const details = readRecord(entry.scholarship_code_details);
  const block = readRecord(readRecord(response).extra_block_info);
  return {
    state: readOptionalNumber(entry.state),
    code: readText(details.code),
    discountPercent: readNumber(details.discount_percentage),
    validTill: readText(details.valid_till),
    heading: readText(block.header),
    subHeading: readText(block.sub_header),
    ctaList: readRecords(block.cta_list).map((action) => ({
      label: readText(action.label),
      classPreference: readText(readPath(optional(action), 'meta.class_preference')),
    })),
  };
}

export type ScholarshipResult = ReturnType<typeof readScholarshipResult>;
