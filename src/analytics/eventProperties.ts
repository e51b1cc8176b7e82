import { type EventProperties, sendSegmentEvent } from './transports';

/** A record that may hold any field for which there is a property key. */
export type EventFields<Keys> = { readonly [Field in keyof Keys]?: unknown };

type PropertyKeys<Field extends string> = Readonly<Record<Field, string>>;

/**
 * Maps a record to event properties. `keys` lists the fields to send, in order, with their property keys.
 * Null and undefined are sent as `missing` if it is given; otherwise null is kept and undefined is omitted.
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

/** Creates a sender that maps a record with `eventProperties` and sends it as a product event. */
export const eventSender =
  <Field extends string>(keys: PropertyKeys<Field>, missing?: unknown) =>
  (name: string, record: EventFields<PropertyKeys<Field>>): void =>
    sendSegmentEvent(name, eventProperties(record, keys, missing));

/** Drops the falsy fields of a record. */
export const filledFields = <Fields extends object>(record: Fields) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value)) as Partial<Fields>;
