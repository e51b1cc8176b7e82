/*
 * Shows a view that the learner can drag, and that a parent can move through a ref, within a given
 * range. The place is held as fractions in a ref; each move goes through positionAfterDrag and
 * then writes points to the animated shift without a render. A layout effect turns the fractions
 * into points again when the range or the starting place changes.
 */
import { EDUCATOR_BOX_SLIDE_MS } from '@kovani/class-player/constants/limits';
import { isLayoutDimensionSame } from '@kovani/class-player/utils/isLayoutDimensionSame';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import {
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import {
  Animated,
  Easing,
  type LayoutChangeEvent,
  PanResponder,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { type Point, positionAfterDrag } from './frameLayout';

/** Both stop at the edges. Lengths are in points. */
export interface DraggableHandle {
  moveDelta(dx: number, dy: number): void;
  moveToPosition(x: number, y: number): void;
}

interface Props {
  readonly ref?: Ref<DraggableHandle>;
  /** How far the view can move: its parent's size minus its own. */
  readonly range: Point;
  /** As fractions of the range, so that the view keeps its place when sizes change. */
  readonly initialPos: Point;
  readonly disabled: boolean;
  readonly style: StyleProp<ViewStyle>;
  /** Called with the view's size after each change. */
  readonly onLayout?: (size: { readonly width: number; readonly height: number }) => void;
  readonly children: ReactNode;
}

const TOP_LEFT = { x: 0, y: 0 };

export function Draggable(props: Props) {
  const { ref, initialPos, disabled, style, onLayout, children } = props;
  const { x: rangeX, y: rangeY } = props.range;
  const [shift] = useState(() => new Animated.ValueXY());
  // The current place, including drags. At 0.5, a range that grows from 200 to 300 points moves
  // the shift from 100 to 150.
  const position = useRef(initialPos);
  const { x, y } = initialPos;
  const latestInitialPos = useRef(initialPos);
  useLayoutEffect(() => {
    // Compares the numbers, as the parent may pass a new object with the same place on each
    // render. A new place replaces the one the learner dragged to.
    const isMoved = latestInitialPos.current.x !== x || latestInitialPos.current.y !== y;
    latestInitialPos.current = { x, y };
    if (isMoved) position.current = latestInitialPos.current;
    const toValue = { x: position.current.x * rangeX, y: position.current.y * rangeY };
    // Only a new place is worth a glide; a new size keeps the view where it was.
    if (!isMoved) {
      shift.setValue(toValue);
      return undefined;
    }
    const glide = Animated.timing(shift, {
      toValue,
      duration: EDUCATOR_BOX_SLIDE_MS,
      easing: Easing.linear,
      useNativeDriver: hasNativeDriver,
    });
    glide.start();
    // A change during the glide stops it before the effect runs again, so the old animation can't
    // pull against the new value.
    return () => glide.stop();
  }, [shift, x, y, rangeX, rangeY]);

  const { panHandlers, moveDelta, moveToPosition } = useMemo(() => {
    let start = position.current;
    const move = (from: Point, dx: number, dy: number) => {
      position.current = positionAfterDrag(from, { x: dx, y: dy }, { x: rangeX, y: rangeY });
      shift.setValue({ x: position.current.x * rangeX, y: position.current.y * rangeY });
    };
    const responder = PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant() {
        start = position.current;
      },
      // dx counts from the start of the gesture, so it is added to the place saved at the grant;
      // added to the current place, it would count earlier movement again.
      onPanResponderMove: (_, { dx, dy }) => move(start, dx, dy),
    });
    return {
      panHandlers: responder.panHandlers,
      moveDelta: (dx: number, dy: number) => move(position.current, dx, dy),
      // Offsets from the top left are positions: with a range of 200, a left of 50 gives 0.25.
      moveToPosition: (left: number, top: number) => move(TOP_LEFT, left, top),
    };
  }, [shift, rangeX, rangeY]);
  useImperativeHandle(ref, () => ({ moveDelta, moveToPosition }), [moveDelta, moveToPosition]);

  const size = useRef({ width: 0, height: 0 });
  function measure({ nativeEvent }: LayoutChangeEvent) {
    const { width, height } = nativeEvent.layout;
    const last = size.current;
    // The last reported size stays as it is here, so small changes add up until they reach a
    // point.
    if (isLayoutDimensionSame(last.width, width) && isLayoutDimensionSame(last.height, height)) return;
    size.current = { width, height };
    onLayout?.(size.current);
  }

  return (
    <Animated.View
      {...(!disabled && panHandlers)}
      onLayout={onLayout && measure}
      style={[style, { pointerEvents: disabled ? 'none' : 'auto', transform: shift.getTranslateTransform() }]}
    >
      {children}
    </Animated.View>
  );
}
