/**
 * Half the diameter rounds a square fully: 40 gives radius 20.
 */
export const circle = (diameter: number) => ({
  width: diameter,
  height: diameter,
  borderRadius: diameter / 2,
});
