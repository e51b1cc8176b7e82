import { readRecord, type UnknownRecord } from '../../../src/utils/read';
import type { ServerName } from '../addresses';
import type { Viewer } from '../records/viewer';

export interface Ask extends Viewer {
  readonly url: URL;
  readonly body: UnknownRecord;
  /** The value that stands in the address where the endpoint has ":name"; the empty text without one. */
  value(name: string): string;
  /** A query parameter of any name. */
  query(name: string): string;
}

type Answer = (ask: Ask) => unknown;

export interface Endpoint {
  readonly method: string;
  readonly pattern: RegExp;
  readonly names: readonly string[];
  /** Query parameters that the address must have: their name, and the name of their value. */
  readonly query: readonly (readonly [parameter: string, name: string, isOptional: boolean])[];
  readonly fields: Fields | null;
  readonly answer: Answer;
}

/** What a body holds, or nothing where any fields may come; a question mark after the kind marks a field that may be missing or null. */
export type Fields = Readonly<Record<string, `${Kind}${'' | '?'}`>>;

type Kind = 'text' | 'number' | 'flag' | 'list' | 'record' | 'anything';

/** An answer with a status of 400 and more; `details` join the message in the body. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly details: UnknownRecord = {},
  ) {
    super(message);
  }
}

/**
 * An endpoint at an address in which every value that callers fill in is written ":name", as the app's own
 * address functions give it: get(courseDetailsPath(':course'), …). A query value ":name?" may be left out.
 */
function endpoint(method: string, address: string, fields: Fields | null, answer: Answer): Endpoint {
  const [path = '', query = ''] = address.replace(/^\/+/, '').split('?', 2);
  const names: string[] = [];
  const pattern = decodeURIComponent(path)
    .replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
    .replace(/:(\w+)/g, (_, name: string) => {
      names.push(name);
      return '([^/]+)';
    });
  const parameters = [...new URLSearchParams(query)].flatMap(([parameter, value]) => {
    const [, name, optional] = /^:(\w+)(\?)?$/.exec(value) ?? [];
    return name ? [[parameter, name, Boolean(optional)] as const] : [];
  });
  return { method, pattern: new RegExp(`^${pattern}$`), names, query: parameters, fields, answer };
}

export const get = (address: string, answer: Answer) => endpoint('GET', address, {}, answer);
export const post = (address: string, fields: Fields | null, answer: Answer) =>
  endpoint('POST', address, fields, answer);
export const patch = (address: string, fields: Fields | null, answer: Answer) =>
  endpoint('PATCH', address, fields, answer);
export const remove = (address: string, answer: Answer) => endpoint('DELETE', address, {}, answer);

export type EndpointTables = Readonly<Partial<Record<ServerName, readonly Endpoint[]>>>;

const FITS: Readonly<Record<Kind, (value: unknown) => boolean>> = {
  text: (value) => typeof value === 'string',
  number: (value) => typeof value === 'number',
  flag: (value) => typeof value === 'boolean',
  list: (value) => Array.isArray(value),
  record: (value) => value === readRecord(value),
  anything: (value) => value !== undefined && value !== null,
};

/** Refuses a body that lacks a field, has one of the wrong kind, or one that nobody reads. */
export function checkBody(body: UnknownRecord, fields: Fields | null) {
  if (!fields) return;
  for (const [name, wanted] of Object.entries(fields)) {
    const isMissing = body[name] === undefined || body[name] === null;
    if (isMissing && wanted.endsWith('?')) continue;
    const kind = wanted.replace('?', '') as Kind;
    if (!FITS[kind](body[name])) throw new Refusal(400, `The field "${name}" must hold a ${kind}`);
  }
  const unread = Object.keys(body).filter((name) => !(name in fields));
  if (unread.length > 0) throw new Refusal(400, `Nobody reads the fields ${unread.join(', ')}`);
}

/** The thing, or the answer that there is none. */
export function found<Thing>(thing: Thing | undefined, uid: string): Thing {
  if (thing === undefined) throw new Refusal(404, `There is nothing with the uid "${uid}"`);
  return thing;
}

/** One page of rows with the address of the next. */
export function page<Row>(ask: Ask, rows: readonly Row[], toRecord: (row: Row) => unknown, size = 10) {
  const wanted = ask.query('limit');
  const limit = wanted === '' ? size : Math.min(Number(wanted) || 0, 100);
  const offset = Math.max(0, Math.floor(Number(ask.query('offset')) || 0));
  const at = (start: number) => {
    const address = new URL(ask.url);
    address.searchParams.set('offset', String(start));
    return address.href;
  };
  return {
    count: rows.length,
    next: limit > 0 && offset + limit < rows.length ? at(offset + limit) : null,
    previous: offset > 0 ? at(Math.max(0, offset - limit)) : null,
    results: rows.slice(offset, offset + limit).map(toRecord),
  };
}
