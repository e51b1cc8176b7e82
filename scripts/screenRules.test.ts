/*
 * Runs findScreenFaults on small in-memory sources. A row pairs a parent and one member with the
 * replacement that the message must end in, or with undefined where no fault is expected.
 */
import { expect, it } from 'vitest';
import { findScreenFaults } from './screenRules';

/**
 * The type parameters contain an extends of their own, so the parent BaseScreen is found only by
 * tracking bracket depth.
 */
const feed = 'export abstract class Feed<P extends Props = Props> extends BaseScreen<\n  P\n> {\n}\n';

it.each([
  ['BaseScreen<Props>', 'override componentDidMount() {}', 'onScreenMount'],
  ['BaseScreen', 'override readonly componentWillUnmount = () => {};', 'onScreenUnmount'],
  ['Feed', 'override render() {}', 'renderScreen'],
  ['BaseScreen', 'protected override renderScreen() {}', undefined],
  ['BaseScreen', 'override componentDidUpdate() {}', undefined],
  ['Component<Props>', 'override componentDidMount() {}', undefined],
])('checks a subclass of %s with "%s"', (parent, member, replacement) => {
  // Card extends Component directly, so its render must not be reported.
  const card = 'class Card extends Component {\n  override render() {}\n}\n';
  const sources = new Map([
    ['src/Page.tsx', `class Page extends ${parent} {\n  ${member}\n}\n${card}`],
    ['src/Feed.tsx', feed],
  ]);
  expect(findScreenFaults(sources)).toEqual(
    replacement ? [expect.stringMatching(`^src/Page.tsx: Page .* ${replacement}$`)] : [],
  );
});
