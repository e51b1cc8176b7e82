import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { QuizButton } from './QuizButton';
import { SHEET_BODY, SHEET_TITLE } from './QuizSheet';

interface Props {
  /** Shown instead, if the server refuses to go on. */
  readonly refusal?: string;
  readonly onRetryNowPressed: () => void;
}

/** Stands in for a live screen. It isn't a modal, which would swallow the back key and trap the learner. */
export function UnstableInternetCard({ refusal, onRetryNowPressed }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.page}>
      <KvView style={styles.picture}>
        <Picture name={refusal ? 'serverError' : 'noInternet'} />
      </KvView>
      <LiveRegion style={[SHEET_BODY, styles.card]}>
        <H2 text={refusal ?? '🚫 Internet connection is unstable'} style={SHEET_TITLE} />
        <QuizButton label="Retry now" onPress={onRetryNowPressed} />
      </LiveRegion>
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  page: { flex: 1, backgroundColor: colors.cardBgV4 },
  picture: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: {
    backgroundColor: colors.bg,
    borderTopLeftRadius: T.BORDER_RADIUS_MAX,
    borderTopRightRadius: T.BORDER_RADIUS_MAX,
  },
}));
