import { type EventProperties, sendSegmentEvent } from './transports';

/** A record that may hold any field for which there is a property key. */
export type EventFields<Keys> = { readonly [Field in keyof Keys]?: unknown };

type PropertyKeys<Field extends string> = Readonly<Record<Field, string>>;

/**
 * An event's properties, made of a record of the feature's own: `keys` names the fields to send, in their
 * order, and the property key of each. An absent field (none or null) is sent as `missing`; without that, null
 * is sent as it is and a field that isn't there stays out.
 */
export function eventProperties<Field extends string>(
  record: EventFields<PropertyKeys<NoInfer<Field>>>,
  keys: PropertyKeys<Field>,
  missing?: unknown,
): EventProperties {
  const values: EventProperties = record;
  const properties: Record<string, unknown> = {};
  for (const [field, key] of Object.entries<string>(keys)) {
    const value = values[field] ?? missing ?? values[field];
    if (value !== undefined) properties[key] = value;
  }
  return properties;
}

/** Sends a product event made of such a record. */
export const eventSender =
  <Field extends string>(keys: PropertyKeys<Field>, missing?: unknown) =>
  (name: string, record: EventFields<PropertyKeys<Field>>): void =>
    sendSegmentEvent(name, eventProperties(record, keys, missing));

/** The record without the fields that say nothing: none, null, false, 0 and the empty text. */
export const filledFields = <Fields extends object>(record: Fields) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value)) as Partial<Fields>;
