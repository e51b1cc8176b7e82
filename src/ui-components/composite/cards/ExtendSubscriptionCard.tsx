/*
 * Draws a full-width band that tells a learner when a plan ends and offers a button to continue.
 * One flag chooses the wording for a free trial or a paid subscription, and the date is formatted
 * for the heading. The press and its analytics data are passed straight to the button, so the card
 * itself keeps no state.
 */
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import type { StyleProp, ViewStyle } from 'react-native';
import { Button } from '../../controls/Button';
import {
  AnalyticsComponent,
  type EventProps,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '../../primitives/KvPrimitives';
import { H3, P } from '../../primitives/texts';

interface Props extends ThemedProps, Pick<EventProps, 'eventData' | 'eventRedirection'> {
  /** When the subscription to the goal ends. */
  readonly expiryDate: string;
  readonly isFreeTrial?: boolean;
  /**
   * The button is drawn even when this is omitted.
   */
  readonly onExtendPress?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

class ExtendSubscriptionCardView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'extend_subscription_card', 'Component Name': 'ExtendSubscriptionCard' };
  }

  override render() {
    const { theme, expiryDate, isFreeTrial, onExtendPress, eventData, eventRedirection, style } = this.props;
    // The three words are chosen together so that they cannot disagree. A trial reads "Your free
    // trial ends on …" and "Get your subscription today …"; a paid plan reads "Your subscription
    // ends on …" and "Renew your subscription today …".
    const [plan, verb, label] = isFreeTrial
      ? ['free trial', 'Get', 'View plans']
      : ['subscription', 'Renew', 'Extend Subscription'];
    const lastDay = DateTimeUtils.formatDate(expiryDate);
    return (
      <KvView style={[sheets(theme).band, style]}>
        <H3 text={`Your ${plan} ends on ${lastDay}.`} />
        <P
          color="primary"
          text={`${verb} your subscription today to access the lessons that are scheduled after this date.`}
        />
        <Button
          size="wrapText"
          label={label}
          onPress={onExtendPress}
          uiKey="extend_subscription_card"
          eventData={eventData}
          eventRedirection={eventRedirection}
          style={BUTTON}
        />
      </KvView>
    );
  }
}

/**
 * `alignSelf` stops the column from stretching the button to its full width. `as const` keeps
 * 'flex-start' a literal type, which the style type requires.
 */
const BUTTON = {
  alignSelf: 'flex-start',
  marginTop: T.SPACING_TINY,
  paddingHorizontal: T.SPACING_SMALL,
} as const;

const sheets = themedSheets((colors) => ({
  band: {
    padding: T.SPACING_SMALL,
    gap: T.SPACING_MINIMUM,
    borderTopWidth: T.BORDER_WIDTH,
    borderBottomWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.bg,
  },
}));

/** Shown in a schedule above the first item that the learner's plan no longer covers. */
export const ExtendSubscriptionCard = withKvTheme(ExtendSubscriptionCardView);
