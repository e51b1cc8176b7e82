import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { KvText } from './KvText';

interface Props {
  readonly icon?: ReactNode;
  readonly title: string;
  readonly description?: string;
}

/** Fills a sidebar tab that has nothing to show. */
export function EmptyStateView({ icon, title, description }: Props) {
  const { TEXT_PRIMARY, TEXT_SECONDARY } = usePlayerTheme();
  return (
    <View style={STYLES.view}>
      {icon}
      <KvText weight="semibold" style={[STYLES.title, { color: TEXT_PRIMARY }]}>
        {title}
      </KvText>
      {description ? (
        <KvText style={[STYLES.description, { color: TEXT_SECONDARY }]}>{description}</KvText>
      ) : null}
    </View>
  );
}

const STYLES = StyleSheet.create({
  view: {
    flex: 1,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    maxWidth: moderateScale(200),
    paddingHorizontal: 8,
  },
  title: { marginTop: 12, fontSize: 14, lineHeight: 20, textAlign: 'center' },
  description: { marginTop: 4, fontSize: 12, lineHeight: 18, textAlign: 'center' },
});
