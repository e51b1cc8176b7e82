/*
 * Turns one plan record of unknown shape into a typed object that keeps the record's own field
 * names. readSubscriptionPlan runs the values through readers for the expected types, and leaves
 * the two date pairs and the display data to helpers that give null when the value is not a
 * record. Fields typed unknown are copied without a check, so code that uses them has to narrow
 * them first.
 */
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalFlag,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';

interface PlanDates {
  readonly starts_at: string;
  readonly ends_at: string;
}

export interface SubscriptionPlan {
  readonly uid: string;
  readonly title: string;
  readonly name: string;
  /** A plan type code. */
  readonly type: number;
  readonly sub_type: unknown;
  /** Days. */
  readonly duration: number;
  readonly display_duration: string;
  /**
   * Stays undefined if absent instead of becoming 0: for a plan without tax rows or a refund,
   * canBeSold refuses an undefined price, while 0 counts as a real one.
   */
  readonly price: number | undefined;
  readonly currency: string;
  readonly redeemable_credit_amount: number;
  readonly bundle_saved_amount: number;
  /** The row labelled "Total" is the amount paid. */
  readonly tax_breakdown: readonly { readonly label: string; readonly amount: number | undefined }[];
  readonly checkout_dates: PlanDates | null;
  /**
   * Preferred by datesOf over checkout_dates, one date at a time: if only ends_at is filled here,
   * the start still comes from checkout_dates.
   */
  readonly checkout_dates_with_benefits: PlanDates | null;
  /**
   * When this is null, or its display_duration is empty, durationTextOf falls back to the
   * top-level display_duration.
   */
  readonly display_data_v2: {
    readonly display_duration: string;
    /**
     * The value is kept as text; unitPriceOf reads a number from it, and a result of 0 makes the
     * plan a trial.
     */
    readonly unit_price: { readonly value: string; readonly unit: string } | null;
    readonly percent_less: string;
  } | null;
  /** The plan that most learners take. */
  readonly is_default: boolean;
  readonly is_purchase_allowed: boolean;
  readonly sorvex_allowed: boolean;
  readonly content_type_id: number | undefined;
  /**
   * Read as a number by refundOf. Anything other than 0 makes the total come from the tax rows
   * instead of from price.
   */
  readonly upgrade_refund: unknown;
  readonly external_apps: unknown;
  readonly available_offer: unknown;
  readonly processor_name: string;
  readonly gateway: unknown;
  readonly country_code: string;
  readonly in_app_product: unknown;
}

export function readSubscriptionPlan(value: unknown): SubscriptionPlan {
  const json = readRecord(value);
  return {
    uid: readText(json.uid),
    title: readText(json.title),
    name: readText(json.name),
    type: readNumber(json.type),
    sub_type: json.sub_type,
    duration: readNumber(json.duration),
    display_duration: readText(json.display_duration),
    price: readOptionalNumber(json.price),
    currency: readText(json.currency),
    redeemable_credit_amount: readNumber(json.redeemable_credit_amount),
    bundle_saved_amount: readNumber(json.bundle_saved_amount),
    tax_breakdown: readRecords(json.tax_breakdown).map((row) => ({
      label: readText(row.label),
      amount: readOptionalNumber(row.amount),
    })),
    checkout_dates: readDates(json.checkout_dates),
    checkout_dates_with_benefits: readDates(json.checkout_dates_with_benefits),
    display_data_v2: readDisplayData(json.display_data_v2),
    is_default: readFlag(json.is_default),
    // Otherwise the payment decides.
    is_purchase_allowed: readOptionalFlag(json.is_purchase_allowed) ?? true,
    sorvex_allowed: readFlag(json.sorvex_allowed),
    content_type_id: readOptionalNumber(json.content_type_id),
    upgrade_refund: json.upgrade_refund,
    external_apps: json.external_apps,
    available_offer: json.available_offer,
    processor_name: readText(json.processor_name),
    gateway: json.gateway,
    country_code: readText(json.country_code),
    in_app_product: json.in_app_product,
  };
}

/**
 * Null means that there is no pair at all. A record with just one date still gives an object, so
 * callers have to check each date too.
 */
function readDates(value: unknown): PlanDates | null {
  return isRecord(value) ? { starts_at: readText(value.starts_at), ends_at: readText(value.ends_at) } : null;
}

function readDisplayData(value: unknown): SubscriptionPlan['display_data_v2'] {
  if (!isRecord(value)) return null;
  // Checked separately, so that a record without a unit price still keeps its other two texts.
  const price = value.unit_price;
  return {
    display_duration: readText(value.display_duration),
    unit_price: isRecord(price) ? { value: readText(price.value), unit: readText(price.unit) } : null,
    percent_less: readText(value.percent_less),
  };
}
