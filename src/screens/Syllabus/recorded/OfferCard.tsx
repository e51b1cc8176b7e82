/*
 * Draws the promotional card that the subject page puts above its topics when the learner lacks
 * premium access. It combines a heading with the subject's name, a fixed list of promises and the
 * shared offer button. The card decides nothing itself: the caller supplies the label and the
 * press handler, which go to the button unchanged.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Star } from '@kovani/app/ui-components/pictures/shapes';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import Svg from 'react-native-svg';
import { OFFER_COLOR, OfferButton } from './workbookOffer';

/**
 * Each text also serves as its row's React key, so the entries must differ from one another.
 */
const PROMISES = [
  'Lessons made by top educators',
  'Cover all topics at once',
  'Designed for all types of learners',
];

interface Props {
  readonly topicGroupName: string;
  readonly label: string;
  readonly onPress: () => void;
}

/** Promotes a subject's recorded lessons. */
export function OfferCard({ topicGroupName, ...button }: Props) {
  // Everything except the subject's name travels to OfferButton through the rest props, so a prop
  // added to the interface would reach the button too.
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.card}>
      <KvView style={styles.row}>
        <H2 text={`Learn ${topicGroupName} at your own pace`} style={styles.heading} />
        <Svg aria-hidden width={56} height={48} viewBox="0 0 56 48">
          <Star x={24} y={26} scale={1.5} color={OFFER_COLOR} />
          <Star x={49} y={10} scale={0.5} color={OFFER_COLOR} />
          <Star x={50} y={40} scale={0.3} color={OFFER_COLOR} />
        </Svg>
      </KvView>
      {PROMISES.map((promise) => (
        <KvView key={promise} style={styles.row}>
          <Icon kvIcon name="check" size="mid" color={OFFER_COLOR} />
          <P text={promise} />
        </KvView>
      ))}
      <OfferButton {...button} style={styles.button} />
    </KvView>
  );
}

/**
 * The zero bottom margin overrides the general margin on that side, leaving the gap below to
 * whatever follows. The heading's flex takes the width left beside the stars, so a long subject
 * name wraps instead of pushing them out.
 */
const sheets = themedSheets((colors) => ({
  card: {
    gap: T.SPACING_TINY,
    margin: T.SPACING_SMALL,
    marginBottom: 0,
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BS,
    backgroundColor: colors.cardBgV5,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  heading: { flex: 1 },
  button: { marginTop: T.SPACING_TINY },
}));
