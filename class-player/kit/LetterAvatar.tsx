/*
 * Draws a square or round avatar with the initial of a name, and lays the image over it when there
 * is one. The background colour is computed from the name, and the initial's colour is chosen to
 * contrast with it. Because the letter stays underneath, it shows while the image loads or if it
 * fails.
 */
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { firstCharacter } from '@kovani/platform/text/characters';
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { KvTextUnscaled } from './KvText';

/**
 * Fills in for an undefined name. For null or an empty string it supplies just the initial.
 */
const DEFAULT_NAME = 'Pemla User';

const PALETTE = [
  '#838383',
  '#6c79c5',
  '#8e44ad',
  '#e67e22',
  '#e74c3c',
  '#1a71bc',
  '#2c3e50',
  '#b4a996',
  '#feba02',
  '#331e54',
  '#71685f',
] as const;

/** The dark theme's initial would be unreadable on these. */
const DARKEST: readonly unknown[] = ['#2c3e50', '#331e54'];

/** The same name always gets the same colour; a missing name gets an arbitrary one. */
function getAvatarColor(name: string | null): string | undefined {
  if (!name) return PALETTE[Math.floor(Math.random() * PALETTE.length)];
  // Adds up the UTF-16 codes and squares the remainder to get an index. "Ab" gives 65 + 98 = 163,
  // 163 % 11 = 9 and 81 % 11 = 4, so the fifth colour.
  let sum = 0;
  for (let at = 0; at < name.length; at++) sum += name.charCodeAt(at);
  return PALETTE[(sum % PALETTE.length) ** 2 % PALETTE.length];
}

interface Props {
  readonly size?: number;
  readonly name?: string | null;
  readonly avatar?: string | null;
  readonly opacity?: number;
  readonly circle?: boolean;
  readonly greyscale?: boolean;
}

/** An avatar image that falls back to the name's initial on a coloured background. */
export function LetterAvatar({
  size = 24,
  name = DEFAULT_NAME,
  avatar,
  opacity = 1,
  circle = false,
  greyscale = false,
}: Props) {
  const { BODY_BG, WHITE } = usePlayerTheme();
  // Held in state so that a nameless avatar keeps its arbitrary colour from one render to the
  // next.
  const [anyColor] = useState(() => getAvatarColor(null));
  const initial = firstCharacter(name || DEFAULT_NAME);
  const backgroundColor = name ? getAvatarColor(name) : anyColor;
  const color = DARKEST.includes(backgroundColor) ? WHITE : BODY_BG;
  // Two thirds of the box: 16 for a size of 24. The line height equals the full size, which
  // centres the letter vertically.
  const fontSize = (size * 2) / 3;
  return (
    <View
      aria-hidden
      style={[
        STYLES.box,
        {
          width: size,
          height: size,
          borderRadius: circle ? size / 2 : 4,
          backgroundColor,
          opacity,
        },
      ]}
    >
      <KvTextUnscaled style={{ fontSize, lineHeight: size, color }}>{initial.toUpperCase()}</KvTextUnscaled>
      {avatar ? (
        <Image source={{ uri: avatar }} style={[StyleSheet.absoluteFill, greyscale && STYLES.grey]} />
      ) : null}
    </View>
  );
}

/**
 * `overflow` clips the image to the rounded corners of the box.
 */
const STYLES = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  grey: { filter: 'grayscale(1)' },
});
