import { type EventFields, eventProperties } from '../eventProperties';
import { sendSegmentEvent } from '../transports';

/**
 * Sends product events that tell different fields of one record: `fields` names those of each event. An event
 * that isn't listed is sent without properties.
 */
export const eventTableSender =
  <Field extends string>(
    keys: Readonly<Record<Field, string>>,
    fields: Readonly<Record<string, readonly NoInfer<Field>[]>>,
  ) =>
  (name: string, record: EventFields<typeof keys>): void => {
    const told = fields[name] ?? [];
    const values = Object.fromEntries(told.map((field) => [field, record[field]]));
    sendSegmentEvent(name, eventProperties<string>(values, keys));
  };
