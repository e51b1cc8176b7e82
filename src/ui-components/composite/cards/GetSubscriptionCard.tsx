/*
 * Draws a call to action for a goal: three lines of text beside an image, and a full-width button
 * below. The texts come from the caller, but the button label is derived from the state of payment
 * and subscription. The goal's uid does not affect what is shown; it is used to look up purchase
 * details that go along with the button's analytics event. The press itself is left to the caller.
 */
import { checkoutAnalytics } from '@kovani/app/analytics/catalogues/checkoutAnalytics';
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { Utils } from '@kovani/app/store/utils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { Button } from '../../controls/Button';
import { ButtonRow } from '../../controls/ButtonRow';
import { LoadableImage } from '../../images/LoadableImage';
import { Picture } from '../../pictures/Picture';
import {
  AnalyticsComponent,
  type EventRedirection,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { H3, P } from '../../primitives/texts';

interface Props extends ThemedProps {
  readonly label: string;
  readonly title: string;
  readonly subtitle: string;
  /** Defaults to the drawing of a test. */
  readonly imageUrl?: string;
  /**
   * Changes just the button label, and only while no payment is pending.
   */
  readonly isSubscriptionExpired: boolean;
  readonly isPendingPayment: boolean;
  readonly goalUid: string;
  readonly onActionPress: () => void;
  /**
   * Handed to the button as its `eventRedirection`.
   */
  readonly handleEvent?: EventRedirection;
  readonly style?: StyleProp<ViewStyle>;
}

class GetSubscriptionCardView extends AnalyticsComponent<Props> {
  /**
   * This key names the card, whereas the button below carries its own `uiKey`, so the two can be
   * told apart in analytics.
   */
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'get_subscription_card', 'Component Name': 'GetSubscriptionCard' };
  }

  override render() {
    // An empty `imageUrl` is treated like a missing one and shows the drawing.
    const { theme, label, title, subtitle, imageUrl, isSubscriptionExpired, isPendingPayment, goalUid } =
      this.props;
    const styles = sheets(theme);
    // This label is a fallback, as a pending payment comes first: an expired subscription with a
    // pending payment shows "Complete Payment", not "Renew subscription". The analytics extras
    // below are computed during render, not on press, so they describe the subscription as it was
    // when the card was last drawn. The default checkout items are spread last and replace earlier
    // entries with the same key.
    const planLabel = isSubscriptionExpired ? 'Renew subscription' : 'View plans';
    return (
      <KvView style={[styles.card, this.props.style]}>
        <KvView style={styles.row}>
          <KvView style={styles.texts}>
            <P text={label} />
            <H3 text={title} style={[styles.large, styles.title]} />
            <H3 text={subtitle} style={[styles.large, styles.subtitle]} />
          </KvView>
          {imageUrl ? (
            <LoadableImage source={{ uri: imageUrl }} resizeMode="cover" style={styles.image} />
          ) : (
            <Picture name="test" size={scaledSize(100)} />
          )}
        </KvView>
        <ButtonRow>
          <Button
            size="fullWidth"
            label={isPendingPayment ? 'Complete Payment' : planLabel}
            onPress={this.props.onActionPress}
            uiKey="get_subscription_button"
            eventData="-"
            eventExtraData={{
              [KEYS.PURCHASE_TYPE]: Utils.userSubscriptionState(goalUid),
              [KEYS.IS_UPGRADE]: Utils.isUpgrade(goalUid),
              ...checkoutAnalytics.getDefaultCheckoutStartedItems(),
            }}
            eventRedirection={this.props.handleEvent}
          />
        </ButtonRow>
      </KvView>
    );
  }
}

/**
 * `large` gives title and subtitle the same size, and the style after it in each array adds the
 * colour. The image has a fixed box of 100 by 84 before scaling, so the row keeps its layout while
 * the image loads.
 */
const sheets = themedSheets((colors) => ({
  card: {
    padding: T.SPACING_SMALL,
    gap: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBgV2,
  },
  row: { flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1 },
  large: { fontSize: T.CREDIT_TEXT_SIZE, lineHeight: T.CREDIT_TEXT_LINE_HEIGHT },
  title: { color: colors.orangeVariant },
  subtitle: { color: colors.textSecondaryV3 },
  image: { width: scaledSize(100), height: scaledSize(84) },
}));

/** The call to action towards a goal's plans. */
export const GetSubscriptionCard = withKvTheme(GetSubscriptionCardView);
