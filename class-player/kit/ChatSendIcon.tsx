import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { View } from 'react-native';
import { lineIcon } from './callIcons';

const ArrowIcon = lineIcon('M12 19V5M6 11l6-6 6 6', { strokeWidth: 2.4 });

/** An arrow in a filled circle: the button that sends a message or a doubt. */
export function ChatSendIcon({ size = 24 }: { readonly size?: number }) {
  const { TEXT_PRIMARY, BASE_1 } = usePlayerTheme();
  const circle = { width: size, height: size, borderRadius: size / 2, backgroundColor: TEXT_PRIMARY };
  return (
    <View style={[circle, { alignItems: 'center', justifyContent: 'center' }]}>
      <ArrowIcon size={size * 0.6} color={BASE_1} />
    </View>
  );
}
