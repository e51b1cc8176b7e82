/** Measured lengths that differ by less than a point need no new layout. */
export const isLayoutDimensionSame = (one: number, other: number): boolean => Math.abs(one - other) < 1;
