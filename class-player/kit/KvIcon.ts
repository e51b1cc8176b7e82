/** One glyph of the product's icon font by `name`, at `size`, in `color`. */
export { KvIcon } from '@kovani/platform/ui/iconFont';
