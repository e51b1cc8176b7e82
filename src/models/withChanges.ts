/** Copies a model with some fields changed, keeping its methods. For reducers, which must not mutate. */
export function withChanges<Model extends object>(model: Model, changes: Partial<Model>): Model {
  return Object.assign(Object.create(Object.getPrototypeOf(model)), model, changes);
}
