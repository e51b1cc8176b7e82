import { type ComponentProps, type ComponentType, createElement, useState } from 'react';
import { TouchableOpacity } from 'react-native';

type TouchableOpacityProps = Omit<ComponentProps<typeof TouchableOpacity>, 'onPressIn' | 'onPressOut'>;

interface PressedProps {
  readonly isPressed: boolean;
}

/** Wraps a component in a touchable without opacity feedback and passes it `isPressed`. */
export function WithPress<Props extends PressedProps>(Inner: ComponentType<Props>) {
  return function Touchable({
    touchableOpacityProps,
    ...props
  }: Omit<Props, 'isPressed'> & { readonly touchableOpacityProps?: TouchableOpacityProps }) {
    // biome-ignore lint/correctness/useHookAtTopLevel: this function is the component that WithPress returns.
    const [isPressed, setPressed] = useState(false);
    return (
      <TouchableOpacity
        accessibilityRole="button"
        {...touchableOpacityProps}
        activeOpacity={1}
        onPressIn={() => setPressed(true)}
        onPressOut={() => setPressed(false)}
      >
        {createElement(Inner, { ...props, isPressed } as Props)}
      </TouchableOpacity>
    );
  };
}
