/**
 * Lets TypeScript accept imports of `.webp` files, typed as strings.
 */
declare module '*.webp' {
  const asset: string;
  export default asset;
}
