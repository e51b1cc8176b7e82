import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { LinkifyIt } from 'linkify-it';
import { useMemo } from 'react';
import { Linking, Text } from 'react-native';

let finder: LinkifyIt | undefined;

/** A text whose links can be tapped. It takes its font from the text around it. */
export function LinkedText({ text }: { readonly text: string }) {
  const { BLUE } = usePlayerTheme();
  const links = useMemo(() => {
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
