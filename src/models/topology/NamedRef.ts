/*
 * Reads a uid, name and slug from an unknown value; a null uid means that the value was not a
 * record.
 */
import { isRecord, readRecord, readText } from '@kovani/platform/read';

export default class NamedRef {
  readonly uid: string | null;
  readonly name: string;
  readonly slug: string;

  constructor(value?: unknown) {
    const json = readRecord(value);
    this.uid = isRecord(value) ? readText(json.uid) : null;
    this.name = readText(json.name);
    this.slug = readText(json.slug);
  }
}
