import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { QuizButton } from './QuizButton';
import { QuizSheet } from './QuizSheet';

interface Props {
  readonly onYesExitPressed: () => void;
  readonly onNoPressed: () => void;
}

export const ExitQuizBottomSheet = ({ onYesExitPressed, onNoPressed }: Props) => (
  <QuizSheet title="🚪 Are you sure you want to exit?" onClose={onNoPressed}>
    <KvView style={STYLES.row}>
      <QuizButton label="Yes, exit" look="hollowDanger" style={STYLES.yes} onPress={onYesExitPressed} />
      <QuizButton label="No" style={STYLES.no} onPress={onNoPressed} />
    </KvView>
  </QuizSheet>
);

const STYLES = {
  row: { flexDirection: 'row', gap: T.SPACING_XSMALL },
  yes: { flex: 4 },
  no: { flex: 6 },
} as const;
