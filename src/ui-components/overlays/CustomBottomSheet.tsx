import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { Children, cloneElement, Fragment, isValidElement, type ReactNode } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, StyleProp, ViewStyle } from 'react-native';
import {
  AnalyticsComponent,
  KvAnimatedView,
  KvKeyboardAvoidingView,
  KvModal,
  KvScrollView,
  KvTouchable,
  NavigationBarRoom,
  THEME_CONSTANTS as T,
  type ThemedProps,
  withKvTheme,
} from '../primitives/KvPrimitives';
import { ProgressBadge } from './bottomSheet/ProgressBadge';
import { SheetHeader, type SheetHeaderProps } from './bottomSheet/SheetHeader';
import { SheetMotion } from './bottomSheet/SheetMotion';

interface Props extends ThemedProps, SheetHeaderProps {
  readonly showBottomSheet?: boolean;
  /** Asked to close the sheet; its owner hides it. Without this the learner can't close it. */
  readonly handleBSClose?: () => void;
  readonly hideBSHeader?: boolean;
  /** Only the close button and the back key close the sheet, a tap beside it doesn't. */
  readonly hideCloseButton?: boolean;
  /** Given a sheet that knows its divider, asks for it while the content is scrolled. */
  readonly setShouldShowBrAfterHeader?: (isShown?: boolean) => void;
  /** Below the content, in view while that scrolls. */
  readonly footer?: ReactNode;
  /** The most that the sheet takes of the screen's height, and how far below its place it starts. */
  readonly bsOffSet?: number;
  readonly useFullHeight?: boolean;
  readonly isAnimationEaseOut?: boolean;
  /** Slides the sheet down before it closes. */
  readonly shouldPlayExitAnimation?: boolean;
  readonly onHeightChange?: (height: number) => void;
  readonly shouldShowBubble?: boolean;
  readonly shouldShowBubbleComplete?: boolean;
  readonly outerWrapperStyle?: StyleProp<ViewStyle>;
  readonly innerWrapperStyle?: StyleProp<ViewStyle>;
  readonly sheetStyle?: StyleProp<ViewStyle>;
  /** Added to the dimmed layer beneath the sheet. */
  readonly transparentFill?: StyleProp<ViewStyle>;
  /** Each child is given `onBottomSheetClose`. */
  readonly children?: ReactNode;
}

/** What a child of a sheet is given. */
export interface SheetContentProps {
  readonly onBottomSheetClose?: () => void;
}

const LARGEST_SHARE = 0.75;

class CustomBottomSheetView extends AnalyticsComponent<Props> {
  private readonly screenHeight = deviceUtils.getScreenHeight();
  private readonly motion = new SheetMotion({
    depth: this.screenHeight * (this.props.bsOffSet ?? LARGEST_SHARE),
    easesOut: this.props.isAnimationEaseOut,
  });
  private rising?: ReturnType<typeof setTimeout>;

  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'custom_bottom_sheet', 'Component Name': 'CustomBottomSheet' };
  }

  override componentDidMount() {
    this.rise();
  }

  override componentDidUpdate(previous: Readonly<Props>) {
    if (previous.showBottomSheet || !this.props.showBottomSheet) return;
    this.rise();
  }

  override componentWillUnmount() {
    clearTimeout(this.rising);
  }

  private rise() {
    clearTimeout(this.rising);
    this.rising = setTimeout(() => {
      if (this.props.showBottomSheet) this.motion.rise();
    }, 50);
  }

  private slideAway() {
    this.motion.sink(() => {
      // The owner may keep the sheet, which then has to come back.
      this.rise();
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
    const { theme, showBottomSheet = false, handleBSClose, hideBSHeader, footer, useFullHeight } = this.props;
    const { bsOffSet = LARGEST_SHARE, shouldShowBubble, shouldShowBubbleComplete } = this.props;
    return (
      <KvModal
        visible={showBottomSheet}
        transparent
        statusBarTranslucent
        animationType="fade"
        onRequestClose={this.close}
      >
        <KvKeyboardAvoidingView behavior="padding" style={[STYLES.layer, this.props.outerWrapperStyle]}>
          <KvTouchable
            accessible={false}
            focusable={false}
            activeOpacity={1}
            onPress={this.handleBackdropPress}
            style={[STYLES.backdrop, this.props.transparentFill]}
          />
          <KvAnimatedView
            onLayout={this.handleLayout}
            style={[
              STYLES.sheet,
              !shouldShowBubble && STYLES.clipped,
              { backgroundColor: theme.colors.bg, maxHeight: this.screenHeight * bsOffSet },
              this.props.innerWrapperStyle,
              { transform: [{ translateY: this.motion.offset }] },
              this.props.sheetStyle,
              useFullHeight && { maxHeight: this.screenHeight },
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
            <NavigationBarRoom />
          </KvAnimatedView>
        </KvKeyboardAvoidingView>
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
  backdrop: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    backgroundColor: T.black_opaque_modal,
  },
  sheet: {
    width: '100%',
    minHeight: scaledSize(250),
    flexShrink: 1,
    borderTopLeftRadius: T.BORDER_RADIUS_HUGE,
    borderTopRightRadius: T.BORDER_RADIUS_HUGE,
  },
  clipped: { overflow: 'hidden' },
} as const;

/** A sheet that slides up from the bottom edge over the dimmed screen. Its owner shows and hides it. */
export const CustomBottomSheet = withKvTheme(CustomBottomSheetView);
