import type { ThemeRecord } from '@kovani/app/theme/KvTheme';
import { sameValue } from '@kovani/app/utils/sameValue';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffect, useMemo, useRef, useState } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import {
  KvStyleSheet,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { Blocks } from './Blocks';
import type { Block } from './blockTypes';
import type { Look, TableStyle } from './look';
import { RecentMap } from './RecentMap';
import { readHtml } from './readHtml';

interface Props {
  readonly html?: string | null;
  readonly baseFontStyle?: StyleProp<TextStyle>;
  /** Overrides the base style's text colour. */
  readonly customFontColor?: string;
  readonly imagesMaxWidth?: number;
  /** Makes images other than formulas pressable. */
  readonly onImageClicked?: (url: string) => void;
  /** It lies in a pressable row, such as an option, which screen readers call by what it shows. */
  readonly namesRow?: boolean;
  /** Called for a press outside images and links. Without it the press goes to the parent. */
  readonly onPress?: () => void;
  /** The background behind the content. */
  readonly parentBgMode?: Background;
  readonly htmlTableContentStyle?: TableStyle;
  readonly style?: StyleProp<ViewStyle>;
  readonly testId?: string;
}

type Background = 'bg' | 'cardBg';

/** Renders HTML from the server: questions, options, solutions, passages, instructions. */
export function HtmlContent(props: Props) {
  const { html, onPress, style, testId } = props;
  const theme = useKvTheme();
  const openPicture = useLatest(props.onImageClicked);
  const look = useUnchanged(makeLook(props, theme, openPicture));
  const content = useMemo(() => <Blocks blocks={read(html ?? '')} look={look} />, [html, look]);
  if (!onPress) return <KvView style={[STYLES.content, style]}>{content}</KvView>;
  return (
    <KvTouchable onPress={onPress} style={[STYLES.content, style]} testId={testId}>
      {content}
    </KvTouchable>
  );
}

const STYLES = { content: { rowGap: T.SPACING_TINY } };

const contents = new RecentMap<readonly Block[]>(200);

function read(html: string): readonly Block[] {
  const blocks = contents.get(html) ?? readHtml(html);
  contents.set(html, blocks);
  return blocks;
}

/** A stable callback that calls the latest `call`; undefined while there is none. */
function useLatest<Value>(call: ((value: Value) => void) | undefined) {
  const latest = useRef(call);
  useEffect(() => {
    latest.current = call;
  });
  const [callLatest] = useState(() => (value: Value) => latest.current?.(value));
  return call && callLatest;
}

/** Returns the previous reference while the value is deeply equal, to avoid re-renders. */
function useUnchanged<Value>(value: Value): Value {
  const [kept, keep] = useState(value);
  if (sameValue(kept, value)) return kept;
  keep(value);
  return value;
}

function makeLook(props: Props, { dark, colors }: ThemeRecord, openPicture: Look['openPicture']): Look {
  const { customFontColor, parentBgMode = 'bg', imagesMaxWidth, htmlTableContentStyle } = props;
  const base = KvStyleSheet.flatten(props.baseFontStyle) ?? {};
  const { fontSize = T.P_SIZE, lineHeight = Math.max(T.SPACING_MEDIUM, fontSize * 1.5) } = base;
  const color = customFontColor ?? base.color ?? colors.heading;
  return {
    text: { fontFamily: T.AVERTA_FONT_NORMAL, ...base, fontSize, lineHeight, color },
    markerColor: customFontColor ?? colors.heading,
    linkColor: customFontColor ?? colors.blue,
    lineColor: colors.dividerDark,
    codeBackground: colors.cardBgV1,
    pictureLimit: imagesMaxWidth ?? T.SCREEN_WIDTH - scaledSize(64),
    pictureFilter: dark ? DARK_FILTERS[parentBgMode] : undefined,
    tableStyle: htmlTableContentStyle,
    openPicture,
    namesRow: props.namesRow || props.onPress !== undefined,
  };
}

/** Invert lightness but keep hues, so that an image's background roughly matches the content's. */
const DARK_FILTERS: Readonly<Record<Background, string>> = {
  bg: 'invert(1) hue-rotate(180deg) saturate(0.9) contrast(0.84)',
  cardBg: 'invert(1) hue-rotate(180deg) saturate(0.9) contrast(0.75)',
};
