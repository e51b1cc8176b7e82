import { moderateScale } from '@kovani/class-player/theme/scale';
import { withPlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { PlayerTheme } from '@kovani/class-player/theme/themes';
import { pushBackHandler } from '@kovani/platform/device/backKey';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import type { Subscription } from '@kovani/platform/types';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { ALWAYS_FOCUSED } from '@kovani/platform/ui/ScreenFocus';
import { TAP_GUARD_TIME, TapGuard } from '@kovani/platform/ui/TapGuard';
import { Component } from 'react';
import { Animated, type LayoutChangeEvent, ScrollView, StyleSheet, View } from 'react-native';
import type { RouteProps } from '../navigation';
import { dialogBodies } from './dialogBodies';
import type { ExitSourceName } from './dialogTypes';

const SLIDE_MS = 150;

interface State {
  readonly height: number;
}

interface Props extends RouteProps<'ActionDialog'> {
  readonly theme: PlayerTheme;
}

class Dialog extends Component<Props, State> {
  override state: State = { height: 0 };

  /** 0 is off screen, 1 is fully open. */
  readonly #position = new Animated.Value(0);
  readonly #openedAt = steadyNow();
  #backKey?: Subscription;
  #exitSource?: ExitSourceName;

  override componentDidMount() {
    this.#backKey = pushBackHandler(ALWAYS_FOCUSED, () => {
      // An invitation to the stage, for one, can open while the learner is pressing the key.
      if (steadyNow() - this.#openedAt >= TAP_GUARD_TIME) this.#dismiss();
      return true;
    });
  }

  override componentWillUnmount() {
    this.#backKey?.remove();
    this.#position.stopAnimation();
    this.props.navigation.params.postExit?.(this.#exitSource);
  }

  readonly #handleLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    this.setState({ height: nativeEvent.layout.height });
    if (!this.#exitSource) this.#slide(1).start();
  };

  #slide(toValue: 0 | 1) {
    return Animated.timing(this.#position, {
      toValue,
      duration: SLIDE_MS,
      useNativeDriver: hasNativeDriver,
    });
  }

  #handleAction(source: ExitSourceName, handler: (() => void) | undefined, closes: boolean) {
    if (this.#exitSource) return;
    handler?.();
    if (!closes) return;
    this.#exitSource = source;
    this.#slide(0).start(() => this.props.navigation.goBack());
  }

  readonly #dismiss = () => {
    const { dismissable = true, onDismiss } = this.props.navigation.params;
    if (dismissable) this.#handleAction('DISMISS', onDismiss, true);
  };

  override render() {
    const { params } = this.props.navigation;
    const { type, onPrimary, onSecondary, dismissOnAction = true } = params;
    const Body = dialogBodies[type];
    const { height } = this.state;
    const translateY = this.#position.interpolate({ inputRange: [0, 1], outputRange: [height, 0] });
    const opacity = this.#position.interpolate({ inputRange: [0, 1], outputRange: [0, 0.5] });
    return (
      <View accessibilityViewIsModal role="dialog" style={STYLES.layer}>
        <Animated.View style={[StyleSheet.absoluteFill, STYLES.backdrop, { opacity }]}>
          <Pressable
            accessible={false}
            focusable={false}
            tabIndex={-1}
            style={STYLES.fill}
            onPress={this.#dismiss}
          />
        </Animated.View>
        <Animated.View
          onLayout={this.#handleLayout}
          style={[
            STYLES.sheet,
            { backgroundColor: this.props.theme.BG_MAIN, transform: [{ translateY }] },
            height === 0 && STYLES.unseen,
          ]}
        >
          <ScrollView>
            <Body
              {...params}
              onPrimary={() => this.#handleAction('PRIMARY', onPrimary, dismissOnAction)}
              onSecondary={() => this.#handleAction('SECONDARY', onSecondary, dismissOnAction)}
              closeAfter={(handler) => this.#handleAction('SECONDARY', handler, dismissOnAction)}
              dismiss={this.#dismiss}
            />
          </ScrollView>
        </Animated.View>
        <TapGuard outlastsSeries />
      </View>
    );
  }
}

/** A bottom-sheet dialog. It closes its own route even if others have opened above it. */
export const ActionDialog = withPlayerTheme(Dialog);

const STYLES = StyleSheet.create({
  layer: { flex: 1, justifyContent: 'flex-end' },
  backdrop: { backgroundColor: '#000000' },
  fill: { flex: 1 },
  sheet: {
    maxHeight: '95%',
    borderTopLeftRadius: moderateScale(16),
    borderTopRightRadius: moderateScale(16),
    overflow: 'hidden',
  },
  /** Hidden until measured, because the slide-in distance depends on the height. */
  unseen: { opacity: 0 },
});
