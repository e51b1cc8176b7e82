import { type ReactNode, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { Animated, PanResponder, type StyleProp, type ViewStyle } from 'react-native';
import { type Point, positionAfterDrag } from './frameLayout';

interface Props {
  /** How far the view can move: its parent's size minus its own. */
  readonly range: Point;
  /** As fractions of the range, so that the view keeps its place when sizes change. */
  readonly initialPos: Point;
  readonly disabled: boolean;
  readonly style: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

export function Draggable({ range: { x: rangeX, y: rangeY }, initialPos, disabled, style, children }: Props) {
  const [shift] = useState(() => new Animated.ValueXY());
  const position = useRef(initialPos);
  const { x, y } = initialPos;
  useLayoutEffect(() => {
    position.current = { x, y };
  }, [x, y]);
  useLayoutEffect(() => {
    shift.setValue({ x: position.current.x * rangeX, y: position.current.y * rangeY });
  });

  const { panHandlers } = useMemo(() => {
    let start = position.current;
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant() {
        start = position.current;
      },
      onPanResponderMove(_, { dx, dy }) {
        position.current = positionAfterDrag(start, { x: dx, y: dy }, { x: rangeX, y: rangeY });
        shift.setValue({ x: position.current.x * rangeX, y: position.current.y * rangeY });
      },
    });
  }, [shift, rangeX, rangeY]);

  return (
    <Animated.View
      {...(!disabled && panHandlers)}
      style={[style, { pointerEvents: disabled ? 'none' : 'auto', transform: shift.getTranslateTransform() }]}
    >
      {children}
    </Animated.View>
  );
}
