import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';

interface Props {
  readonly text: string;
  readonly onLinkPress: (url: string) => void;
}

/** Story text: long text is collapsed until expanded, and URLs become links. */
export function StoryText({ text, onLinkPress }: Props) {
  const { textPrimary, blue } = useKvTheme().colors;
  const [isOpen, setOpen] = useState(false);
  const isLong = text.length > LONG || text.split('\n').length > LINES;
  return (
    <KvView style={BOX}>
      <KvText
        numberOfLines={isLong && !isOpen ? LINES : undefined}
        ellipsizeMode="tail"
        style={[WRITING, { color: textPrimary }]}
      >
        {text.split(URL_PATTERN).map((part, index) =>
          index % 2 === 0 ? (
            part
          ) : (
            <KvText
              // biome-ignore lint/suspicious/noArrayIndexKey: text segments never reorder
              key={index}
              accessibilityRole="link"
              onPress={() => onLinkPress(part)}
              style={{ color: blue }}
            >
              {part}
            </KvText>
          ),
        )}
      </KvText>
      {isLong && (
        <KvTouchable hitSlop={T.SPACING_XSMALL} onPress={() => setOpen(!isOpen)} style={MORE}>
          <P bold text={isOpen ? 'Show less' : 'Show more'} />
        </KvTouchable>
      )}
    </KvView>
  );
}

/** Character and line limits of the collapsed text. */
const LONG = 240;
const LINES = 5;

/** Stops at the full stops, commas and question marks of Hindi and Urdu, and before other punctuation at the end. */
const URL_PATTERN = /(https?:\/\/[^\s<>"।॥۔،؛؟]*(?:[^\s<>"\p{P}]|[/#%&@*_-]))/u;

const BOX = { marginTop: T.SPACING_MINIMUM, paddingHorizontal: T.SPACING_SMALL };
const WRITING = {
  fontFamily: T.AVERTA_FONT_NORMAL,
  fontSize: T.P_SIZE,
  lineHeight: T.P_LINE_HEIGHT,
};
const MORE = { alignSelf: 'flex-start', marginTop: T.SPACING_MINIMUM } as const;
