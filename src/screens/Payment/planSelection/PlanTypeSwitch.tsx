import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import type { Tab } from './plans';

interface Segment {
  readonly tab: Tab;
  readonly label: string;
  readonly isOffered: boolean;
  readonly isBold?: boolean;
  readonly hasStars?: boolean;
}

interface Look {
  readonly ground: string;
  readonly text: string;
}

interface Props {
  readonly segments: readonly Segment[];
  readonly active: Tab;
  readonly selectedLook: Look;
  readonly look: Look;
  readonly borderColor: string;
  readonly onPress: (tab: Tab) => void;
}

/** The switch between editions. It isn't drawn if there is only one. */
export function PlanTypeSwitch({ segments, active, selectedLook, look, borderColor, onPress }: Props) {
  const offered = segments.filter(({ isOffered }) => isOffered);
  if (offered.length < 2) return null;
  return (
    <KvView role="tablist" style={[styles.row, { borderColor, backgroundColor: borderColor }]}>
      {offered.map(({ tab, label, isBold, hasStars }) => {
        const { ground, text } = tab === active ? selectedLook : look;
        return (
          <KvTouchable
            key={tab}
            accessibilityRole="tab"
            aria-selected={tab === active}
            onPress={() => onPress(tab)}
            style={[styles.segment, { backgroundColor: ground }]}
          >
            <Span bold={isBold || tab === active} text={label} style={{ color: text }} />
            {hasStars && <Icon kvIcon name="star-filled" size="belowMid" color={text} />}
          </KvTouchable>
        );
      })}
    </KvView>
  );
}

const styles = {
  row: {
    flexDirection: 'row',
    alignSelf: 'center',
    gap: 1,
    borderWidth: 1,
    borderRadius: T.BORDER_RADIUS_BIG,
    overflow: 'hidden',
  },
  segment: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_DWARF,
    minWidth: 68,
    height: 40,
    paddingHorizontal: T.SPACING_TINY,
  },
} as const;
