import {
  AnalyticsComponent,
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly priceHikeIcon: string;
  readonly priceHikeText: string;
}

/** Announces a price rise, in the same colours in both themes. */
export class PriceHikeCard extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'price_hike_card', 'Component Name': 'Price Hike Card' };
  }

  override render() {
    return (
      <KvView style={styles.card}>
        <KvImage source={{ uri: this.props.priceHikeIcon }} resizeMode="contain" style={styles.icon} />
        <Span bold text={this.props.priceHikeText} style={styles.text} />
      </KvView>
    );
  }
}

const styles = {
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: '#FEF3F3',
  },
  icon: { width: T.SPACING_SMALL, height: T.SPACING_SMALL },
  text: { flex: 1, color: '#EB5757' },
} as const;
