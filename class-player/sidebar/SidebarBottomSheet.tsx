/*
 * Shows the open sheet of the sidebar's kind and reports when it was viewed and dismissed. The
 * store says which sheet is open, and the component remembers the last one so that it can animate
 * out. Content comes from a table by type, and button presses go to a shared action handler. The
 * view and dismissal events are sent when the container's animations complete, not when the store
 * changes.
 */
import { chatEvents, chatProperties } from '@kovani/class-player/analytics/names/chatNames';
import { BottomSheetContainer } from '@kovani/class-player/kit/BottomSheetContainer';
import { lineIcon } from '@kovani/class-player/kit/callIcons';
import { box, Illustration } from '@kovani/class-player/kit/Illustration';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { RaiseHandReasonOptions } from '@kovani/class-player/raise-hand/RaiseHandSheets';
import { closeSheet, selectOpenSheet } from '@kovani/class-player/session/sheets';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { readText } from '@kovani/platform/read';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { onBottomSheetCtaClick, sendSheetEvent } from './sheetActions';
import {
  isSidebarSheet,
  type SheetContent,
  SIDEBAR_SHEETS,
  type SidebarBottomSheetTypes,
} from './sheetContents';

const GuidelineCheckIcon = lineIcon(`${box(3, 3, 18, 18, 5)}M8 12l3 3 5-6`, { strokeWidth: 1.5 });

/** Guidelines, verification and other notices, in the sidebar's column. */
export function SidebarBottomSheet() {
  // Sheets that belong elsewhere become undefined, so opening one of those closes this one.
  const openType = useClassSelector((state) => {
    const type = selectOpenSheet(state);
    return isSidebarSheet(type) ? type : undefined;
  });
  // The last sheet keeps its content while it slides out.
  const [type, setType] = useState(openType);
  // Setting state during render makes React render again at once with the new type, before the old
  // content is painted. The check against the current type stops this from looping.
  if (openType && openType !== type) setType(openType);
  // The key gives another type a fresh Sheet, so a button press isn't carried over to it. After
  // closing, the same type stays mounted with isOpen false.
  return type ? <Sheet key={type} type={type} isOpen={openType === type} /> : null;
}

function Sheet({ type, isOpen }: { readonly type: SidebarBottomSheetTypes; readonly isOpen: boolean }) {
  const session = useClass();
  // A ref, because the closing callback needs the value later and a change to it needs no render.
  const wasButtonPressed = useRef(false);
  const content = SIDEBAR_SHEETS[type];
  // The token's own text applies to BANNED alone. For other types this is false, and for an empty
  // text it is falsy, so the body falls back to the table's description.
  const descriptionText = type === 'BANNED' && readText(session.token?.chat_disable_text);
  // The flag is set before the action, which may itself lead to the sheet closing.
  const press = () => {
    wasButtonPressed.current = true;
    onBottomSheetCtaClick(session, type);
  };
  // Content without a button text gets the raise-hand reasons as its footer, so a new sheet type
  // needs a button text unless it wants those.
  return (
    <BottomSheetContainer
      isOpen={isOpen}
      isClosable={content.isClosable}
      onClosePress={() => session.store.dispatch(closeSheet(type, 'CLOSE'))}
      onOpenAnimationComplete={() => sendSheetEvent(session, chatEvents.BOTTOMSHEET_VIEWED, type)}
      onCloseAnimationComplete={(isAutoDismissed) => {
        // A close after a button press doesn't count as automatic: true from the container and a
        // pressed button give true && !true, which is false.
        const how = { [chatProperties.IS_AUTO_DISMISSED]: isAutoDismissed && !wasButtonPressed.current };
        // Reset here because reopening the same type reuses this component and its ref.
        wasButtonPressed.current = false;
        sendSheetEvent(session, chatEvents.BOTTOMSHEET_DISMISSED, type, how);
      }}
      renderContent={() => <Body {...content} description={descriptionText || content.description} />}
      renderFooter={() =>
        content.buttonText ? <MainButton {...content} onPress={press} /> : <RaiseHandReasonOptions />
      }
    />
  );
}

/**
 * The lines of the list serve as their own keys, so they must differ within one sheet.
 */
function Body({ picture, title, description, list, testIds }: SheetContent) {
  return (
    <View style={STYLES.body}>
      {picture && (
        <View style={STYLES.picture}>
          <Illustration drawing={picture} />
        </View>
      )}
      <Beginning slidesIn label={`${title}. ${description}`} of="sheet">
        <ThemedText size={16} weight="semibold" testID={testIds?.title}>
          {title}
        </ThemedText>
        <ThemedText color="TEXT_SECONDARY" testID={testIds?.description} style={STYLES.description}>
          {description}
        </ThemedText>
      </Beginning>
      {list?.map((line) => (
        <View key={line} style={STYLES.line}>
          <GuidelineCheckIcon size={20} color="#2D81F7" />
          <ThemedText size={13} weight="semibold" style={STYLES.lineText}>
            {line}
          </ThemedText>
        </View>
      ))}
    </View>
  );
}

function MainButton({
  buttonText,
  isOffer,
  testIds,
  onPress,
}: SheetContent & { readonly onPress: () => void }) {
  const { GREEN, INVERSE_BASE_FILL } = usePlayerTheme();
  return (
    <Pressable
      accessibilityRole="button"
      testID={testIds?.button}
      onPress={onPress}
      style={({ pressed }) => [
        STYLES.button,
        { backgroundColor: isOffer ? GREEN : INVERSE_BASE_FILL, opacity: pressed ? 0.8 : 1 },
      ]}
    >
      <ThemedText size={14} weight="bold" centered color={isOffer ? 'WHITE' : 'BG_MAIN'}>
        {buttonText}
      </ThemedText>
    </Pressable>
  );
}

const STYLES = StyleSheet.create({
  body: { paddingHorizontal: 16, paddingBottom: 4 },
  picture: { marginLeft: -12, marginBottom: 8 },
  description: { marginTop: 2, marginBottom: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 6 },
  lineText: { flex: 1 },
  button: { minHeight: 40, margin: 12, marginHorizontal: 16, borderRadius: 8, justifyContent: 'center' },
});
