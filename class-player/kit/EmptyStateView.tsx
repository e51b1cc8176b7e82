/*
 * Centres an optional icon, a title and an optional description in a scroll view. The texts take
 * their colours from the theme and their sizes from the styles below.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { KvText } from './KvText';

interface Props {
  readonly icon?: ReactNode;
  readonly title: string;
  /**
   * An empty string counts as no description. The ternary turns it into null, since React Native
   * doesn't accept bare strings outside a text component.
   */
  readonly description?: string;
}

/** Fills a sidebar tab that has nothing to show. With large text, it scrolls. */
export function EmptyStateView({ icon, title, description }: Props) {
  const { TEXT_PRIMARY, TEXT_SECONDARY } = usePlayerTheme();
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={STYLES.content}>
      {icon}
      <KvText weight="semibold" style={[STYLES.title, { color: TEXT_PRIMARY }]}>
        {title}
      </KvText>
      {description ? (
        <KvText style={[STYLES.description, { color: TEXT_SECONDARY }]}>{description}</KvText>
      ) : null}
    </ScrollView>
  );
}

/**
 * `flexGrow` stretches the content to at least the height of the scroll view, which is what lets
 * `justifyContent` centre it. Taller content grows past that and scrolls.
 */
const STYLES = StyleSheet.create({
  content: {
    flexGrow: 1,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    maxWidth: moderateScale(200),
    padding: 8,
  },
  title: { marginTop: 12, fontSize: 14, lineHeight: 20, textAlign: 'center' },
  description: { marginTop: 4, fontSize: 12, lineHeight: 18, textAlign: 'center' },
});
