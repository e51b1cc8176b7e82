/*
 * Draws a title and description beside a square picture, with an outlined button underneath when
 * the data asks for one. The content arrives as one `InfoPoint`, whose image file name is turned
 * into an address at render time, while the picture size is a choice of the caller.
 */
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Button } from '../../controls/Button';
import { ButtonRow } from '../../controls/ButtonRow';
import {
  AnalyticsComponent,
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { H2, P } from '../../primitives/texts';

export interface InfoPoint {
  readonly title: string;
  readonly description: string;
  /** A file name on the image server. */
  readonly imageIcon: string;
  /**
   * This flag alone decides whether the button appears; the label and callback are passed on
   * without a check, so set all three together.
   */
  readonly showButton?: boolean;
  readonly buttonLabel?: string;
  readonly onButtonPress?: () => void;
}

interface Props extends ThemedProps {
  readonly info: InfoPoint;
  /**
   * Leaving this out gives the smaller picture.
   */
  readonly image?: 'large';
}

class InfoCardView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'infoCard', 'Component Name': 'InfoCard' };
  }

  override render() {
    const { theme, info, image } = this.props;
    // The side is 100 or 80 before scaling, and one value serves as both width and height to keep
    // the picture square.
    const size = scaledSize(image === 'large' ? 100 : 80);
    return (
      <KvView style={[styles.card, { backgroundColor: theme.colors.bg }]}>
        <KvView style={styles.row}>
          <KvView style={styles.texts}>
            <H2 text={info.title} />
            <P text={info.description} />
          </KvView>
          <KvImage source={{ uri: getImageUrl(info.imageIcon) }} style={{ width: size, height: size }} />
        </KvView>
        {info.showButton && (
          <ButtonRow style={styles.button}>
            <Button type="hollow" size="fullWidth" label={info.buttonLabel} onPress={info.onButtonPress} />
          </ButtonRow>
        )}
      </KvView>
    );
  }
}

/**
 * These values do not depend on the theme, so one plain object serves all cards; the background
 * colour does, and is added in `render`. `texts` takes the width that the picture leaves, so long
 * descriptions wrap instead of pushing it out.
 */
const styles = {
  card: { padding: T.SPACING_SMALL, marginTop: T.SPACING_TINY },
  row: { flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1, marginRight: T.SPACING_SMALL, gap: T.SPACING_MINIMUM },
  button: { marginTop: T.SPACING_MID },
} as const;

/** A titled explanation with a picture and an optional button. */
export const InfoCard = withKvTheme(InfoCardView);
