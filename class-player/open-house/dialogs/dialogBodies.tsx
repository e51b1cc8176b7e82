/*
 * Supplies the component that draws each type of dialog. Except for the learner actions, the
 * bodies build on ActionDialogBody: they spread the received props into it and then set a look,
 * icons, texts or extra content, and what follows the spread wins over the caller's value. Two
 * bodies also read the room's state and so can change while open: one closes itself when its
 * learner leaves the stage, the other switches between leaving and ending the room.
 */
import { type IconProps, MicrophoneIcon } from '@kovani/class-player/kit/callIcons';
import { PlayerAvatar } from '@kovani/class-player/kit/PlayerAvatar';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ThumbIcon } from '@kovani/class-player/kit/ThumbIcon';
import { useRoomField, useRoomSelector } from '@kovani/class-player/store/openHouseState';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { type ComponentType, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '../Button';
import { CheckIcon, MicOffIcon, PeopleIcon, SpeechIcon } from '../kit/icons';
import { getEducatorsOnStage, isOnMute, isOnStage } from '../selectors';
import { OPEN_HOUSE } from '../texts';
import { ActionDialogBody, ButtonRow } from './ActionDialogBody';
import { TEST_AUTOMATION_IDS as IDS } from './automationIds';
import { DialogHeader } from './DialogHeader';
import type { DIALOG_TYPE, DialogBodyProps } from './dialogTypes';

/**
 * Matched to the benefit texts by position: the first feature gets the microphone, and a fourth
 * one would get no icon.
 */
const BENEFIT_ICONS = [MicrophoneIcon, PeopleIcon, SpeechIcon];

const GenericDialog = (dialog: DialogBodyProps) => <ActionDialogBody {...dialog} primaryType="PRIMARY" />;

const WarningDialog = (dialog: DialogBodyProps) => (
  <ActionDialogBody {...dialog} primaryType="DANGER_OUTLINE" />
);

/**
 * The undefined after the spread removes the second button even if the caller's texts carry a
 * label for it, which is possible where a whole DialogContent is passed in.
 */
const SingleActionDialog = (dialog: DialogBodyProps) => (
  <GenericDialog {...dialog} secondaryAction={undefined} />
);

/**
 * The thumb down belongs to the primary button and the thumb up to the secondary one. This has to
 * agree with showFeedbackDialog, which gives NOT_GOOD to the primary action and LOVED_IT to the
 * secondary.
 */
function FeedbackDialog(dialog: DialogBodyProps) {
  const thumb = { size: moderateScale(24), color: usePlayerTheme().NEW_TEXT_PRIMARY };
  return (
    <ActionDialogBody
      {...dialog}
      primaryType="OUTLINE"
      primaryIcon={<ThumbIcon isUp={false} {...thumb} />}
      secondaryIcon={<ThumbIcon isUp {...thumb} />}
    />
  );
}

/**
 * Mute and remove stand in separate rows, which ActionDialogBody can't give, so this body puts
 * DialogHeader and ButtonRow together itself. The avatar goes in as the header's child, and no
 * illustration is passed on.
 */
function EducatorActionsOnLearnerDialog({
  title,
  description,
  avatar,
  feed = 0,
  dismiss,
  ...dialog
}: DialogBodyProps) {
  const isPresent = useRoomSelector((root) => isOnStage(root, feed));
  // Followed while the dialog is open, so the mute button becomes disabled as soon as the learner
  // is muted by other means.
  const isMuted = useRoomSelector((root) => isOnMute(root, feed));
  // Once the learner is off the stage, neither action has a target, so the dialog closes as if the
  // backdrop were tapped. The effect also runs after the first render, which covers a learner who
  // left just before the dialog opened.
  useEffect(() => {
    if (!isPresent) dismiss();
  }, [isPresent, dismiss]);
  return (
    <>
      <DialogHeader title={title} description={description}>
        <PlayerAvatar size={moderateScale(80)} name={title} avatar={avatar} />
      </DialogHeader>
      <ButtonRow>
        <Button
          type="OUTLINE"
          label={dialog.secondaryAction ?? ''}
          automationId={dialog.secondaryAutomationId}
          disabled={isMuted}
          onPress={dialog.onSecondary}
        >
          <MicOffIcon size={24} />
        </Button>
      </ButtonRow>
      <ButtonRow>
        <Button
          type="DANGER_OUTLINE"
          label={dialog.primaryAction ?? ''}
          automationId={dialog.primaryAutomationId}
          onPress={dialog.onPrimary}
        />
      </ButtonRow>
    </>
  );
}

/** The only educator on the stage can't just leave, unless the room can't be ended either. */
function EducatorLeaveOrEndRoomDialog(dialog: DialogBodyProps) {
  const isSocketSubscribed = useRoomField('isSocketSubscribed');
  // With two educators on the stage, leaving is offered. With one, it is offered only while the
  // socket is not subscribed: the end button is disabled then, and leaving is the way out.
  const mayLeave = useRoomSelector((root) => getEducatorsOnStage(root).length > 1) || !isSocketSubscribed;
  // The texts, the secondary automation id and the secondary handler all depend on mayLeave and
  // must change together. When it is false, closeAfter gets undefined, so the secondary button
  // merely closes the dialog.
  const texts = mayLeave ? OPEN_HOUSE.EDUCATOR_LEAVE_ROOM : OPEN_HOUSE.EDUCATOR_END_ROOM;
  return (
    <ActionDialogBody
      {...dialog}
      title={texts.TITLE}
      description={texts.DESCRIPTION}
      primaryAction={texts.PRIMARY_BUTTON_TITLE}
      primaryAutomationId={IDS.OPEN_HOUSE_EDUCATOR_END_ROOM}
      isPrimaryDisabled={!isSocketSubscribed}
      secondaryAction={texts.SECONDARY_BUTTON_TITLE}
      secondaryAutomationId={mayLeave ? IDS.OPEN_HOUSE_EDUCATOR_LEAVE_ROOM : IDS.OPEN_HOUSE_END_ROOM_CANCEL}
      onSecondary={() => dialog.closeAfter(mayLeave ? dialog.onLeaveRoom : undefined)}
    />
  );
}

/**
 * The icon's View is drawn even without an Icon, and its fixed width keeps the texts of the rows
 * aligned.
 */
function Point({ Icon, text }: { readonly Icon?: ComponentType<IconProps>; readonly text: string }) {
  const { BLUE } = usePlayerTheme();
  return (
    <View style={STYLES.point}>
      <View style={STYLES.icon}>{Icon && <Icon size={20} color={BLUE} />}</View>
      <ThemedText weight="semibold" size={13} color="NEW_TEXT_PRIMARY" style={STYLES.text}>
        {text}
      </ThemedText>
    </View>
  );
}

function OpenHouseGuidelinesDialog(dialog: DialogBodyProps) {
  const { GUIDELINE_POINTS_EDUCATOR, GUIDELINE_POINTS_LEARNER } = OPEN_HOUSE.GUIDELINES;
  // A missing isEducator counts as a learner. Each text also serves as its row's key, so the
  // points of one list must differ.
  const points = dialog.isEducator ? GUIDELINE_POINTS_EDUCATOR : GUIDELINE_POINTS_LEARNER;
  return (
    <ActionDialogBody {...dialog} primaryType="PRIMARY">
      <View style={STYLES.points}>
        {points.map((text) => (
          <Point key={text} Icon={CheckIcon} text={text} />
        ))}
      </View>
    </ActionDialogBody>
  );
}

/**
 * Without extraInfo the block keeps its border but has an empty heading and no points.
 */
function OnlyForSorvexDialog(dialog: DialogBodyProps) {
  const { NEW_DIVIDER } = usePlayerTheme();
  return (
    <ActionDialogBody {...dialog} primaryType="PRIMARY">
      <View style={[STYLES.points, STYLES.benefits, { borderColor: NEW_DIVIDER }]}>
        <ThemedText weight="semibold" size={15} color="NEW_TEXT_PRIMARY">
          {dialog.extraInfo?.header_text}
        </ThemedText>
        {dialog.extraInfo?.features.map((text, index) => (
          <Point key={text} Icon={BENEFIT_ICONS[index]} text={text} />
        ))}
      </View>
    </ActionDialogBody>
  );
}

/**
 * The Record type requires an entry for each name in DIALOG_TYPE, so a new type without a body
 * here fails type checking.
 */
export const dialogBodies: Readonly<Record<keyof typeof DIALOG_TYPE, ComponentType<DialogBodyProps>>> = {
  GENERIC: GenericDialog,
  DANGER: ActionDialogBody,
  WARNING: WarningDialog,
  SINGLE_ACTION: SingleActionDialog,
  FEEDBACK: FeedbackDialog,
  EDUCATOR_ACTIONS_ON_LEARNER: EducatorActionsOnLearnerDialog,
  OPENHOUSE_GUIDELINES: OpenHouseGuidelinesDialog,
  EDUCATOR_LEAVE_OR_END_ROOM: EducatorLeaveOrEndRoomDialog,
  ONLY_FOR_SORVEX_FOR_FREE_LEARNER: OnlyForSorvexDialog,
};

const STYLES = StyleSheet.create({
  points: { gap: moderateScale(12), paddingHorizontal: moderateScale(16), paddingBottom: moderateScale(24) },
  benefits: { borderTopWidth: 1, paddingTop: moderateScale(16) },
  point: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(12) },
  icon: { width: moderateScale(20) },
  text: { flex: 1 },
});
