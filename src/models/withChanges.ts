/** A copy of a model with some fields changed, methods included; for reducers, which change nothing in place. */
export function withChanges<Model extends object>(model: Model, changes: Partial<Model>): Model {
  return Object.assign(Object.create(Object.getPrototypeOf(model)), model, changes);
}
