/**
 * Types the one function that the bundle script takes from this package, with just the options it
 * passes. The import stays inside the block, since at the top level it would make this an
 * augmentation.
 */
declare module '@react-native/community-cli-plugin' {
  import type { ConfigT } from 'metro-config';

  export function unstable_buildBundleWithConfig(
    options: {
      platform: string;
      unstableTransformProfile: string;
      dev: boolean;
      minify: boolean;
      entryFile: string;
      bundleOutput: string;
      sourcemapOutput: string;
      assetsDest: string;
    },
    config: ConfigT,
  ): Promise<void>;
}
