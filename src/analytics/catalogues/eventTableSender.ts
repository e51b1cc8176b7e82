import { type EventFields, eventProperties } from '../eventProperties';
import { sendSegmentEvent } from '../transports';

/**
 * Creates a sender for product events that each use different fields of one record; `fields` lists them per
 * event. Unlisted events are sent without properties.
 */
export const eventTableSender =
  <Field extends string>(
    keys: Readonly<Record<Field, string>>,
    fields: Readonly<Record<string, readonly NoInfer<Field>[]>>,
  ) =>
  (name: string, record: EventFields<typeof keys>): void => {
    const eventFields = fields[name] ?? [];
    const values = Object.fromEntries(eventFields.map((field) => [field, record[field]]));
    sendSegmentEvent(name, eventProperties<string>(values, keys));
  };
