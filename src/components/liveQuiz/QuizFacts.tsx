import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';

interface Props {
  readonly topic: string;
  readonly questions?: number;
  readonly secondsPerQuestion?: number;
}

const Fact = ({ label, value }: { readonly label: string; readonly value: string | number }) => (
  <KvView accessible style={STYLES.fact}>
    <Span text={label} color="secondary" />
    <H3 text={value} numberOfLines={2} />
  </KvView>
);

export const QuizFacts = ({ topic, questions, secondsPerQuestion }: Props) => (
  <KvView style={STYLES.facts}>
    <KvView style={STYLES.row}>
      <Fact label="Topic" value={topic || '-'} />
    </KvView>
    <KvView style={STYLES.row}>
      {questions !== undefined && <Fact label="Questions" value={questions} />}
      {secondsPerQuestion !== undefined && (
        <Fact label="Time per ques." value={formatUtils.pluralize(secondsPerQuestion, 'sec')} />
      )}
    </KvView>
  </KvView>
);

const STYLES = {
  facts: { gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL },
  row: { flexDirection: 'row' },
  fact: { flex: 1, gap: T.SPACING_DWARF },
} as const;
