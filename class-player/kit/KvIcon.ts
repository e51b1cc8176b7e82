/** Renders a glyph of the product's icon font. */
export { KvIcon } from '@kovani/platform/ui/iconFont';
