const transformer = require('@react-native/metro-babel-transformer');
const metroPlugins = require('metro-transform-plugins');

// Private members stay as written, which Hermes V1 runs faster than their rewritten form. Async functions must be
// rewritten (without `unstable_preserveAsync`): Hermes V1 doesn't wait at the first `await` of an async arrow
// function with a destructured, default or rest parameter.
const customTransformOptions = { unstable_preserveClassPrivate: true };

// Metro loads an imported module where a function first uses it, and relies on that for the rest of the function. It forgets
// that a default value or the arguments of an optional call may never be evaluated: the next use then fails. Taking each use
// for a conditional one makes each load the module if need be.
const { inlineRequiresPlugin } = metroPlugins;
Object.defineProperty(metroPlugins, 'inlineRequiresPlugin', {
  value: (babel) => inlineRequiresPlugin({ ...babel, types: { ...babel.types, isIfStatement: () => true } }),
});

module.exports = {
  transform: ({ options, ...file }) =>
    transformer.transform({ ...file, options: { ...options, customTransformOptions } }),
  getCacheKey: () => transformer.getCacheKey() + JSON.stringify(customTransformOptions),
};
