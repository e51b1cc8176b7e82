/*
 * Covers the class with a notice that the app should be updated, for as long as the store says so.
 * The update type in the class data decides the wording, the picture and whether there is a button
 * to skip. The learner can leave, skip if allowed, or go to the store page, and each choice is
 * reported before it is acted on. Leaving and a successful trip to the store page both close the
 * session without asking for feedback.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { type SourceType, sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import {
  statusEvents as EVENTS,
  statusProperties as KEYS,
  statusMetrics,
} from '@kovani/class-player/analytics/names/statusNames';
import { Illustration } from '@kovani/class-player/kit/Illustration';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { sendLessonEvent } from '@kovani/class-player/session/sendLessonEvent';
import { skipUpdate } from '@kovani/class-player/session/updateGate';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { UpdateType } from '@kovani/class-player/store/slices/classData';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { openStorePage } from '@kovani/platform/device/storePage';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackArrow } from './BackArrow';
import { SlideUpCover } from './SlideUpCover';
import { MandatoryUpdateIcon, UpdateAvailableIcon } from './statusPictures';

const FORCE_UPDATE_STRINGS = {
  UPDATE_AVAILABLE: {
    TITLE: 'An update is available',
    DESCRIPTION: 'Your educator uses new drawing tools. Update the app to see everything they draw.',
  },
  MANDATORY_UPDATE: {
    TITLE: 'Update the app to watch this class',
    DESCRIPTION: 'This class uses drawing tools that your version of the app can’t show.',
  },
  ACTIONS: { PRIMARY: 'Update now', SECONDARY: 'Not now' },
} as const;

/**
 * These labels are also sent as the clicked item in analytics, so rewording a button changes the
 * reported value.
 */
const { ACTIONS } = FORCE_UPDATE_STRINGS;
/**
 * The sources passed along with an event unless the caller names others; only the viewed event
 * adds recorded content.
 */
const CLASSES: readonly SourceType[] = [sourceTypes.LIVE, sourceTypes.REPLAY];

/** Tells the learner that this class's board needs a newer app. */
export function CanvasForceUpdateScreen() {
  const { BASE_0 } = usePlayerTheme();
  const isVisible = useClassSelector(({ screen }) => screen.isForceUpdateScreenVisible);
  return (
    <SlideUpCover show={isVisible} color={BASE_0}>
      <UpdateNudge />
    </SlideUpCover>
  );
}

function UpdateNudge() {
  const session = useClass();
  const [isOpeningStore, setIsOpeningStore] = useState(false);
  // Without version data the update counts as skippable, so the learner isn't locked out.
  const isMandatory = useClassSelector(
    ({ classData }) => classData.canvasVersionData?.updateType === UpdateType.MANDATORY_UPDATE,
  );
  const { TITLE, DESCRIPTION } = FORCE_UPDATE_STRINGS[isMandatory ? 'MANDATORY_UPDATE' : 'UPDATE_AVAILABLE'];
  // The update type is spread in last, so no caller can override it and all of the nudge's lesson
  // events carry it.
  const send = (name: string, properties = {}, sources = CLASSES) =>
    sendLessonEvent(
      session.state,
      name,
      { ...properties, [KEYS.UPDATE_TYPE]: isMandatory ? 'Mandatory' : 'Skippable' },
      sources,
    );
  const sendViewed = useEffectEvent(() =>
    send(EVENTS.FORCE_UPDATE_NUDGE_VIEWED, {}, [...CLASSES, sourceTypes.RECORDED_CONTENT]),
  );
  // Runs on mount alone: a later change of the update type isn't reported as another view.
  useEffect(() => sendViewed(), []);

  // Reports first, while the session is still open.
  const leave = () => {
    send(EVENTS.FORCE_UPDATE_NUDGE_DISMISSED);
    session.close({ skipFeedback: true });
  };
  // Reached only for a skippable update, since a mandatory one doesn't draw this button.
  const skip = () => {
    send(EVENTS.FORCE_UPDATE_NUDGE_CLICKED, { [KEYS.CLICKED_ON]: ACTIONS.SECONDARY });
    skipUpdate(session);
  };
  const update = async () => {
    // Shows the button as loading until the attempt to open the store page has ended, well or
    // badly.
    setIsOpeningStore(true);
    send(EVENTS.FORCE_UPDATE_NUDGE_CLICKED, { [KEYS.CLICKED_ON]: ACTIONS.PRIMARY });
    try {
      // The class closes only once the store page has opened. If that fails, the notice stays and
      // the learner can try again.
      await openStorePage();
      session.close({ skipFeedback: true });
    } catch (error) {
      // The error becomes a string first because `JSON.stringify` on an Error usually gives just
      // "{}"; this way its name and message survive.
      EventSender.sendData(statusMetrics.PLAY_STORE_REDIRECTION_FAILED, {
        err: JSON.stringify(String(error)),
        isAndroid: true,
      });
    }
    // Reached after a failure as well, since the catch doesn't rethrow; otherwise the button would
    // go on loading.
    setIsOpeningStore(false);
  };

  // The back arrow comes after the content and is positioned absolutely, so it lies on top without
  // shifting the centred text.
  return (
    <>
      <View style={STYLES.content}>
        <Illustration drawing={isMandatory ? MandatoryUpdateIcon : UpdateAvailableIcon} height={80} />
        <Beginning label={`${TITLE}. ${DESCRIPTION}`} of="update">
          <ThemedText size={16} weight="semibold" centered style={STYLES.title}>
            {TITLE}
          </ThemedText>
          <ThemedText color="TEXT_SECONDARY" centered>
            {DESCRIPTION}
          </ThemedText>
        </Beginning>
        <View style={STYLES.buttons}>
          {!isMandatory && (
            <View style={STYLES.button}>
              <PlayerButton type="SECONDARY" size="PILL" text={ACTIONS.SECONDARY} onPress={skip} />
            </View>
          )}
          <View style={STYLES.button}>
            <PlayerButton size="PILL" text={ACTIONS.PRIMARY} loading={isOpeningStore} onPress={update} />
          </View>
        </View>
      </View>
      <View style={STYLES.back}>
        <BackArrow onPress={leave} />
      </View>
    </>
  );
}

/**
 * Only the buttons' minimum width is scaled. It keeps a short label such as "Not now" from making
 * a narrow button beside the other.
 */
const STYLES = StyleSheet.create({
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 24 },
  title: { marginTop: 16, marginBottom: 4 },
  buttons: { flexDirection: 'row', gap: 12, marginTop: 20 },
  button: { minWidth: moderateScale(120) },
  back: { position: 'absolute', top: 12, left: 12 },
});
