import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Children, cloneElement, Fragment, isValidElement, type ReactNode } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, StyleProp, ViewStyle } from 'react-native';
import { ScreenVisible } from '../layout/ScreenVisible';
import {
  AnalyticsComponent,
  KvAnimatedView,
  KvKeyboardAvoidingView,
  KvModal,
  KvScrollView,
  NavigationBarSpacer,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { Backdrop } from './Backdrop';
import { ProgressBadge } from './bottomSheet/ProgressBadge';
import { SheetHeader, type SheetHeaderProps } from './bottomSheet/SheetHeader';
import { SheetMotion } from './bottomSheet/SheetMotion';
import { GlobalMessage } from './GlobalMessage';

interface Props extends ThemedProps, SheetHeaderProps {
  readonly showBottomSheet?: boolean;
  /** Called on a close request; the parent must hide the sheet. Without it the sheet can't be dismissed. */
  readonly handleBSClose?: () => void;
  readonly hideBSHeader?: boolean;
  /** Disables closing by a backdrop tap; the close button and the back button still work. */
  readonly hideCloseButton?: boolean;
  /** Called on scroll to show or hide the header divider, if the sheet has a divider prop. */
  readonly setShouldShowBrAfterHeader?: (isShown?: boolean) => void;
  /** Pinned below the scrolling content. */
  readonly footer?: ReactNode;
  /** The sheet's maximum height, and the offset it slides in from. */
  readonly bsOffSet?: number;
  readonly useFullHeight?: boolean;
  /** The sheet has an edge of its own at the bottom, so it ends above the system navigation bar. */
  readonly isFloating?: boolean;
  readonly isAnimationEaseOut?: boolean;
  /** Slides the sheet down before it closes. */
  readonly shouldPlayExitAnimation?: boolean;
  readonly onHeightChange?: (height: number) => void;
  readonly shouldShowBubble?: boolean;
  readonly shouldShowBubbleComplete?: boolean;
  readonly outerWrapperStyle?: StyleProp<ViewStyle>;
  readonly innerWrapperStyle?: StyleProp<ViewStyle>;
  readonly sheetStyle?: StyleProp<ViewStyle>;
  /** Extra style for the backdrop. */
  readonly transparentFill?: StyleProp<ViewStyle>;
  /** Each child receives `onBottomSheetClose`. */
  readonly children?: ReactNode;
}

/** Props injected into a sheet's children. */
export interface SheetContentProps {
  readonly onBottomSheetClose?: () => void;
}

const MAX_HEIGHT_FRACTION = 0.75;

class CustomBottomSheetView extends AnalyticsComponent<Props> {
  static override contextType = ScreenVisible;

  private readonly motion = new SheetMotion({
    depth: deviceUtils.getScreenHeight() * (this.props.bsOffSet ?? MAX_HEIGHT_FRACTION),
    easesOut: this.props.isAnimationEaseOut,
  });
  private rising?: ReturnType<typeof setTimeout>;
  private isShown = false;

  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'custom_bottom_sheet', 'Component Name': 'CustomBottomSheet' };
  }

  override componentDidMount() {
    this.slideInWhenShown();
  }

  override componentDidUpdate() {
    this.slideInWhenShown();
  }

  override componentWillUnmount() {
    clearTimeout(this.rising);
  }

  /** Also after its screen was covered: that unmounts the sheet, which stops a slide halfway. */
  private slideInWhenShown() {
    const wasShown = this.isShown;
    this.isShown = Boolean(this.props.showBottomSheet && this.context);
    if (this.isShown && !wasShown) this.slideIn();
  }

  private slideIn() {
    clearTimeout(this.rising);
    this.rising = setTimeout(() => {
      if (this.props.showBottomSheet) this.motion.slideIn();
    }, 50);
  }

  private slideAway() {
    this.motion.slideOut(() => {
      // Slide back up in case the parent keeps the sheet open.
      this.slideIn();
      this.props.handleBSClose?.();
    });
  }

  private readonly close = () => {
    if (this.props.shouldPlayExitAnimation) this.slideAway();
    else this.props.handleBSClose?.();
  };

  private readonly handleBackdropPress = () => {
    if (!this.props.hideCloseButton) this.close();
  };

  private readonly handleLayout = ({ nativeEvent }: LayoutChangeEvent) =>
    this.props.onHeightChange?.(nativeEvent.layout.height);

  private readonly handleScroll = ({ nativeEvent }: { readonly nativeEvent: NativeScrollEvent }) => {
    const { shouldShowBrAfterHeader, setShouldShowBrAfterHeader } = this.props;
    const { y } = nativeEvent.contentOffset;
    if (y < 0) return;
    if (y >= 10 && shouldShowBrAfterHeader === false) setShouldShowBrAfterHeader?.();
    if (y < 10 && shouldShowBrAfterHeader) setShouldShowBrAfterHeader?.(false);
  };

  override render() {
    const {
      theme,
      showBottomSheet = false,
      handleBSClose,
      hideBSHeader,
      footer,
      useFullHeight,
      isFloating,
    } = this.props;
    const { bsOffSet = MAX_HEIGHT_FRACTION, shouldShowBubble, shouldShowBubbleComplete } = this.props;
    // The phone may have been turned since the sheet's screen opened.
    const screenHeight = deviceUtils.getScreenHeight();
    return (
      <KvModal
        visible={showBottomSheet}
        transparent
        statusBarTranslucent
        animationType="fade"
        onRequestClose={this.close}
      >
        <KvKeyboardAvoidingView style={[STYLES.layer, this.props.outerWrapperStyle]}>
          <Backdrop
            onPress={this.handleBackdropPress}
            style={[STYLES.backdrop, this.props.transparentFill]}
          />
          <KvAnimatedView
            onLayout={this.handleLayout}
            style={[
              STYLES.sheet,
              !shouldShowBubble && STYLES.clipped,
              { backgroundColor: theme.colors.bg, maxHeight: screenHeight * bsOffSet },
              this.props.innerWrapperStyle,
              { transform: [{ translateY: this.motion.offset }] },
              this.props.sheetStyle,
              useFullHeight && { maxHeight: screenHeight },
            ]}
          >
            {shouldShowBubble && <ProgressBadge isComplete={shouldShowBubbleComplete} />}
            {!hideBSHeader && <SheetHeader {...this.props} onClose={handleBSClose && this.close} />}
            <KvScrollView
              keyboardShouldPersistTaps="always"
              overScrollMode="never"
              showsVerticalScrollIndicator={false}
              scrollEventThrottle={16}
              onScroll={this.handleScroll}
            >
              {Children.map(this.props.children, this.renderChild)}
            </KvScrollView>
            {footer}
            {!isFloating && <NavigationBarSpacer />}
          </KvAnimatedView>
          {isFloating && <NavigationBarSpacer />}
        </KvKeyboardAvoidingView>
        <GlobalMessage />
      </KvModal>
    );
  }

  private readonly renderChild = (child: ReactNode) =>
    isValidElement<SheetContentProps>(child) && child.type !== Fragment
      ? cloneElement(child, { onBottomSheetClose: this.close })
      : child;
}

const STYLES = {
  layer: { flex: 1, alignItems: 'center', justifyContent: 'flex-end' },
  backdrop: { backgroundColor: T.black_opaque_modal },
  sheet: {
    width: '100%',
    minHeight: scaledSize(250),
    flexShrink: 1,
    borderTopLeftRadius: T.BORDER_RADIUS_HUGE,
    borderTopRightRadius: T.BORDER_RADIUS_HUGE,
  },
  clipped: { overflow: 'hidden' },
} as const;

/** A sheet that slides up over a dimmed backdrop. The parent controls its visibility. */
export const CustomBottomSheet = withKvTheme(CustomBottomSheetView);
