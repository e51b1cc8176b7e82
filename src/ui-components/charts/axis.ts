/** About `count` round values, ascending, that cover 0 and all of `values`. */
export function axisTicks(values: readonly number[], count = 5): number[] {
  const [lowest, highest] = [Math.min(0, ...values), Math.max(0, ...values)];
  // At least 1, which keeps the steps whole.
  const rough = Math.max(1, (highest - lowest) / count);
  const magnitude = 10 ** Math.floor(Math.log10(rough));
  // A highest value of 37 gives a rough step of 7.4; 1, 2 and 5 are too small, so the step is 10
  // and the ticks run from 0 to 40.
  const step = magnitude * ([1, 2, 5].find((factor) => factor * magnitude >= rough) ?? 10);
  const first = Math.floor(lowest / step);
  // Guarantees two ticks, even if all values are 0.
  const last = Math.max(first + 1, Math.ceil(highest / step));
  return Array.from({ length: last - first + 1 }, (_, index) => (first + index) * step);
}
