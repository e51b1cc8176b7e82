/**
 * Lets TypeScript accept imports of `.mp3` files, typed as strings.
 */
declare module '*.mp3' {
  const asset: string;
  export default asset;
}
