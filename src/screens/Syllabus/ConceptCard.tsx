import type { SyllabusConcept } from '@kovani/app/store/slices/syllabus';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventRedirection,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressBar } from '@kovani/app/ui-components/status/ProgressBar';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { CourseCounts, FACTS } from './CourseCounts';
import { LinkRow } from './LinkRow';
import type { ConceptRow } from './syllabusRows';

interface Props extends Pick<ConceptRow, 'concept' | 'isFirst' | 'isLast'> {
  readonly isSubscribed: boolean;
  readonly onPress: (concept: SyllabusConcept) => void;
  readonly eventRedirection: EventRedirection;
}

export function ConceptCard({ concept, isFirst, isLast, isSubscribed, onPress, eventRedirection }: Props) {
  const { name, progress, enrolled_count, upcoming_count } = concept;
  return (
    <LinkRow
      isFirst={isFirst}
      isLast={isLast}
      uiKey="concept_card"
      eventData={concept.dataKey}
      eventRedirection={eventRedirection}
      onPress={() => onPress(concept)}
    >
      <KvView style={TEXTS}>
        <P bold color="primary" text={name} />
        {isSubscribed ? (
          <CourseCounts enrolled={enrolled_count} upcoming={upcoming_count} />
        ) : (
          <StartingSoon {...concept} />
        )}
      </KvView>
      {progress > 0 && <Progress percent={progress} />}
    </LinkRow>
  );
}

const TEXTS = { flex: 1 };

const DAYS: Readonly<Partial<Record<number, string>>> = { 0: 'today', 1: 'tomorrow' };

/** The courses that begin today or tomorrow. */
function StartingSoon({ window = -1, window_count }: Pick<SyllabusConcept, 'window' | 'window_count'>) {
  const styles = sheets(useKvTheme());
  const day = DAYS[window];
  if (!day || window_count <= 0) return null;
  const courses = `course${formatUtils.getPluralSuffix(window_count)}`;
  return (
    <KvView style={FACTS}>
      <KvView style={styles.badge}>
        <Icon kvIcon name="play-big" size="mini" color={styles.onBadge.color} />
      </KvView>
      <Span text={`${window_count} ${courses} starting ${day}`} style={styles.soon} />
    </KvView>
  );
}

function Progress({ percent }: { readonly percent: number }) {
  const { colors } = useKvTheme();
  if (percent === 100) return <Icon kvIcon name="check-circle" color="success" accessibilityLabel="Done" />;
  return (
    <ProgressBar
      type="circle"
      radius={scaledSize(12)}
      strokeWidth={scaledSize(3)}
      fillPercentage={percent}
      fillColor={colors.success}
      backgroundColor={colors.halfGrey}
    />
  );
}

const sheets = themedSheets((colors) => ({
  badge: {
    alignItems: 'center',
    justifyContent: 'center',
    width: T.ICON_SIZE_MID,
    height: T.ICON_SIZE_MID,
    marginRight: T.SPACING_MINIMUM,
    borderRadius: T.ICON_SIZE_MID / 2,
    backgroundColor: colors.orangeVariant,
  },
  onBadge: { color: colors.onAccent },
  soon: { color: colors.orangeVariant },
}));
