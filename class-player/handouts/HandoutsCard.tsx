/*
 * Renders a handout's texts in one of two layouts, chosen by the variant. The title and subtitle
 * appear in both, while the label belongs to the tab and the detail lines to the sheet. The texts
 * are computed again at each render from the handout, the class's educator and the current time,
 * so the component holds no copy that could go stale against the store.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import {
  type HandoutDetails,
  type HandoutRecord,
  HandoutTypes,
  hasHandoutExpired,
  isStaticHandoutModel,
} from '@kovani/class-player/store/models/handout';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { PlayerTheme } from '@kovani/class-player/theme/themes';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { StyleSheet, View } from 'react-native';
import { HandoutVariant } from './handoutButtons';
import { getCardTexts } from './handoutTexts';

interface Props {
  readonly handout: HandoutRecord;
  readonly variant: HandoutVariant;
}

/**
 * Static handouts are missing here because they bring their own label colour. Another handout type
 * needs an entry, since the lookup below covers whatever isn't static.
 */
const LABEL_COLORS = {
  [HandoutTypes.VANTOR]: 'HANDOUT_VANTOR_DARK',
  [HandoutTypes.BATCH]: 'HANDOUT_BATCH_DARK',
  [HandoutTypes.COMPETE]: 'HANDOUT_COMPETE_DARK',
} as const;

/**
 * The static check has to come first: it narrows the type, so that the remaining types are the
 * keys of the table above. The table gives the name of a theme colour, and the theme gives the
 * colour itself.
 */
const labelColorOf = (details: HandoutDetails, theme: PlayerTheme) =>
  isStaticHandoutModel(details) ? details.bottomSheetDetails.labelColor : theme[LABEL_COLORS[details.type]];

/** The tab shows a card with its label, the sheet with its detail lines. */
export function HandoutsCard({ handout, variant }: Props) {
  const theme = usePlayerTheme();
  const educatorId = useClassSelector(({ classData }) => classData.educatorId ?? '');
  // The time is taken at render, so a text that depends on it changes only when something makes
  // the card render again.
  const { labelText, title, subtitle, detailsList } = getCardTexts(handout, educatorId, Date.now());
  const labelColor = labelColorOf(handout.details, theme);
  // In the tab, the label needs both a text and a colour; if either is empty, it is left out
  // instead of leaving a blank patch. A subtitle turns red once the handout has expired.
  const isSheet = variant === HandoutVariant.BOTTOMSHEET;
  const heading = (
    <ThemedText size={isSheet ? 16 : 14} weight="semibold">
      {title}
    </ThemedText>
  );
  return (
    <View style={isSheet ? STYLES.inSheet : STYLES.inTab}>
      {!isSheet && labelText && labelColor ? (
        <View style={[STYLES.label, { backgroundColor: labelColor }]}>
          <ThemedText
            size={10}
            weight="bold"
            color={isStaticHandoutModel(handout.details) ? 'WHITE' : 'BG_MAIN'}
          >
            {labelText}
          </ThemedText>
        </View>
      ) : null}
      {isSheet ? (
        <Beginning slidesIn label={title} of={handout.uid}>
          {heading}
        </Beginning>
      ) : (
        heading
      )}
      {subtitle ? (
        <ThemedText
          size={isSheet ? 13 : 12}
          weight={isSheet ? 'semibold' : 'normal'}
          color={hasHandoutExpired(handout) ? 'RED_TEXT' : 'TEXT_PRIMARY'}
        >
          {subtitle}
        </ThemedText>
      ) : null}
      {isSheet &&
        [...new Set(detailsList.filter(Boolean))].map((line) => (
          <View key={line} style={STYLES.line}>
            <KvIcon name="check" size={18} color={theme.GREEN} />
            <ThemedText size={13} color="TEXT_SECONDARY" style={STYLES.lineText}>
              {line}
            </ThemedText>
          </View>
        ))}
    </View>
  );
}

/**
 * The tab's card has no padding of its own because the list item around it already pads by 12.
 */
const STYLES = StyleSheet.create({
  inTab: { gap: 4 },
  inSheet: { gap: 8, paddingHorizontal: 12, paddingBottom: 8 },
  label: { alignSelf: 'flex-start', paddingHorizontal: 6, paddingVertical: 2, borderRadius: 4 },
  line: { flexDirection: 'row', gap: 8 },
  lineText: { flex: 1 },
});
