import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import {
  AnalyticsComponent,
  KvModal,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { Backdrop } from './Backdrop';

interface Props extends ThemedProps {
  readonly showModal?: boolean;
  /** Called on a backdrop tap or the back button. */
  readonly handleModalClose?: () => void;
  readonly animationType?: 'fade' | 'slide' | 'none';
  readonly innerWrapperStyle?: StyleProp<ViewStyle>;
  readonly outerWrapperStyle?: StyleProp<ViewStyle>;
  readonly children?: ReactNode;
}

class CustomModalView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'custom_modal', 'Component Name': 'Custom Modal' };
  }

  private readonly handleClose = () => this.props.handleModalClose?.();

  override render() {
    const { theme, showModal = false, animationType = 'fade', children } = this.props;
    return (
      <KvModal
        visible={showModal}
        transparent
        statusBarTranslucent
        animationType={animationType}
        onRequestClose={this.handleClose}
      >
        <KvView style={[STYLES.layer, this.props.outerWrapperStyle]}>
          <Backdrop onPress={this.handleClose} style={STYLES.backdrop} />
          <KvView style={[STYLES.panel, { backgroundColor: theme.colors.bg }, this.props.innerWrapperStyle]}>
            {children}
          </KvView>
        </KvView>
      </KvModal>
    );
  }
}

const STYLES = {
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  backdrop: { backgroundColor: T.black_opaque_modal },
  panel: { width: scaledSize(320), borderRadius: T.BORDER_RADIUS },
} as const;

/** A centred panel over a dimmed backdrop. The parent controls its visibility. */
export const CustomModal = withKvTheme(CustomModalView);
