import type { TypedRequest } from './defineRequest';
import { type ByKey, reducerOf, withEntry } from './sliceTools';

/** A reducer that keeps a request's latest response for each key. */
export const responsesOf = <Params, Data>(
  request: TypedRequest<Params, Data>,
  keyOf: (params: Params) => string = String,
) =>
  reducerOf<ByKey<Data>>(
    {},
    request.on({ success: (map, params, data) => withEntry(map, keyOf(params), data) }),
  );

/** A reducer that keeps a request's latest response; null until there is one. */
export const responseOf = <Params, Data>(request: TypedRequest<Params, Data>) =>
  reducerOf<Data | null>(null, request.on({ success: (_state, _params, data) => data }));
