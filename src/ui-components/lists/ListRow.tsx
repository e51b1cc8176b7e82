import { Motion, type Movement } from '@kovani/platform/ui/Motion';
import { createContext, memo, type ReactNode, useContext, useEffect, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvView, useKvTheme } from '../primitives/KvPrimitives';

interface Props<Row> {
  readonly id: string;
  readonly item: Row;
  readonly index: number;
  readonly renderContent: (item: Row, index: number) => ReactNode;
  /** Keys of the rows that have already been shown. */
  readonly shown: Set<string>;
  /** Re-renders the row when it changes. */
  readonly extraData: unknown;
}

const FADE_IN: Movement = { milliseconds: 500, opacity: [0, 1] };

function FadingRow<Row>({ id, item, index, renderContent, shown }: Props<Row>) {
  const [isNew] = useState(() => !shown.has(id));
  useEffect(() => void shown.add(id), [shown, id]);
  const row = renderContent(item, index);
  return isNew ? <Motion movement={FADE_IN}>{row}</Motion> : <KvView>{row}</KvView>;
}

/** A memoised row that fades in the first time it is shown. */
export const ListRow = memo(FadingRow) as typeof FadingRow;

export const SeparatorStyle = createContext<StyleProp<ViewStyle>>(undefined);

export function Separator() {
  const { colors } = useKvTheme();
  return <KvView style={[{ height: 1, backgroundColor: colors.divider }, useContext(SeparatorStyle)]} />;
}
