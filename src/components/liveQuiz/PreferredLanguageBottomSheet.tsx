import type { QuizLanguage } from '@kovani/app/models/liveQuiz';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  type EventRedirection,
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { FILL_PARENT } from './quizStyles';

export const MULTILANGUAGE_BS_TITLE = 'What is your preferred language?';
export const MULTILANGUAGE_BS_SUBTITLE = 'Questions will be shown in the preferred language';

interface Props {
  readonly languages: readonly QuizLanguage[];
  readonly title?: string;
  readonly subtitle?: string;
  /** Its tile is marked. */
  readonly selectedLanguage?: QuizLanguage;
  readonly onLanguageSelect: (language: QuizLanguage) => void;
  readonly closeLanguageSelectionBS: () => void;
  readonly handleEvent?: EventRedirection;
  /** The tiles' key in the analytics. */
  readonly uiKey?: string;
}

/** Asks in which language to play a quiz or contest. The caller hides it. */
export function PreferredLanguageBottomSheet(props: Props) {
  const { languages, selectedLanguage, onLanguageSelect, handleEvent } = props;
  const {
    title = 'Which language do you prefer?',
    subtitle = "We'll recommend you courses based on your language",
    uiKey = 'language_selected',
  } = props;
  const { colors } = useKvTheme();
  return (
    <CustomBottomSheet
      showBottomSheet
      isExp
      title={title}
      subtitle={subtitle}
      handleBSClose={props.closeLanguageSelectionBS}
      innerWrapperStyle={STYLES.sheet}
    >
      <KvView style={STYLES.tiles}>
        {languages.map((language) => {
          const isSelected = language.code === selectedLanguage?.code;
          // The server's tile colours are pale in both themes.
          const ink = language.color ? INK : colors.heading;
          return (
            <KvTouchable
              key={language.code}
              role="radio"
              aria-checked={isSelected}
              uiKey={uiKey}
              eventData={language.dataKey}
              eventRedirection={handleEvent}
              style={[STYLES.tile, { backgroundColor: language.color ?? colors.halfGrey }]}
              onPress={() => onLanguageSelect(language)}
            >
              {language.icon_url ? <KvImage source={{ uri: language.icon_url }} style={FILL_PARENT} /> : null}
              <KvView style={STYLES.name}>
                <KvView style={[STYLES.ring, { borderColor: ink }]}>
                  {isSelected && <KvView style={[STYLES.dot, { backgroundColor: ink }]} />}
                </KvView>
                <H3 text={language.display_name} numberOfLines={1} style={{ color: ink }} />
              </KvView>
            </KvTouchable>
          );
        })}
      </KvView>
    </CustomBottomSheet>
  );
}

const INK = '#1F2A37';
const RING = scaledSize(13);

const STYLES = {
  sheet: { minHeight: 0 },
  tiles: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    // When Yoga stretches wrapped tiles, it ignores their aspect ratio.
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    rowGap: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
  },
  tile: {
    width: '47.5%',
    aspectRatio: 312 / 128,
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    overflow: 'hidden',
  },
  name: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  ring: {
    width: RING,
    height: RING,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RING,
    borderWidth: T.BORDER_WIDTH,
  },
  dot: { width: RING / 2, height: RING / 2, borderRadius: RING },
} as const;
