import { hasNativeDriver } from '@kovani/platform/nativeDriver';
import { createContext, memo, type ReactNode, useContext, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvAnimated, KvAnimatedView, KvView, useKvTheme } from '../KvPrimitives';

interface Props<Row> {
  readonly id: string;
  readonly item: Row;
  readonly index: number;
  readonly draw: (item: Row, index: number) => ReactNode;
  /** The rows that have been on the screen before. */
  readonly shown: Set<string>;
  /** Draws the row anew when it changes. */
  readonly extraData: unknown;
}

function FadingRow<Row>({ id, item, index, draw, shown }: Props<Row>) {
  const [opacity] = useState(() => (shown.has(id) ? undefined : new KvAnimated.Value(0)));
  useEffect(() => {
    if (!opacity) return undefined;
    shown.add(id);
    const fade = KvAnimated.timing(opacity, {
      toValue: 1,
      duration: 500,
      // The next rows need not wait for it.
      isInteraction: false,
      useNativeDriver: hasNativeDriver,
    });
    fade.start();
    return () => fade.stop();
  }, [opacity, shown, id]);
  return <KvAnimatedView style={opacity && { opacity }}>{draw(item, index)}</KvAnimatedView>;
}

/** A row that fades in when it first shows, and is drawn again only when something of its own changes. */
export const ListRow = memo(FadingRow) as typeof FadingRow;

export const SeparatorStyle = createContext<StyleProp<ViewStyle>>(undefined);

export function Separator() {
  const { colors } = useKvTheme();
  return <KvView style={[{ height: 1, backgroundColor: colors.divider }, useContext(SeparatorStyle)]} />;
}
