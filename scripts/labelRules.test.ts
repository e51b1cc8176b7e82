/*
 * Runs `findLabelFaults` on short pieces of markup and compares only the number of faults, not
 * their wording.
 */
import { expect, it } from 'vitest';
import { findLabelFaults } from './labelRules';

// The last row expects none, since the expression in braces might render a text.
it.each([
  ['<KvTouchable onPress={() => go()}>\n  <Icon name="close" />\n</KvTouchable>', 1],
  ['<Pressable><View style={box}><PlayerIcon /></View></Pressable>', 1],
  ['<Button icon="share" onPress={() => go()} />', 1],
  ['<Button icon="share" label="Share" />', 0],
  ['<KvTouchable accessibilityLabel="Close"><Icon /></KvTouchable>', 0],
  ['<KvTouchable><Icon /><P text="Close" /></KvTouchable>', 0],
  ['<KvTouchable><Icon />{children}</KvTouchable>', 0],
])('checks %s', (source, faults) => {
  expect(findLabelFaults('Page.tsx', source)).toHaveLength(faults);
});
