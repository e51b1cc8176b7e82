/*
 * Draws one numbered row with a name, up to two lines of small text and either a Start button or a
 * lock. The same row serves the special kinds of practice on the coloured block and the plain
 * topics below it, with headerItem switching the colours. It keeps no state and hands the pressed
 * item back to its parent.
 */
import { getSubtext } from '@kovani/app/components/practice/practiceTexts';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventRedirection,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import type { PracticeItem } from './topicItems';

interface Props<Item> {
  readonly item: Item;
  readonly index: number;
  readonly themeColor: string;
  /** It is shown on the coloured top block. */
  readonly headerItem?: boolean;
  readonly isLocked?: boolean;
  readonly isFreeUser?: boolean;
  readonly subSystemText?: string;
  /**
   * Receives the very item passed in, with its full type, so the parent needs no lookup by uid.
   */
  readonly onStartPress: (item: Item) => void;
  /**
   * Without this handler the lock is still drawn but disabled.
   */
  readonly onLockPress?: () => void;
  readonly handleEvent: EventRedirection;
}

function Row<Item extends PracticeItem>(props: Props<Item>) {
  const { item, headerItem, subSystemText, onLockPress } = props;
  const { dark } = useKvTheme();
  const onColor = headerItem && styles.white;
  // Free learners see the number of questions. For others the item's own subtext wins, and
  // getSubtext is the fallback when it is null or undefined; an empty result draws no line.
  const subtext = props.isFreeUser
    ? formatUtils.pluralize(item.total_question_count, 'question')
    : (item.subtext ?? getSubtext(item));
  // The index counts from 0 and the shown position from 1, so index 0 is drawn as 1.
  return (
    <KvView style={styles.row}>
      <P text={props.index + 1} style={[styles.position, onColor]} />
      <KvView style={styles.texts}>
        <H3 text={item.name} style={[styles.name, onColor]} testId="practice_topic_session_type_title" />
        {subSystemText ? <Span text={subSystemText} /> : null}
        {subtext ? <Span text={subtext} style={onColor} /> : null}
      </KvView>
      {props.isLocked ? (
        <KvTouchable
          aria-label={`Unlock ${item.name}`}
          disabled={!onLockPress}
          style={styles.lock}
          onPress={onLockPress}
        >
          <Icon kvIcon name="lock" size="mid_save" color="heading" />
        </KvTouchable>
      ) : (
        <Button
          label="Start"
          type={headerItem ? 'fill' : 'hollow'}
          // The topics' colours are too dim for text on a dark page.
          themeColor={dark && !headerItem ? undefined : props.themeColor}
          style={styles.button}
          textStyle={[styles.label, onColor]}
          onPress={() => props.onStartPress(item)}
          uiKey="concept_item"
          eventData={item.dataKey}
          eventRedirection={props.handleEvent}
          testId="practice_topic_session_start_button"
        />
      )}
    </KvView>
  );
}

/**
 * memo loses the type parameter, and the cast restores it. Without it, onStartPress would no
 * longer be tied to the type of the item.
 */
export const PracticeTopologyItem = memo(Row) as typeof Row;

const styles = {
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_SMALL },
  position: { alignSelf: 'flex-start', minWidth: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_DWARF },
  name: { lineHeight: T.P_LINE_HEIGHT },
  white: { color: T.COLOR_WHITE },
  lock: { width: scaledSize(80), alignItems: 'center', paddingVertical: T.SPACING_TINY },
  button: { width: scaledSize(80) },
  label: { fontSize: T.H4_SIZE },
} as const;
