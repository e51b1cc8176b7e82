/** Plan type codes: the field `type` of plans and of a learner's subscriptions. */
export const ZELRA_TYPE = 1;
export const FREE_TRIAL = 2;
export const SORVEX_TYPE = 5;
export const BUNDLE_TYPE = 6;
export const TESK_TYPE = 7;
export const PLATFORM_TYPE = 8;
export const CENTRE_TYPE = 20;

/** The tabs of the switch between editions on the plan screens. */
export const SWITCH_ZELRA = 0;
export const SWITCH_SORVEX = 1;
export const SWITCH_TESK = 2;
export const SWITCH_CENTRE = 3;

/** States of a payment method. */
export const DISABLE_STATE = 0;
export const WARNING_STATE = 1;

export const BUSINESS_PLATFORM_VALUES = {
  KV_PLATFORM: 'KV Platform',
  KV_VELGAR: 'KV Velgar',
  KOVANI: 'Kovani',
} as const;

/** How a discount is given: as a flat amount or as a percentage. */
export const DISCOUNT_TYPE_1 = 1;
export const DISCOUNT_TYPE_2 = 2;
