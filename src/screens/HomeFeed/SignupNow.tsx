/*
 * Renders a card with a title, a description and a full-width login button on one side and a
 * poster picture on the other. The class keeps no state beyond its analytics data: wording, press
 * handler and event details come in as props, and the background comes from the theme that
 * withKvTheme supplies to the exported component.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import {
  AnalyticsComponent,
  type EventProps,
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props extends ThemedProps, EventProps {
  readonly title: string;
  readonly description: string;
  readonly onSignupPress: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

class SignupNowView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'signup_now', 'Component Name': 'SignupNow' };
  }

  override render() {
    const { theme, title, description, onSignupPress, style } = this.props;
    const { uiKey, eventData, eventRedirection } = this.props;
    // The caller's style is last in the array, so it can override both the card's layout and the
    // theme's background.
    return (
      <KvView style={[STYLES.card, { backgroundColor: theme.colors.white }, style]}>
        <KvView style={STYLES.texts}>
          <H2 text={title} />
          <P text={description} />
          <KvView style={STYLES.button}>
            <Button
              type="hollow"
              size="fullWidth"
              label="Login / Sign up"
              onPress={onSignupPress}
              uiKey={uiKey}
              eventData={eventData}
              eventRedirection={eventRedirection}
            />
          </KvView>
        </KvView>
        <KvImage source={POSTER} resizeMode="cover" style={STYLES.picture} />
      </KvView>
    );
  }
}

/**
 * Built once when the module loads, so each render passes the same source object to the image.
 */
const POSTER = { uri: formatUtils.getImageUrl('signup_poster.png') };

/**
 * The texts take the width that the fixed-size picture leaves. The const assertion keeps values
 * such as 'row' as literal types, which the style props require.
 */
const STYLES = {
  card: { flexDirection: 'row', padding: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_TINY },
  button: { height: T.BUTTON_HEIGHT_DEFAULT, marginTop: T.SPACING_TINY },
  picture: { width: T.SIGHUPNOW_CARD_IMAGE_WIDTH, height: T.SIGHUPNOW_CARD_IMAGE_HEIGHT },
} as const;

/** Invites a guest to log in or sign up. */
export const SignupNow = withKvTheme(SignupNowView);
