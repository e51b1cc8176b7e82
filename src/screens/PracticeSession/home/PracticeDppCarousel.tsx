/*
 * Shows problem sets as a row of cards, each with its topic, class, educator and a button that
 * fits the learner's progress. `dppTexts` derives the status line and the button's label from a
 * set, and `Card` draws them in the set's own colour. A press hands the whole set back to the
 * parent, which decides what to open. Nothing is fetched or stored here.
 */
import { isSetCompleted, setProgressText } from '@kovani/app/components/practice/practiceTexts';
import type { DppCard } from '@kovani/app/models/practice/topics';
import { readableColor } from '@kovani/app/theme/readableColor';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { CardCarousel } from '@kovani/app/ui-components/lists/CardCarousel';
import {
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** A set's status line and button. */
function dppTexts(card: DppCard) {
  const { sessionUid, status } = card;
  // `setProgressText` and `isSetCompleted` get the same object, so the status line and the button
  // can't disagree about whether a session exists.
  const progress = { ...card, hasSession: Boolean(sessionUid) };
  // Applies once a session exists: an unfinished set with status 0 can be resumed, and a completed
  // one or one with another status can just be viewed.
  const again = isSetCompleted(progress) || status !== 0 ? 'View' : 'Resume';
  // Without a session the label is "Start", whatever the status. The line may be empty, in which
  // case the card leaves it out.
  return { line: setProgressText(progress), button: sessionUid ? again : 'Start' };
}

interface Props {
  readonly data: readonly DppCard[];
  readonly sectionTitle?: string;
  readonly onDppCardButtonPress: (card: DppCard) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * The set's colour is used as it is for the bar, the disc and the dots. As text it is first made
 * readable on a light theme, while a dark theme keeps the text's default colour. The button is
 * filled for a set that hasn't been started and hollow afterwards, which draws the eye to new
 * sets.
 */
function Card({
  card,
  onPress,
}: {
  readonly card: DppCard;
  /**
   * Takes its type from the carousel's prop, so the two signatures stay the same.
   */
  readonly onPress: Props['onDppCardButtonPress'];
}) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { line, button } = dppTexts(card);
  const accent = { backgroundColor: card.color };
  return (
    <KvView style={styles.card}>
      <KvView style={[styles.bar, accent]} />
      <KvView style={[styles.row, styles.body]}>
        <KvView style={styles.texts}>
          <Span
            bold
            text={card.topicGroupName.toUpperCase()}
            style={[styles.group, !theme.dark && { color: readableColor(card.color, theme) }]}
          />
          <H3Bold text={card.className} numberOfLines={2} />
          <Span text={card.educatorName} numberOfLines={1} />
          {line !== '' && <Span text={line} />}
        </KvView>
        <KvView style={styles.portrait}>
          <KvView style={[styles.disc, accent]} />
          {card.avatar ? (
            <KvImage source={{ uri: card.avatar }} style={styles.avatar} />
          ) : (
            <Icon kvIcon name="graduation-cap" size="medium" color={card.color} />
          )}
          <KvView style={[styles.dot, styles.upperDot, accent]} />
          <KvView style={[styles.dot, styles.lowerDot, accent]} />
        </KvView>
      </KvView>
      <Divider />
      <KvView style={styles.row}>
        <Icon kvIcon name="people" size="mid" color="secondary" />
        <Span text={card.attempts ?? 'Learners attempted'} numberOfLines={1} style={styles.texts} />
        <Button
          type={card.sessionUid ? 'hollow' : 'fill'}
          label={button}
          style={styles.button}
          onPress={() => onPress(card)}
        />
      </KvView>
    </KvView>
  );
}

/** The daily practice problem sets that educators assign. */
export const PracticeDppCarousel = memo(function PracticeDppCarousel(props: Props) {
  // Because of `memo`, the parent should pass a stable list, handler and style; a new function on
  // each render would redraw the carousel each time.
  const { data, sectionTitle = 'Practice', onDppCardButtonPress, style } = props;
  // Returns nothing for an empty list, so that the heading doesn't stand alone.
  if (data.length === 0) return null;
  // A set without a uid is keyed by its class name, which then has to be unique in the list. A
  // single card takes the full width less one margin, and its own left margin balances that.
  // Several cards are narrower, which leaves room for the next one to show at the edge.
  return (
    <KvView style={style}>
      <SectionHeading text={sectionTitle} />
      <CardCarousel
        data={data}
        keyOf={({ uid, className }) => uid || className}
        itemWidth={T.SCREEN_WIDTH - (data.length === 1 ? T.SPACING_SMALL : 2 * T.SPACING_MID)}
        activeSlideAlignment="flex-start"
        renderItem={(card) => <Card card={card} onPress={onDppCardButtonPress} />}
      />
    </KvView>
  );
});

/**
 * Shared by the portrait's box and the disc behind it, so that the disc fills the box exactly.
 */
const PORTRAIT = T.SPACING_XXXXLARGE;

/**
 * The disc is a separate, absolutely placed view because its opacity would otherwise fade the
 * avatar too. `overflow: 'hidden'` on the card clips the coloured bar to the rounded corners.
 */
const sheets = themedSheets((colors) => ({
  card: {
    marginLeft: T.SPACING_SMALL,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
    overflow: 'hidden',
  },
  bar: { height: scaledSize(6) },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_XSMALL },
  body: { minHeight: scaledSize(120) },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  group: { fontSize: T.fontSize10, letterSpacing: scaledSize(1) },
  portrait: { width: PORTRAIT, height: PORTRAIT, alignItems: 'center', justifyContent: 'center' },
  disc: {
    position: 'absolute',
    width: PORTRAIT,
    height: PORTRAIT,
    borderRadius: PORTRAIT / 2,
    opacity: 0.15,
  },
  avatar: { width: T.SPACING_XXLARGE, height: T.SPACING_XXLARGE, borderRadius: T.SPACING_XXLARGE / 2 },
  dot: { position: 'absolute', width: 6, height: 6, borderRadius: 3 },
  upperDot: { top: 2, right: 4 },
  lowerDot: { bottom: 6, left: 0 },
  button: { width: scaledSize(104) },
}));
