import { type ComponentRef, type ReactNode, useRef, useState } from 'react';
import { KeyboardAvoidingView, type StyleProp, View, type ViewStyle } from 'react-native';

interface Props {
  readonly style?: StyleProp<ViewStyle>;
  readonly children?: ReactNode;
}

/**
 * Fills its parent and keeps its content above the keyboard, which covers the app's window from Android 15 on.
 * React Native compares the view's place in its parent with the keyboard's in the window, so it has to be told
 * where the parent begins.
 */
export function KvKeyboardAvoidingView({ style, children }: Props) {
  const parent = useRef<ComponentRef<typeof View>>(null);
  const [top, setTop] = useState(0);
  return (
    <View ref={parent} onLayout={() => parent.current?.measureInWindow((_x, y) => setTop(y))} style={FILL}>
      <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={top} style={[FILL, style]}>
        {children}
      </KeyboardAvoidingView>
    </View>
  );
}

const FILL = { flex: 1 } as const;
