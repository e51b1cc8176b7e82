import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import {
  AnalyticsComponent,
  KvModal,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { H2 } from '../primitives/texts';
import { ScreenLoader } from '../status/ScreenLoader';

interface Props extends ThemedProps {
  readonly headerMessage?: string;
  readonly openAnimation?: 'none' | 'slide' | 'fade';
  readonly style?: StyleProp<ViewStyle>;
  /** Without it, the back key is ignored. */
  readonly onBack?: () => void;
}

class DialogModalView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'dialog_modal', 'Component Name': 'DialogModal' };
  }

  override render() {
    const { theme, headerMessage, openAnimation = 'slide', style, onBack } = this.props;
    return (
      <KvModal visible transparent statusBarTranslucent animationType={openAnimation} onRequestClose={onBack}>
        <KvView style={STYLES.layer}>
          <KvView style={[STYLES.box, { backgroundColor: theme.colors.cardBg }, style]}>
            <LiveRegion>
              <H2 text={headerMessage} style={STYLES.message} />
            </LiveRegion>
            <ScreenLoader />
          </KvView>
        </KvView>
      </KvModal>
    );
  }
}

const STYLES = {
  layer: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: T.COLOR_HALF_BLACK,
  },
  box: {
    width: '75%',
    minHeight: scaledSize(100),
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS,
    alignItems: 'center',
  },
  message: { marginBottom: T.SPACING_TINY, textAlign: 'center' },
} as const;

/** Blocks the screen while a request is in flight. */
export const DialogModal = withKvTheme(DialogModalView);
