/*
 * Gives UI code one place to import from: React Native's components under prefixed names, the
 * theme's helpers and the app's own components. All but `KvAnimatedView` is passed on from other
 * modules.
 */
import { Animated, View } from 'react-native';

export { KvTheme, type ThemeColors } from '@kovani/app/theme/KvTheme';
export { type ThemedProps, useKvTheme, withKvTheme } from '@kovani/app/theme/ThemeContext';
export { getStyles, themedSheets, themeStyleChooser } from '@kovani/app/theme/themedSheets';
export { THEME_CONSTANTS } from '@kovani/app/theme/tokens';
export { KvKeyboardAvoidingView } from '@kovani/platform/ui/KvKeyboardAvoidingView';
export {
  Animated as KvAnimated,
  Easing as KvEasing,
  ImageBackground as KvImageBackground,
  Platform as KvPlatform,
  ScrollView as KvScrollView,
  StyleSheet as KvStyleSheet,
  TextInput as KvTextInput,
  TouchableWithoutFeedback as KvTouchableWithoutFeedback,
  View as KvView,
} from 'react-native';
export { AnalyticsComponent } from './AnalyticsComponent';
export { type ImageSource, KvImage, type KvImageProps } from './KvImage';
export { KvModal, NavigationBarSpacer } from './KvModal';
export { KvText } from './KvText';
export { type EventProps, type EventRedirection, KvTouchable } from './KvTouchable';

/**
 * Created once for the module: made during a render, it would be a new component type each time,
 * and React would remount its views.
 */
export const KvAnimatedView = Animated.createAnimatedComponent(View);
