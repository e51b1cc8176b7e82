const transformer = require('@react-native/metro-babel-transformer');

// Private members stay as written, which Hermes V1 runs faster than their rewritten form. Async functions must be
// rewritten (without `unstable_preserveAsync`): Hermes V1 doesn't wait at the first `await` of an async arrow
// function with a destructured, default or rest parameter.
const customTransformOptions = { unstable_preserveClassPrivate: true };

module.exports = {
  transform: ({ options, ...file }) =>
    transformer.transform({ ...file, options: { ...options, customTransformOptions } }),
  getCacheKey: () => transformer.getCacheKey() + JSON.stringify(customTransformOptions),
};
