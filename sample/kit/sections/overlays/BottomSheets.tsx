/*
 * Opens bottom sheets one at a time from a row of buttons. `SHEETS` maps a button's label to a
 * function that builds the sheet, and `Examples` keeps the name of the open one. It hands that
 * function a `close` callback that resets the name, which unmounts the sheet. The sheets range
 * from bare `CustomBottomSheet` content to ready-made cards.
 */
import { QmvBSContent } from '@kovani/app/ui-components/composite/salesSheets/QmvBSContent';
import { TalkToKovaniBSContent } from '@kovani/app/ui-components/composite/salesSheets/TalkToKovaniBSContent';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  CustomBottomSheet,
  type SheetContentProps,
} from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { InfoBottomSheetCard } from '@kovani/app/ui-components/overlays/InfoBottomSheetCard';
import {
  KvTextInput,
  KvTouchable,
  KvView,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { type ReactNode, useState } from 'react';
import { Example } from '../../Example';

/**
 * The short choice takes the first three; the long list takes all twelve, to have more rows than
 * fit comfortably. Names are React keys, so they must be unique.
 */
const LANGUAGES = [
  'English',
  'Hindi',
  'Tamil',
  'Telugu',
  'Bengali',
  'Marathi',
  'Gujarati',
  'Kannada',
  'Malayalam',
  'Punjabi',
  'Urdu',
  'Odia',
];

const PICTURE = formatUtils.getImageUrl('goals/KSCGY.svg');

const nothing = () => {};

/**
 * A plain function called during the render of `Examples`, so it must not use hooks itself. Sheets
 * with state of their own are components that such a function returns.
 */
type Sheet = (close: () => void) => ReactNode;

/**
 * The order here is the order of the buttons, and a key is both label and lookup name, so renaming
 * one changes both.
 */
const SHEETS: Readonly<Record<string, Sheet>> = {
  Choice: (close) => (
    <CustomBottomSheet showBottomSheet title="Course language" handleBSClose={close}>
      <Choices rows={LANGUAGES.slice(0, 3)} />
    </CustomBottomSheet>
  ),
  'Long list': (close) => <LongList onClose={close} />,
  // After the header-less sheet that follows, note the difference: that one passes no
  // `handleBSClose`, so its Retry button is the one place that gets `close`.
  Form: (close) => <Report onClose={close} />,
  'Must answer': (close) => (
    <CustomBottomSheet showBottomSheet hideBSHeader innerWrapperStyle={{ minHeight: 0 }}>
      <KvView style={{ padding: 24, gap: 24, alignItems: 'center' }}>
        <H2 text="Internet connection is unstable" />
        <Button label="Retry now" size="large" onPress={close} />
      </KvView>
    </CustomBottomSheet>
  ),
  // `paddingTop` wins over `padding`, so the content starts 56 below the top and keeps 24 on the
  // other sides.
  Progress: (close) => (
    <CustomBottomSheet showBottomSheet hideBSHeader shouldShowBubble handleBSClose={close}>
      <KvView style={{ padding: 24, paddingTop: 56, gap: 8, alignItems: 'center' }}>
        <H2 text="Three of four lessons watched" />
        <P text="Watch the last one to finish the topic." />
      </KvView>
    </CustomBottomSheet>
  ),
  // Both buttons and `onClose` get the same callback, so any answer just closes the card and no
  // download starts.
  Message: (close) => (
    <InfoBottomSheetCard
      title="Download this lesson again?"
      subTitle="The file on this phone is damaged and can't be played."
      iconUrl={PICTURE}
      startButton={{ type: 'secondary', text: 'Later', onPress: close }}
      endButton={{ type: 'primary', text: 'Download', onPress: close }}
      onClose={close}
    />
  ),
  // The same card with a single button and no subtitle.
  Warning: (close) => (
    <InfoBottomSheetCard
      title="Remove download"
      iconUrl={PICTURE}
      startButton={{ type: 'danger', text: 'Remove', onPress: close }}
      onClose={close}
    />
  ),
  'Talk to us': (close) => (
    <TalkToKovaniBSContent
      title={'Need help with\nUPSC CSE - GS Subscription?'}
      subtitle="Talk to our experts who will guide you with all you need to crack it"
      imageUrl={formatUtils.getImageUrl('ttk/ttk-stars-v3.png')}
      totalCredits={1500}
      onContentMount={nothing}
      onCallPress={close}
      onClose={close}
    />
  ),
  Counselling: (close) => <QmvBSContent onCallPress={close} onClose={close} />,
};

export function Examples() {
  // While this names no entry of `SHEETS`, the lookup gives undefined and `?.` renders nothing.
  const [open, setOpen] = useState('');
  return (
    <Example row title="CustomBottomSheet and what is made of it">
      {Object.keys(SHEETS).map((name) => (
        <Button key={name} size="wrapText" label={name} onPress={() => setOpen(name)} />
      ))}
      {SHEETS[open]?.(() => setOpen(''))}
    </Example>
  );
}

/** Choosing closes the sheet that the rows are in. */
function Choices({ rows, onBottomSheetClose }: SheetContentProps & { readonly rows: readonly string[] }) {
  // The first row is drawn as the chosen one whatever is pressed, since no choice is stored.
  // Neither use of `Choices` passes `onBottomSheetClose` itself, so the rows depend on the sheet
  // around them to supply it.
  return rows.map((row, index) => (
    <KvTouchable
      key={row}
      onPress={onBottomSheetClose}
      style={{
        height: 48,
        paddingHorizontal: 16,
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'space-between',
      }}
    >
      <P bold={index === 0} color="primary" text={row} />
      {index === 0 && <Icon kvIcon name="check" size="mid" color="success" />}
    </KvTouchable>
  ));
}

function LongList({ onClose }: { readonly onClose: () => void }) {
  // Whether a line shows below the header is held here, but the sheet decides when, through the
  // setter it is given. Called without an argument, the setter means show. The footer is 76 high
  // with 16 of padding above and below, which leaves 44 for the button.
  const [hasLine, setLine] = useState(false);
  return (
    <CustomBottomSheet
      showBottomSheet
      title="Which languages can you follow a class on the Indian economy in?"
      subtitle="Educators of other languages stay hidden"
      shouldShowBrAfterHeader={hasLine}
      setShouldShowBrAfterHeader={(isShown = true) => setLine(isShown)}
      footer={
        <KvView style={{ height: 76, padding: 16 }}>
          <Button size="fullWidth" label="Done" onPress={onClose} />
        </KvView>
      }
      handleBSClose={onClose}
    >
      <Choices rows={LANGUAGES} />
    </CustomBottomSheet>
  );
}

function Report({ onClose }: { readonly onClose: () => void }) {
  const { colors } = useKvTheme();
  // Swaps the form for the thanks inside the same open sheet. Closing unmounts the component, so
  // the form is back at the next opening. The input is uncontrolled: its text isn't read and is
  // gone once the form is swapped out.
  const [isSent, setSent] = useState(false);
  return (
    <CustomBottomSheet showBottomSheet title="What seems to be the problem?" handleBSClose={onClose}>
      <KvView style={{ paddingHorizontal: 16, paddingBottom: 16, gap: 16 }}>
        {isSent ? (
          <P text="Thank you. We will look at the question." />
        ) : (
          <>
            <KvTextInput
              multiline
              placeholder="Write your feedback"
              placeholderTextColor={colors.inactive}
              style={{
                height: 96,
                padding: 12,
                borderWidth: 1,
                borderRadius: 4,
                borderColor: colors.border,
                color: colors.heading,
              }}
            />
            <Button label="Report" size="large" onPress={() => setSent(true)} />
          </>
        )}
      </KvView>
    </CustomBottomSheet>
  );
}
