const TOUCHABLES = /<(KvTouchable|TouchableOpacity|Pressable)\b/g;
const ICON = /^(?:\w*Icon|KvImage|Image|Svg)$/;
const WRAPPER = /^(?:Kv)?(?:Animated)?View$/;
/** A spread may bring the label, so it counts as one. */
const LABEL = /accessibilityLabel|aria-label|aria-hidden|accessible=\{false\}|\{\.\.\./;

/** The position after the tag that starts at `start`; a `>` inside braces doesn't end it. */
function endOfTag(source: string, start: number): number {
  let depth = 0;
  for (let position = start; position < source.length; position += 1) {
    const character = source[position];
    if (character === '{') depth += 1;
    else if (character === '}') depth -= 1;
    else if (character === '>' && depth === 0) return position + 1;
  }
  return source.length;
}

/** Whether the element at `start` holds icons and plain views only, and none of them has a label. */
function isUnlabelledIconButton(source: string, start: number, name: string): boolean {
  let position = endOfTag(source, start);
  if (source[position - 2] === '/') return false;
  let hasIcon = false;
  for (;;) {
    const [, space, closing, child = ''] =
      /^(\s*)<(\/?)(\w+)/.exec(source.slice(position, position + 200)) ?? [];
    if (space === undefined) return false;
    if (closing && child === name) return hasIcon && !LABEL.test(source.slice(start, position));
    if (!ICON.test(child) && !WRAPPER.test(child)) return false;
    hasIcon ||= ICON.test(child);
    position = endOfTag(source, position);
  }
}

/** Finds buttons that show only an icon and give screen readers nothing to say. */
export function findLabelFaults(file: string, source: string): string[] {
  const touchables = [...source.matchAll(TOUCHABLES)].filter(({ index, 1: name = '' }) =>
    isUnlabelledIconButton(source, index, name),
  );
  const buttons = [...source.matchAll(/<Button\b/g)].filter(({ index }) => {
    const tag = source.slice(index, endOfTag(source, index));
    return /\sicon=/.test(tag) && !/\slabel=/.test(tag);
  });
  return [...touchables, ...buttons].map(({ index }) => {
    const line = source.slice(0, index).split('\n').length;
    return `${file}:${line}: a button that shows only an icon needs a label for screen readers`;
  });
}
