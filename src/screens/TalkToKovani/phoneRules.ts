/*
 * Pure rules for phone numbers, dialling codes and names, with nothing stored between calls.
 * Numbers are checked after trimming but not changed, so the caller must trim what it sends.
 */
import { formatUtils } from '@kovani/app/utils/formatUtils';

/**
 * The length holds for every country. The message in `phoneProblem` spells out 10, so the two must
 * change together.
 */
export const PHONE_LENGTH = 10;
export const CODE_LENGTH = 6;

/** How the one-time code reaches the learner. */
export const OtpChannel = { TEXT: 1, CALL: 2 } as const;

export interface PhoneCountry {
  readonly countryCode: string;
  readonly countryFlagUrl: string;
  /** Without "+". */
  readonly countryPhoneCode: string;
}

/**
 * Turns "+977" into "977", and a missing flag image into an empty string, so later code can rely
 * on plain strings.
 */
export const phoneCountryOf = (country: {
  code: string;
  flag_icon_url: string;
  phone_code: string;
}): PhoneCountry => ({
  countryCode: country.code,
  countryFlagUrl: formatUtils.getImageUrl(country.flag_icon_url) ?? '',
  countryPhoneCode: country.phone_code.replace('+', ''),
});

/**
 * Lower-cases the code to build the path: "IN" gives "flags/in.png".
 */
export const flagPath = (code: string) => `flags/${code.toLowerCase()}.png`;

export const INDIA = phoneCountryOf({ code: 'IN', flag_icon_url: flagPath('IN'), phone_code: '91' });

/**
 * An empty code stays empty instead of becoming a lone "+"; "91" becomes "+91".
 */
export const dialCode = ({ countryPhoneCode }: PhoneCountry) => countryPhoneCode && `+${countryPhoneCode}`;

export const hasPhoneLength = (phone: string) => phone.trim().length === PHONE_LENGTH;

/** The message for a number that can't be used; `label` names its field. */
export function phoneProblem(phone: string, label: string): string | undefined {
  const number = phone.trim();
  // The order matters: an empty field also has the wrong length, and should get the more helpful
  // message.
  if (number === '') return `${label} should not be empty`;
  // `\d` matches only 0 to 9, so digits of other scripts must be converted before this check.
  if (!/^\d+$/.test(number)) return `${label} should only contain digits`;
  return hasPhoneLength(number) ? undefined : `${label} should contain 10 digits`;
}

/** Whoever calls the learner must be able to read the name. */
export const isNameText = (text: string) => /^[a-z\s.'’-]*$/i.test(text);

export function splitName(name: string) {
  // Splits at single spaces, so a double space inside the last name survives the join. A single
  // word leaves the last name empty.
  const [first_name = '', ...rest] = name.trim().split(' ');
  return { first_name: first_name.trim(), last_name: rest.join(' ').trim() };
}
