import type { Scope } from '@kovani/class-player/utils/Scope';
import { takeBreaks } from '@kovani/class-player/utils/takeBreaks';
import { parseJson } from '@kovani/platform/read';

/** Where one list of events ends and the next begins, however the file is indented. */
const SEAM = /\}\s*\]\s*,\s*\[/;

function eventsOf(body: unknown): readonly unknown[] {
  if (body === undefined) throw new SyntaxError('The event file is not JSON');
  const lists = Array.isArray(body) ? body.filter(Array.isArray) : [];
  if (lists.length > 0 || (Array.isArray(body) && body.length === 0)) return lists.flat();
  throw new Error('The event file is not a list of lists');
}

/**
 * The raw events of an event file, which has a list for each minute. Those of a long class are many megabytes, so they
 * are parsed list by list. Rejects any other form. Stops early if the class is closed.
 */
export async function readEventFile(
  text: string,
  scope?: Pick<Scope, 'isDisposed'>,
): Promise<readonly unknown[]> {
  const events: unknown[] = [];
  const takeBreak = takeBreaks();
  const [seam = ''] = SEAM.exec(text) ?? [];
  let start = 0;
  let shortest = 0;
  do {
    const seamAt = seam ? text.indexOf(seam, start + shortest) : -1;
    const isLast = seamAt < 0;
    const end = isLast ? text.length : seamAt + seam.indexOf(',');
    const lists = parseJson(`${start > 0 ? '[' : ''}${text.slice(start, end)}${isLast ? '' : ']'}`);
    if (lists === undefined && !isLast) {
      // The seam lies within an event. Each step is twice as long as the last, or a damaged file would take for ever.
      shortest = 2 * (end - start);
    } else {
      for (const event of eventsOf(lists)) events.push(event);
      start = end + 1;
      shortest = 0;
    }
    await takeBreak();
  } while (start < text.length && !scope?.isDisposed);
  return events;
}
