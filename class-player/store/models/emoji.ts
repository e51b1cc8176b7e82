import { readText, type UnknownRecord } from '@kovani/platform/read';

/** One of the class's reactions. It is drawn as `pngUrl`, `url` or `text`, and recognised by `url` or `oldUrl`. */
export interface Emoji {
  readonly url: string;
  readonly pngUrl: string;
  readonly oldUrl: string;
  readonly name: string;
  readonly text: string;
}

export interface ActiveGroup {
  readonly emoji: Emoji;
  readonly count: number;
  /** The learner's own reaction is among them. */
  readonly shouldHighlight: boolean;
}

export const readEmoji = ({
  url,
  pngUrl,
  oldUrl,
  name,
  text,
}: Partial<Record<keyof Emoji, unknown>> | UnknownRecord): Emoji => ({
  url: readText(url),
  pngUrl: readText(pngUrl),
  oldUrl: readText(oldUrl),
  name: readText(name),
  text: readText(text),
});

/** The default reactions are characters; their `url` only identifies them. */
export const GROUP_ARR: readonly Emoji[] = Object.entries({
  Claps: '👏',
  Like: '👍',
  Love: '❤️',
  Fire: '🔥',
  Laugh: '😂',
  Thinking: '🤔',
}).map(([name, text]) => readEmoji({ name, text, url: `emoji:${name.toLowerCase()}` }));

export const pictureOf = ({ pngUrl, url }: Emoji): string | undefined =>
  [pngUrl, url].find((picture) => /^https?:/.test(picture));

export const isEmojiAt = (emoji: Emoji, url: string): boolean =>
  url !== '' && (emoji.url === url || emoji.oldUrl === url);

export const EmojiGroupUtil = {
  getDefaultActiveGroupList: (emojis: readonly Emoji[]): readonly ActiveGroup[] =>
    emojis.map((emoji) => ({ emoji, count: 0, shouldHighlight: false })),

  updateActiveGroup({ url }: Emoji, shouldHighlight: boolean, groups: readonly ActiveGroup[]) {
    const hit = groups.find(({ emoji }) => isEmojiAt(emoji, url));
    if (!hit) return groups;
    const raised = { ...hit, count: hit.count + 1, shouldHighlight: hit.shouldHighlight || shouldHighlight };
    return groups.map((group) => (group === hit ? raised : group));
  },

  /** The first emoji is the one that shows while the picker is closed. */
  rearrangeEmojis(emojis: readonly Emoji[]): readonly Emoji[] {
    const claps = emojis.find(({ name }) => name === 'Claps');
    return claps ? [claps, ...emojis.filter(({ name }) => name !== 'Claps')] : emojis;
  },
};
