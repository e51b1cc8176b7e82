import { countHostOpenings } from '@kovani/app/navigation/operations/opens';
import { getEventReponseForDataKey } from '@kovani/app/services/appContext';
import { debugHelper } from '@kovani/app/services/debugHelper';
import { EVENT_BUS_SHOW_JSON_MODAL, eventBus } from '@kovani/app/services/eventBus';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { keepFocus } from '@kovani/platform/ui/keepFocus';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { type ComponentProps, PureComponent, type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { getTestIdProperties } from './testIds';

/** Reports an interaction to the schema-driven analytics. */
export type EventRedirection = (
  uiKey: string,
  dataKey: string,
  actionType: 'onclick',
  eventExtraData?: unknown,
) => void;

export interface EventProps {
  /** The element's key in the analytics schema. */
  readonly uiKey?: string;
  /** The data key of the object that the element shows. */
  readonly eventData?: string;
  readonly eventExtraData?: unknown;
  readonly eventRedirection?: EventRedirection;
}

interface KvTouchableProps
  extends Omit<ComponentProps<typeof Pressable>, 'onPress' | 'onLongPress' | 'style' | 'children'>,
    EventProps {
  readonly children?: ReactNode;
  readonly style?: StyleProp<ViewStyle>;
  /** The opacity while pressed. */
  readonly activeOpacity?: number;
  readonly onPress?: () => void;
  readonly onLongPress?: () => void;
  readonly testId?: string;
  /** Pressing doesn't blur the focused text input, so the keyboard stays open. */
  readonly keepsFocus?: boolean;
  /**
   * What a press acts on, for a button that stays while that changes. Right after a change, a press does nothing: it is
   * the second one of a double tap.
   */
  readonly actsOn?: unknown;
}

/** Milliseconds until a touch shows: one that begins a scroll shouldn't flash. */
const PRESS_DELAY = 50;

/** A tap sooner than this can't be meant for what has just appeared. */
const REACTION_TIME = 250;

/** The host app takes a moment to open its screen; this window guards against double taps. */
const HOST_OPENING_TIME = 600;

/**
 * A pressable area; with a `uiKey` it also reports the press to analytics. Screens have dozens, and they open a tenth
 * faster than with `TouchableOpacity`, whose opacity is an animated value.
 */
export class KvTouchable extends PureComponent<KvTouchableProps> {
  private readonly testIdProperties = getTestIdProperties(this.props.testId);

  private isHostOpening = false;
  private changedAt = Number.NEGATIVE_INFINITY;

  override componentDidUpdate({ actsOn }: KvTouchableProps) {
    if (actsOn !== this.props.actsOn) this.changedAt = steadyNow();
  }

  private readonly handlePress = () => {
    const { onPress, uiKey, eventData, eventExtraData, eventRedirection } = this.props;
    if (this.isHostOpening || steadyNow() - this.changedAt < REACTION_TIME) return;
    const openings = countHostOpenings();
    onPress?.();
    if (countHostOpenings() > openings) this.waitForHost();
    if (uiKey) eventRedirection?.(uiKey, eventData || '-', 'onclick', eventExtraData);
  };

  private waitForHost() {
    this.isHostOpening = true;
    setTimeout(() => {
      this.isHostOpening = false;
    }, HOST_OPENING_TIME);
  }

  private readonly handleLongPress = () => {
    const { onLongPress, uiKey, eventData } = this.props;
    onLongPress?.();
    if (!uiKey || !debugHelper.isVisible()) return;
    const json = getEventReponseForDataKey(eventData ?? '');
    eventBus.publish(EVENT_BUS_SHOW_JSON_MODAL, { title: uiKey, json });
  };

  override render() {
    const {
      testId: _,
      uiKey,
      eventData,
      eventExtraData,
      eventRedirection,
      keepsFocus,
      actsOn: __,
      style,
      activeOpacity = 0.7,
      ...props
    } = this.props;
    const isControl = props.accessibilityRole ?? props.role ?? props.accessibilityState;
    if (props.disabled && !isControl && !props.onPress && !props.onLongPress) {
      // Nothing that could ever be pressed, and so nothing "disabled" either.
      return (
        <View
          accessible={props.accessible !== false}
          accessibilityLabel={props['aria-label'] ?? props.accessibilityLabel}
          onLayout={props.onLayout}
          {...this.testIdProperties}
          style={style}
        >
          {props.children}
        </View>
      );
    }
    const wantsLongPress =
      props.onLongPress !== undefined || (uiKey !== undefined && debugHelper.isVisible());
    return (
      <Pressable
        accessibilityRole={props.onPress && props.accessible !== false ? 'button' : undefined}
        unstable_pressDelay={PRESS_DELAY}
        // A keyboard would otherwise also stop at disabled ones and, in browsers, at those that aren't focusable.
        tabIndex={props.disabled || props.focusable === false ? -1 : 0}
        {...props}
        {...(keepsFocus && keepFocus)}
        {...this.testIdProperties}
        style={({ pressed }) => (pressed ? [style, { opacity: activeOpacity }] : style)}
        onPress={this.handlePress}
        onLongPress={wantsLongPress ? this.handleLongPress : undefined}
      />
    );
  }
}
