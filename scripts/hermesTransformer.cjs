const transformer = require('@react-native/metro-babel-transformer');

// Private members and async functions stay as written: Hermes V1 runs them faster than their rewritten forms.
const customTransformOptions = { unstable_preserveClassPrivate: true, unstable_preserveAsync: true };

module.exports = {
  transform: ({ options, ...file }) =>
    transformer.transform({ ...file, options: { ...options, customTransformOptions } }),
  getCacheKey: () => transformer.getCacheKey() + JSON.stringify(customTransformOptions),
};
