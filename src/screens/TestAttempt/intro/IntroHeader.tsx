import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { StatusTag } from '@kovani/app/ui-components/labels/StatusTag';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H3, H4, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { inserted } from '@kovani/platform/text/direction';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { type InfoRow, languageRow, scheduleRow, sizeRow, startsInText } from './introRows';
import { LiveTimes } from './LiveTimes';

const PICTURE_SIZE = 96;

function TestIntroInfoRow({ row }: { readonly row: InfoRow | undefined }) {
  const styles = sheets(useKvTheme());
  if (!row) return null;
  return (
    <KvView style={styles.row}>
      <KvView style={styles.tile}>
        <Icon kvIcon name={row.icon} size="document_save" color={row.isLive ? 'success' : 'black'} />
      </KvView>
      <KvView style={styles.texts}>
        <H3 text={row.title} style={row.isLive && styles.live} />
        {row.subtitle ? <Span text={row.subtitle} style={row.isLive && styles.live} /> : null}
      </KvView>
    </KvView>
  );
}

interface Props {
  readonly quiz: Quiz;
  readonly isGtpGoal: boolean;
  readonly isTicking: boolean;
}

export function IntroHeader({ quiz, isGtpGoal, isTicking }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { is_special, programme_type } = quiz.collection.programme;
  const educator = quiz.educators.length === 1 ? quiz.educators[0] : undefined;
  return (
    <LinearGradientView
      colors={[theme.colors.testIntroYellowLight2, theme.colors.testIntroYellowLight1]}
      style={styles.header}
    >
      <Picture name="test" size={PICTURE_SIZE} style={styles.picture} />
      <KvView style={styles.texts}>
        <KvView style={styles.line}>
          {(is_special || isGtpGoal) && <StatusTag size="small" text={is_special ? 'FREE' : 'ZELRA'} />}
          <H4 text={programme_type === T.TEST ? 'Test' : 'Quiz'} style={styles.kind} />
        </KvView>
        <H1 isPageTitle text={quiz.title} testId="test_intro_title" />
        {educator && educator.name !== '' && (
          <KvView style={styles.line}>
            <P text={`By ${inserted(educator.name)}`} />
            {educator.isVerified && <Icon kvIcon name="verified" size="mid" color="verified" />}
          </KvView>
        )}
      </KvView>
      <LiveTimes quiz={quiz} isTicking={isTicking}>
        {(times) => <TestIntroInfoRow row={scheduleRow(quiz, times)} />}
      </LiveTimes>
      <TestIntroInfoRow row={sizeRow(quiz)} />
      <TestIntroInfoRow row={languageRow(quiz)} />
      <LiveTimes quiz={quiz} isTicking={isTicking}>
        {(times) =>
          startsInText(quiz, times) !== '' && (
            <H3 text={startsInText(quiz, times)} style={styles.besidePicture} />
          )
        }
      </LiveTimes>
    </LinearGradientView>
  );
}

export function TestIntroShimmer() {
  const styles = sheets(useKvTheme());
  const position = useShimmerPosition();
  const bar = (width: number | `${number}%`, height = 13, key?: number) => (
    <Shimmer key={key} shimmerPosition={position} style={{ width, height, borderRadius: T.BORDER_RADIUS }} />
  );
  const labelled = (size: number) => (
    <KvView style={styles.row}>
      {bar(size, size)}
      {bar(100)}
    </KvView>
  );
  const block = (
    <>
      {labelled(20)}
      {[0, 1, 2, 3].map((key) => bar('80%', 13, key))}
    </>
  );
  return (
    <KvView role="progressbar" aria-label="Loading" style={styles.header}>
      {bar(48)}
      {bar('70%', 24)}
      {labelled(40)}
      {labelled(40)}
      {block}
      {block}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  header: { padding: T.SPACING_SMALL, paddingBottom: T.SPACING_MEDIUM, gap: T.SPACING_SMALL },
  picture: { position: 'absolute', right: T.SPACING_TINY, bottom: T.SPACING_TINY },
  besidePicture: { marginRight: PICTURE_SIZE },
  line: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  kind: { color: colors.textSecondary },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  tile: {
    padding: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.orangeVariantV1,
  },
  texts: { flexShrink: 1, gap: T.SPACING_MINIMUM },
  live: { color: colors.success },
}));
