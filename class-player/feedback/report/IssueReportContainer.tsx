import { useBackKey } from '@kovani/class-player/kit/hooks/useBackKey';
import { useKeyboard } from '@kovani/class-player/kit/hooks/useKeyboard';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ModalBackdrop } from '@kovani/class-player/kit/ModalBackdrop';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { closeSheet, isSheetOpen } from '@kovani/class-player/session/sheets';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { FeedbackSuggestionInput } from '../FeedbackSuggestionInput';
import { ReportImageAttachment } from './ReportImageAttachment';
import { REPORT_MODAL, useIssueReport } from './useIssueReport';

const MAX_LENGTH = 180;

export function IssueReportContainer() {
  return useClassSelector((state) => isSheetOpen(state, 'REPORT')) ? <ReportIssueModal /> : null;
}

function ReportIssueModal() {
  const dispatch = useClassDispatch();
  const { BG_MAIN, TEXT_SECONDARY, RED } = usePlayerTheme();
  const keyboard = useKeyboard();
  const isReplay = useClassSelector(({ classData }) => classData.isReplay);
  const report = useIssueReport(isReplay, () => dispatch(closeSheet('REPORT')));
  useBackKey(report.close);
  return (
    <View style={[StyleSheet.absoluteFill, { paddingBottom: keyboard.height }]}>
      <ModalBackdrop />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={STYLES.area}>
        <View
          role="dialog"
          aria-label={REPORT_MODAL.TITLE}
          style={[STYLES.card, { backgroundColor: BG_MAIN }]}
        >
          {/* A landscape keyboard leaves room for two lines and the buttons only. */}
          <View style={[STYLES.spread, keyboard.visible && STYLES.hidden]}>
            <ThemedText weight="semibold" size={16}>
              {REPORT_MODAL.TITLE}
            </ThemedText>
            <Pressable role="button" aria-label="Close report" hitSlop={12} onPress={report.close}>
              <KvIcon name="close" size={20} color={TEXT_SECONDARY} />
            </Pressable>
          </View>
          <FeedbackSuggestionInput
            testID="report_modal_textfield"
            placeholder={REPORT_MODAL.PLACEHOLDER}
            maxLength={MAX_LENGTH}
            value={report.text}
            onChangeText={report.changeText}
            style={[STYLES.field, { height: keyboard.visible ? 64 : 144 }]}
          />
          <View style={STYLES.spread}>
            <ReportImageAttachment
              uri={report.imageUri}
              isUploading={report.isUploading}
              onChange={report.changeImage}
            />
            <View style={STYLES.send}>
              <PlayerButton
                type="PRE_SUB"
                size="PILL"
                text={REPORT_MODAL.BUTTON_TEXT}
                loading={report.isSending}
                clickable={!report.isUploading}
                onPress={report.send}
              />
            </View>
          </View>
          {report.error ? (
            <View role="alert" style={STYLES.error}>
              <KvIcon name="info" size={16} color={RED} />
              <ThemedText weight="semibold" color="RED" style={STYLES.errorText}>
                {report.error}
              </ThemedText>
            </View>
          ) : null}
        </View>
      </ScrollView>
    </View>
  );
}

const STYLES = StyleSheet.create({
  area: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 8 },
  card: { width: 392, maxWidth: '100%', gap: 8, paddingHorizontal: 16, paddingVertical: 12, borderRadius: 4 },
  spread: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  hidden: { display: 'none' },
  field: { padding: 10, borderWidth: 1, borderRadius: 4 },
  errorText: { flex: 1 },
  send: { minWidth: 80 },
  error: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});
