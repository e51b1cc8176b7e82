import { getHeaderStyles, type HeaderStyles } from '@kovani/app/navigation/headerStyles';
import type { Navigation, NavigationOptions, OptionsSource } from '@kovani/app/navigation/types';
import {
  KvStyleSheet,
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readOptionalText } from '@kovani/platform/read';
import { Beginning } from '@kovani/platform/ui/Beginning';
import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { backIcon } from './headerButtons';

interface Props {
  readonly navigation: Navigation;
  /** The first screen of a tab has no back arrow: the tab bar leads away from it. */
  readonly isTabRoot?: boolean;
  /** Later sources override earlier ones. */
  readonly sources: readonly (OptionsSource | undefined)[];
}

/** A screen's header, merged from the route's and the screen's options. */
export function StackHeader({ navigation, isTabRoot = false, sources }: Props) {
  const theme = useKvTheme();
  const context = { navigation, theme };
  const options: NavigationOptions = Object.assign(
    {},
    ...sources.map((source) => (typeof source === 'function' ? source(context) : source)),
  );
  if (options.header !== undefined) return options.header;

  const { headerType, isHeaderElevated, title = readOptionalText(navigation.state.params.title) } = options;
  const look = headerType ? getHeaderStyles(theme, headerType, isHeaderElevated) : STANDARD_LOOK;
  const { color = theme.colors.heading } = look.headerTitleStyle;
  const { headerLeft = !isTabRoot && backIcon(navigation, { iconColor: color }) } = options;
  return (
    <KvView style={[styles.bar, look.headerStyle, options.headerStyle]}>
      {headerLeft}
      <KvView style={[styles.middle, !headerLeft && styles.first]}>
        <Title
          title={title}
          isSaid={!isTabRoot}
          style={[styles.title, look.headerTitleStyle, options.headerTitleStyle]}
        />
      </KvView>
      {options.headerRight}
    </KvView>
  );
}

const STANDARD_LOOK: HeaderStyles = {
  headerStyle: { backgroundColor: T.COLOR_APP_BACK_SECONDARY },
  headerTitleStyle: { color: T.COLOR_WHITE },
};

interface TitleProps {
  readonly title: ReactNode;
  /** Says the new page's title. Of a tab, its button has been heard. */
  readonly isSaid: boolean;
  readonly style: StyleProp<TextStyle>;
}

function Title({ title, isSaid, style }: TitleProps) {
  if (!title || typeof title !== 'string') return title;
  const text = (
    <KvText accessibilityRole={isSaid ? undefined : 'header'} numberOfLines={1} style={style}>
      {title}
    </KvText>
  );
  return isSaid ? (
    <Beginning yields label={title} of="page">
      {text}
    </Beginning>
  ) : (
    text
  );
}

const styles = KvStyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', minHeight: T.SPACING_XXLARGE, zIndex: 1 },
  middle: { flex: 1, paddingHorizontal: T.SPACING_TINY },
  first: { paddingLeft: T.SPACING_SMALL },
  title: {
    fontSize: T.HEADING_APPBAR_SIZE,
    fontFamily: T.HEADING_APPBAR_FONT,
    lineHeight: T.HEADING_APPBAR_LINE_HEIGHT,
  },
});
