import { vi } from 'vitest';
import type { Phone } from '../native/Phone';
import { dimensions, screenSize } from '../native/screen';
import type { ShadowNode } from './ShadowNode';
import type { ShadowTree } from './ShadowTree';

/** A text, or a part of it. */
type Wanted = string | RegExp;

/** How long, by the phone's clock, something may take to appear. */
const PATIENCE = 20_000;
const STEP = 250;
const TICK = 50;
const REACTION_TIME = 1000;
const KEYBOARD_HEIGHT = 280;

const isText = ({ kind }: ShadowNode) => kind === 'RCTText';
const isField = ({ kind }: ShadowNode) => kind === 'AndroidTextInput';

const matches = (wanted: Wanted, text: unknown) =>
  typeof text === 'string' && (typeof wanted === 'string' ? text === wanted : wanted.test(text));

/** What a learner sees and does. Time passes only while this waits. */
export class Screen {
  #typed = 0;
  #isLandscape = false;

  constructor(
    private readonly tree: ShadowTree,
    private readonly phone: Phone,
    private readonly problems: readonly string[],
  ) {}

  texts(): readonly string[] {
    return this.tree.nodes().flatMap((node) => (isText(node) && node.text()) || []);
  }

  /** The native views of this kind, such as "RCTVideo". */
  views(kind: string): readonly ShadowNode[] {
    return this.tree.nodes().filter((node) => node.kind === kind);
  }

  /** Waits for a native view of this kind. */
  seeView(kind: string): Promise<ShadowNode> {
    return this.until(() => this.views(kind).at(-1), kind);
  }

  async wait(milliseconds: number): Promise<void> {
    for (let left = milliseconds; left > 0; left -= TICK) {
      await vi.advanceTimersByTimeAsync(Math.min(left, TICK));
      await this.phone.settle();
    }
  }

  /** Lets time pass until there is a result. */
  async until<Result>(find: () => Result, description = String(find)): Promise<NonNullable<Result>> {
    for (let waited = 0; waited <= PATIENCE; waited += STEP) {
      const found = find();
      if (found) return found;
      await this.wait(STEP);
    }
    const state = [
      `The phone waited in vain for ${description}. It shows:`,
      ...this.texts(),
      ...this.problems,
    ];
    throw new Error(state.join('\n  '));
  }

  /** Waits until something reads, or is labelled, like this. */
  see(wanted: Wanted): Promise<ShadowNode> {
    return this.until(() => this.#find(wanted), String(wanted));
  }

  async seeNo(wanted: Wanted): Promise<void> {
    await this.until(() => !this.#find(wanted), `no ${wanted}`);
  }

  /** Waits until the screen reader is led to what is labelled like this. */
  async hear(wanted: Wanted): Promise<void> {
    const label = () => {
      const { accessibilityLabel, placeholder } = this.tree.focused?.props ?? {};
      return accessibilityLabel ?? placeholder;
    };
    await this.until(
      () => matches(wanted, label()),
      `the screen reader at ${wanted} instead of "${label()}"`,
    );
  }

  async tap(wanted: Wanted): Promise<void> {
    const find = () => this.until(() => this.#find(wanted, true), `${wanted} to tap`);
    await find();
    // Nobody taps what has just appeared, and the app ignores such taps.
    await this.wait(REACTION_TIME);
    const view = await find();
    const touch = { identifier: 0, pageX: 1, pageY: 1, locationX: 1, locationY: 1, target: view.tag };
    const event = () => ({ ...touch, timestamp: performance.now() });
    const down = event();
    this.tree.fire(view, 'topTouchStart', {
      ...down,
      touches: [down],
      changedTouches: [down],
      targetTouches: [down],
    });
    await this.wait(50);
    const up = event();
    this.tree.fire(view, 'topTouchEnd', { ...up, touches: [], changedTouches: [up], targetTouches: [] });
    await this.wait(STEP);
  }

  /** Presses as a screen reader does, without touching. */
  async press(wanted: Wanted): Promise<void> {
    const find = () => this.until(() => this.#find(wanted, true), `${wanted} to press`);
    await find();
    await this.wait(REACTION_TIME);
    const target = this.tree.pathTo(await find()).findLast(({ props }) => props.onClick);
    if (target) this.tree.fire(target, 'topClick');
    await this.wait(STEP);
  }

  /** The phone's back key. */
  async goBack(): Promise<void> {
    this.phone.emit('hardwareBackPress');
    await this.wait(STEP);
  }

  /** Replaces the text of a field, which is found by its placeholder or label. */
  async type(field: Wanted, text: string): Promise<void> {
    const find = () =>
      this.tree
        .nodes()
        .findLast(
          (node) =>
            isField(node) &&
            [node.props.placeholder, node.props.accessibilityLabel].some((one) => matches(field, one)),
        );
    const view = await this.until(find, `a field "${field}"`);
    this.tree.fire(view, 'topFocus');
    this.tree.fire(view, 'topChange', { text, eventCount: ++this.#typed });
    await this.wait(STEP);
  }

  /** Scrolls until something that reads, or is labelled, like this is in sight. */
  async scrollTo(wanted: Wanted): Promise<void> {
    this.tree.scrollTo(await this.see(wanted));
    await this.wait(STEP);
  }

  /** Turns the phone. */
  turn(isLandscape: boolean): void {
    if (isLandscape === this.#isLandscape) return;
    this.#isLandscape = isLandscape;
    this.tree.resizeWindow(screenSize(isLandscape));
    this.phone.emit('didUpdateDimensions', dimensions(isLandscape));
  }

  /** Up to Android 14, the keyboard makes the windows lower. */
  async openKeyboard(): Promise<void> {
    const full = screenSize(this.#isLandscape);
    const height = full.height - KEYBOARD_HEIGHT;
    this.tree.resizeWindow({ ...full, height });
    const endCoordinates = { screenX: 0, screenY: height, width: full.width, height: KEYBOARD_HEIGHT };
    this.phone.emit('keyboardDidShow', { endCoordinates, duration: 0, easing: 'keyboard' });
    await this.wait(STEP);
  }

  /** The last view that matches, since later ones lie on top. */
  #find(wanted: Wanted, isForTap = false): ShadowNode | undefined {
    return this.tree
      .nodes()
      .findLast(
        (node) =>
          (matches(wanted, node.props.accessibilityLabel) ||
            (isText(node) && matches(wanted, node.text()))) &&
          this.tree.hasRoom(node) &&
          (!isForTap || this.#takesTaps(node)),
      );
  }

  #takesTaps(node: ShadowNode): boolean {
    const path = this.tree.pathTo(node);
    return (
      path.some(({ props }) => props.onClick) && !path.some(({ props }) => props.pointerEvents === 'none')
    );
  }
}
