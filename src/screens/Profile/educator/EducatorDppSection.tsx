/*
 * Lists an educator's practice sets for one goal, each as a card with a thumbnail, texts and a
 * button. Whether the learner is a free user is decided outside and passed down; it selects the
 * press handler for the section, the button's look and the thumbnail. Nothing is stored here:
 * presses go back to the parent together with the goal's id.
 */
import { setProgressText } from '@kovani/app/components/practice/practiceTexts';
import type { DppSection, DppSet } from '@kovani/app/store/slices/profile';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  type EventRedirection,
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { dppButton } from './dppSets';

interface Props {
  /**
   * Its `id` is what the callbacks below receive as `goalUid`.
   */
  readonly dppData: DppSection;
  /** The learner has no plan for the goal. */
  readonly isFreeUser: boolean;
  readonly showHeader?: boolean;
  readonly onDppCardPress: (set: DppSet, goalUid: string) => void;
  readonly onSubscriptionClick: (set: DppSet, goalUid: string) => void;
  readonly onSeeAllPress: (goalUid: string) => void;
  readonly eventRedirection?: EventRedirection;
}

export function EducatorDppSection(props: Props) {
  const { dppData, isFreeUser, showHeader, onSeeAllPress, eventRedirection } = props;
  // Chosen once for the whole section, so all of its cards lead to the same kind of action. A free
  // user's press goes to `onSubscriptionClick` and never to `onDppCardPress`.
  const onPress = isFreeUser ? props.onSubscriptionClick : props.onDppCardPress;
  // The key falls back to the title when a set has an empty uid, so titles must differ among such
  // sets. Without sets the "see all" button is left out, though the header may still show.
  return (
    <KvView style={STYLES.section}>
      {showHeader && <H3 text={`Practice for ${dppData.name}`} />}
      {dppData.dpp.map((set) => (
        <EducatorDppCard
          key={set.uid || set.title}
          set={set}
          isFreeUser={isFreeUser}
          onPress={() => onPress(set, dppData.id)}
        />
      ))}
      {dppData.dpp.length > 0 && (
        <ButtonRow>
          <Button
            type="hollow"
            size="fullWidth"
            label="See all practices"
            uiKey="dpp_see_all"
            eventRedirection={eventRedirection}
            onPress={() => onSeeAllPress(dppData.id)}
          />
        </ButtonRow>
      )}
    </KvView>
  );
}

interface CardProps {
  readonly set: DppSet;
  readonly isFreeUser: boolean;
  readonly onPress: () => void;
}

function EducatorDppCard({ set, isFreeUser, onPress }: CardProps) {
  const { colors } = useKvTheme();
  // Only null or undefined brings in the theme's blue. The result colours the subject line as well
  // as the thumbnail, which keeps the two matched.
  const color = set.color ?? colors.blue;
  // An empty text means that there is no progress to show, and the line is then left out instead
  // of taking up a gap in the column.
  const progress = setProgressText(set);
  // `onPress` stands after the spread of `dppButton`, so the card's handler wins over any that the
  // spread might bring.
  return (
    <KvView style={STYLES.card}>
      <DppThumbnail avatar={set.avatar} bgColor={color} isFreeUser={isFreeUser} />
      <KvView style={STYLES.texts}>
        <Span bold text={set.subject.toUpperCase()} style={{ color }} />
        <P bold color="primary" text={set.title} numberOfLines={1} />
        {set.courseName ? <Span text={set.courseName} numberOfLines={1} /> : null}
        {progress !== '' && <Span text={progress} />}
        <KvView style={STYLES.button}>
          <Button size="small" {...dppButton(set, isFreeUser)} onPress={onPress} />
        </KvView>
      </KvView>
    </KvView>
  );
}

interface ThumbnailProps {
  readonly avatar: string;
  readonly bgColor: string;
  readonly isFreeUser: boolean;
}

function DppThumbnail({ avatar, bgColor: backgroundColor, isFreeUser }: ThumbnailProps) {
  // The lock replaces the whole thumbnail, so the avatar and the colour have no effect for a free
  // user.
  if (isFreeUser) return <Picture name="locked" size={T.SPACING_XXLARGE} />;
  // Later siblings are painted over earlier ones: tinted disc, large bubble, picture, small
  // bubble. The tint is a view of its own because opacity on a shared parent would fade the
  // picture too.
  return (
    <KvView style={STYLES.thumbnail}>
      <KvView style={[STYLES.disc, { backgroundColor, opacity: 0.15 }]} />
      <KvView style={[STYLES.largeBubble, { backgroundColor }]} />
      {avatar ? (
        <KvImage source={{ uri: avatar }} style={STYLES.disc} />
      ) : (
        <Picture name="practice" size={DISC} style={STYLES.disc} />
      )}
      <KvView style={[STYLES.smallBubble, { backgroundColor }]} />
    </KvView>
  );
}

/**
 * Must stay above `STYLES`, which reads it while the module loads; below it, the read would throw.
 */
const DISC = scaledSize(48);

/**
 * `disc` is used for both the tint and the picture, so they cover the same circle. The small
 * bubble starts at half the disc's height: a `DISC` of 48 puts its top at 24.
 */
const STYLES = {
  section: { padding: T.SPACING_SMALL, gap: T.SPACING_MEDIUM },
  card: { flexDirection: 'row', gap: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_DWARF },
  button: { flexDirection: 'row', marginTop: T.SPACING_TINY },
  thumbnail: { width: T.SPACING_XXLARGE, height: T.SPACING_XXLARGE },
  disc: { ...circle(DISC), position: 'absolute', left: T.SPACING_DWARF_MAX, top: T.SPACING_MINIMUM },
  largeBubble: {
    ...circle(T.SPACING_XSMALL),
    position: 'absolute',
    top: T.SPACING_DWARF_MAX,
    right: T.SPACING_DWARF_MAX,
  },
  smallBubble: { ...circle(T.SPACING_MINIMUM), position: 'absolute', top: DISC / 2 },
} as const;
