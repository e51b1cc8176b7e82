/** Puts the phone's clock ahead, or back; the sample service keeps its own. */
export function movePhoneClock(minutes: number): void {
  const RealDate = Date;
  const now = () => RealDate.now() + minutes * 60_000;
  globalThis.Date = new Proxy(RealDate, {
    construct: (_date, given) =>
      given.length > 0 ? Reflect.construct(RealDate, given) : new RealDate(now()),
    get: (_date, name) => (name === 'now' ? now : Reflect.get(RealDate, name)),
  });
}
