import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { LinkifyIt } from 'linkify-it';
import { useMemo } from 'react';
import { Linking, Text } from 'react-native';

/** Compiling the finder's patterns holds up a class's start, and most messages don't need it. */
const MAY_HOLD_LINK = /\S[.@]\S|\/\//;

let finder: LinkifyIt | undefined;

/** A text whose links can be tapped. It takes its font from the text around it. */
export function LinkedText({ text }: { readonly text: string }) {
  const { BLUE } = usePlayerTheme();
  const links = useMemo(() => {
    if (!MAY_HOLD_LINK.test(text)) return [];
    finder ??= new LinkifyIt({ fuzzyLink: true });
    return finder.match(text) ?? [];
  }, [text]);
  return (
    <>
      {links.flatMap(({ index, raw, url }, at) => [
        text.slice(links[at - 1]?.lastIndex ?? 0, index),
        <Text
          key={index}
          accessibilityRole="link"
          style={{ color: BLUE, textDecorationLine: 'underline' }}
          onPress={() => Linking.openURL(url.replace(/\/$/, '')).catch(() => {})}
        >
          {raw}
        </Text>,
      ])}
      {text.slice(links.at(-1)?.lastIndex ?? 0)}
    </>
  );
}
