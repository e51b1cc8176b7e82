/*
 * Shows a story's text with its web addresses as tappable links, and folds it when it is long. The
 * text is split into plain and address parts inside one outer text element, so the line limit
 * applies to the whole. Whether it is unfolded is local state and starts as false.
 */
import { useState } from 'react';
import { KvText, KvTouchable, KvView, THEME_CONSTANTS as T, useKvTheme } from '../../primitives/KvPrimitives';
import { P } from '../../primitives/texts';

interface Props {
  readonly text: string;
  readonly onLinkPress: (address: string) => void;
}

/** What the author wrote: long texts open on demand, addresses lead where they say. */
export function StoryText({ text, onLinkPress }: Props) {
  const { textPrimary, blue } = useKvTheme().colors;
  const [isOpen, setOpen] = useState(false);
  // Either limit is enough: 241 characters on one line fold, and so do six short lines. Only typed
  // line breaks are counted, not lines made by wrapping.
  const isLong = text.length > LONG || text.split('\n').length > LINES;
  return (
    <KvView style={BOX}>
      <KvText
        numberOfLines={isLong && !isOpen ? LINES : undefined}
        ellipsizeMode="tail"
        style={[WRITING, { color: textPrimary }]}
      >
        {text.split(ADDRESS).map((part, index) =>
          index % 2 === 0 ? (
            part
          ) : (
            <KvText
              // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text stay in their places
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

/** Letters and lines that a story shows at first. */
const LONG = 240;
const LINES = 5;

/**
 * The single capture group makes `split` keep the addresses, at odd indexes; another group would
 * break the even and odd test in the render. The last character may not be punctuation, so a full
 * stop after an address stays in the plain text.
 */
const ADDRESS = /(https?:\/\/[^\s<>"]*[^\s<>".,;:!?)])/;

const BOX = { marginTop: T.SPACING_MINIMUM, paddingHorizontal: T.SPACING_SMALL };
const WRITING = {
  fontFamily: T.AVERTA_FONT_NORMAL,
  fontSize: T.P_SIZE,
  lineHeight: T.P_LINE_HEIGHT,
};
const MORE = { alignSelf: 'flex-start', marginTop: T.SPACING_MINIMUM } as const;
