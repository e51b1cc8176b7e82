import { isRecord, type UnknownRecord } from '@kovani/platform/read';
import type { Viewer } from '../records/viewer';
import type { ServerName } from '../servers';

interface Kinds {
  readonly text: string;
  readonly number: number;
  readonly flag: boolean;
  readonly list: readonly unknown[];
  readonly record: UnknownRecord;
  readonly 'text or number': string | number;
}

type Kind = keyof Kinds;

/** A request body's fields. A question mark after the kind marks a field that may be missing or null. */
type Fields = Readonly<Record<string, Kind | `${Kind}?`>>;

/** The type of a body with these fields; null accepts any body. */
type Body<Wanted extends Fields | null> = Wanted extends Fields
  ? { readonly [Name in keyof Wanted]: Value<Wanted[Name]> }
  : UnknownRecord;

type Value<Wanted> = Wanted extends Kind
  ? Kinds[Wanted]
  : Wanted extends `${infer Optional extends Kind}?`
    ? Kinds[Optional] | null | undefined
    : never;

/** A checked request with its sender. */
export interface ApiRequest<Sent = UnknownRecord> extends Viewer {
  readonly url: URL;
  readonly body: Sent;
  /** The value of the URL parameter ":name". */
  value(name: string): string;
  /** A query parameter of any name; the empty text without one. */
  query(name: string): string;
  /** A request header; the empty text without one. */
  header(name: string): string;
  /** Sends a GET as the same learner. Resolves to the response's status and text. */
  read(url: string): Promise<{ readonly status: number; readonly text: string }>;
}

export interface Endpoint {
  readonly method: string;
  readonly path: RegExp;
  /** The values in the path, in their order. */
  readonly names: readonly string[];
  readonly parameters: readonly Parameter[];
  readonly respond: (request: ApiRequest) => unknown;
}

/** A query parameter that the URL must have, and the name of its value. */
interface Parameter {
  readonly key: string;
  readonly name: string;
  readonly isOptional: boolean;
}

export type EndpointTables = Readonly<Partial<Record<ServerName, readonly Endpoint[]>>>;

/** A response with a status of 400 or more; `details` join the message in the body. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly details: UnknownRecord = {},
  ) {
    super(message);
  }
}

function endpoint<Wanted extends Fields | null>(
  method: string,
  url: string,
  fields: Wanted,
  respond: (request: ApiRequest<Body<Wanted>>) => unknown,
): Endpoint {
  const [path = '', query = ''] = url.replace(/^\/+/, '').split('?', 2);
  const names: string[] = [];
  const pattern = decodeURIComponent(path)
    .replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
    .replace(/:(\w+)/g, (_, name: string) => {
      names.push(name);
      return '([^/]+)';
    });
  const parameters = [...new URLSearchParams(query)].flatMap(([key, value]) => {
    const [, name, optional] = /^:(\w+)(\?)?$/.exec(value) ?? [];
    return name ? [{ key, name, isOptional: optional !== undefined }] : [];
  });
  return {
    method,
    path: new RegExp(`^${pattern}$`),
    names,
    parameters,
    respond(request) {
      const { body } = request;
      checkBody(body, fields);
      return respond({ ...request, body });
    },
  };
}

export const get = (url: string, respond: (request: ApiRequest) => unknown) =>
  endpoint('GET', url, null, respond);
export const remove = (url: string, respond: (request: ApiRequest) => unknown) =>
  endpoint('DELETE', url, null, respond);
export const post = <Wanted extends Fields | null>(
  url: string,
  fields: Wanted,
  respond: (request: ApiRequest<Body<Wanted>>) => unknown,
) => endpoint('POST', url, fields, respond);
export const put = <Wanted extends Fields | null>(
  url: string,
  fields: Wanted,
  respond: (request: ApiRequest<Body<Wanted>>) => unknown,
) => endpoint('PUT', url, fields, respond);
export const patch = <Wanted extends Fields | null>(
  url: string,
  fields: Wanted,
  respond: (request: ApiRequest<Body<Wanted>>) => unknown,
) => endpoint('PATCH', url, fields, respond);

const FITS: Readonly<Record<Kind, (value: unknown) => boolean>> = {
  text: (value) => typeof value === 'string',
  number: Number.isFinite,
  flag: (value) => typeof value === 'boolean',
  list: Array.isArray,
  record: isRecord,
  'text or number': (value) => typeof value === 'string' || Number.isFinite(value),
};

const isKind = (wanted: string): wanted is Kind => wanted in FITS;

/** Refuses a body with a missing, wrong or unknown field. */
function checkBody<Wanted extends Fields | null>(
  body: UnknownRecord,
  fields: Wanted,
): asserts body is UnknownRecord & Body<Wanted> {
  if (!fields) return;
  for (const [name, wanted] of Object.entries(fields)) {
    const kind = wanted.replace('?', '');
    const mayBeMissing = kind !== wanted && (body[name] ?? null) === null;
    if (!mayBeMissing && !(isKind(kind) && FITS[kind](body[name]))) {
      throw new Refusal(400, `The field "${name}" must hold a ${kind}`);
    }
  }
  const unread = Object.keys(body).filter((name) => !(name in fields));
  if (unread.length > 0) throw new Refusal(400, `Nobody reads the fields ${unread.join(', ')}`);
}

/** Returns the value, or refuses the request with 404 if it is missing. */
export function found<Thing>(thing: Thing | undefined, uid: string): Thing {
  if (thing === undefined) throw new Refusal(404, `There is nothing with the uid "${uid}"`);
  return thing;
}

function wholeNumber(request: ApiRequest, name: string, usual: number): number {
  const text = request.query(name) || String(usual);
  if (!/^\d{1,6}$/.test(text)) throw new Refusal(400, `"${name}" must be a whole number`);
  return Number(text);
}

/** One page of rows with the URL of the next. */
export function page<Row>(
  request: ApiRequest,
  rows: readonly Row[],
  toRecord: (row: Row) => unknown,
  size = 10,
) {
  const limit = Math.min(wholeNumber(request, 'limit', size), 100);
  const offset = wholeNumber(request, 'offset', 0);
  const at = (start: number) => {
    const url = new URL(request.url);
    url.searchParams.set('offset', String(start));
    return url.href;
  };
  return {
    count: rows.length,
    next: limit > 0 && offset + limit < rows.length ? at(offset + limit) : null,
    previous: offset > 0 ? at(Math.max(0, offset - limit)) : null,
    results: rows.slice(offset, offset + limit).map(toRecord),
  };
}
