/*
 * Draws the credit balance header and the single transaction row used by the history screen. Both
 * are analytics components that set their tracking data in a hook, and they share one coin
 * picture, drawn at different sizes.
 */
import type CreditLog from '@kovani/app/models/rewards/CreditLog';
import { Button } from '@kovani/app/ui-components/controls/Button';
import {
  AnalyticsComponent,
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, Span, Title } from '@kovani/app/ui-components/primitives/texts';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

const Coin = ({ size }: { readonly size: number }) => (
  <KvImage
    source={{ uri: getImageUrl('credit_big.png') }}
    style={{ width: scaledSize(size), height: scaledSize(size) }}
  />
);

export class CreditHeader extends AnalyticsComponent<{
  readonly credits: number;
  readonly onBuyPress: () => void;
}> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'credit_header', 'Component Name': 'CreditHeader' };
  }

  override render() {
    return (
      <KvView style={styles.header}>
        <KvView style={styles.balance}>
          <Coin size={40} />
          <H1 text={this.props.credits} />
        </KvView>
        <Span color="primary" text="Available Credits" />
        <Button label="Get Credits" style={styles.button} onPress={this.props.onBuyPress} />
      </KvView>
    );
  }
}

interface RowProps {
  readonly creditLog: CreditLog;
}

export class CreditLogCard extends AnalyticsComponent<RowProps> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'credit_log_card', 'Component Name': 'CreditLogCard' };
  }

  /**
   * Redraws only for a different log, which spares work in long lists. A log whose amount changed
   * under the same id would keep showing the old one, so an id must stand for fixed contents.
   */
  override shouldComponentUpdate({ creditLog }: RowProps) {
    return creditLog.id !== this.props.creditLog.id;
  }

  /**
   * A type of 1 reads 'Credited' and any other defined type 'Debited'; without a type the title is
   * left out. An empty id drops the '#' line too.
   */
  override render() {
    const { id, type, amount, modifiedAt } = this.props.creditLog;
    return (
      <KvView style={styles.row}>
        <Coin size={30} />
        <KvView style={styles.texts}>
          {type !== undefined && <Title text={type === 1 ? 'Credited' : 'Debited'} />}
          <Span text={modifiedAt} />
          {id !== '' && <Span text={`#${id}`} />}
        </KvView>
        <Title text={amount} />
      </KvView>
    );
  }
}

/**
 * The flex of texts takes the spare width of a row, which pushes the amount to the far edge.
 */
const styles = {
  header: { alignItems: 'center', padding: T.SPACING_MEDIUM, gap: T.SPACING_XSMALL },
  balance: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  button: { width: scaledSize(140) },
  row: { flexDirection: 'row', alignItems: 'center', padding: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
} as const;
