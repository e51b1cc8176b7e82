/*
 * Shows one of three things for a class: a spinner while its formats are being looked up, a row of
 * format chips, or a notice that leads to the app store. The lookup itself happens in the parent,
 * which leaves this section out when there are no choices. A tap on a chip hands the format back
 * to the parent, which does the download.
 */
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { openStorePage } from '@kovani/platform/device/storePage';
import { ActivityIndicator } from 'react-native';
import { SheetAction } from '../SheetAction';
import { ChoiceChips } from './ChoiceChips';
import { type DownloadChoices, type DownloadOption, getSizeInMB } from './downloadChoices';

interface Props {
  readonly choices: DownloadChoices | 'loading';
  /**
   * Receives the downloader's metaData untouched along with the option; its type is unknown
   * because nothing here reads it.
   */
  readonly onChoose: (option: DownloadOption, metaData: unknown) => void;
  /** Called before the app store opens. */
  readonly onPressUpdate?: () => void;
}

/** The download formats of a class, or a notice that the app needs an update. */
export function DownloadSection({ choices, onChoose, onPressUpdate }: Props) {
  if (choices === 'loading') return <ActivityIndicator accessibilityLabel="Loading" style={STYLES.loader} />;
  const { options, metaData, isSupported } = choices;
  // The chips show a formatted copy of each option: the resolution "720P" reads "720p". A size of
  // -1 means that it isn't known, and the chip then has no note.
  return (
    <>
      <SheetAction icon="download" text="Download lesson" />
      {isSupported ? (
        <ChoiceChips
          testId="download_lesson"
          choices={options.map((option) => ({
            label: formatUtils.toUpperCaseFirst(option.resolution),
            note: option.size === -1 ? undefined : `${getSizeInMB(option.size)} MB`,
            // Passes the option as it came, with its raw resolution and numeric size, not the text
            // on the chip.
            onPress: () => onChoose(option, metaData),
          }))}
        />
      ) : (
        <UpdateNotice onPress={onPressUpdate} />
      )}
    </>
  );
}

function UpdateNotice({ onPress }: { readonly onPress?: () => void }) {
  const { dark } = useKvTheme();
  const look = dark ? DARK_NOTICE : LIGHT_NOTICE;
  // The callback runs before the store is opened, so the press is reported even if opening fails.
  const redirectToPlayStore = () => {
    onPress?.();
    // If the store can't be opened, the notice still says what to do.
    openStorePage().catch(() => {});
  };
  return (
    <KvTouchable onPress={redirectToPlayStore} style={[STYLES.notice, { backgroundColor: look.ground }]}>
      <Picture name="appUpdate" size={56} />
      <P bold text="App update required to download lessons" style={[STYLES.text, { color: look.text }]} />
    </KvTouchable>
  );
}

/**
 * Ground and text colours are chosen as a pair, so change them together to keep the text readable.
 */
const LIGHT_NOTICE = { ground: '#FDF2CD', text: '#3C4852' };
const DARK_NOTICE = { ground: '#6D6343', text: '#F4F4F3' };

const STYLES = {
  loader: { height: T.BUTTON_HEIGHT_DEFAULT },
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    marginHorizontal: T.SPACING_SMALL,
    marginBottom: T.SPACING_TINY,
    padding: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  text: { flex: 1 },
} as const;
