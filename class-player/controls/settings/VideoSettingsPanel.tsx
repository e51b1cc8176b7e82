/*
 * Draws the settings sheet of the class player: a dimmed column at the right that slides in with
 * choices for video, quality, speed and note capture, and a button that opens the report sheet.
 * Whether it is open is kept in the store under the sheet name VIDEO_SETTINGS, so the outer
 * component merely follows that state and dispatches the close. The settings inside read one
 * derived snapshot of the store and write back through the session or a dispatch. Stream choices
 * are the exception: they come from the session's stream manager, which the store does not watch,
 * so picking one forces a render by hand.
 */
import { notesEvents, notesProperties } from '@kovani/class-player/analytics/names/notesNames';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isLowLatencyClass } from '@kovani/class-player/session/classKind';
import { sendLessonEvent } from '@kovani/class-player/session/sendLessonEvent';
import { closeSheet, isSheetOpen, openSheet } from '@kovani/class-player/session/sheets';
import { useClass } from '@kovani/class-player/session/useClass';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { toggleIsScreenshotEnabledByUser } from '@kovani/class-player/store/slices/learnerNotes';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { memo, type ReactNode, useReducer } from 'react';
import { Animated, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { canControlPlayback, canSwitchVideo, isVideoShown } from '../controlRules';
import {
  onChangeCurrentSpeed,
  PLAYBACK_SPEED,
  qualityLabel,
  selectableQualities,
  selectSpeeds,
  speedLabel,
} from '../playbackOptions';
import { SettingOptionList } from './SettingOptionList';

const SLIDE_MS = 400;

/**
 * PLAYBACK_SPEED in this table is a section title and has nothing to do with the imported
 * PLAYBACK_SPEED, which holds lists of speeds.
 */
const VIDEO_CONTROLS_SETTINGS = {
  CLASS_SETTINGS: 'Class settings',
  TOGGLE_EDUCATOR_VIDEO: 'EDUCATOR VIDEO',
  TOGGLE_VIDEO: 'VIDEO',
  VIDEO_QUALITY: 'VIDEO QUALITY',
  VIDEO_QUALITY_LIVE: 'Adjusts to your connection during a live class',
  PLAYBACK_SPEED: 'PLAYBACK SPEED',
  TOGGLE_NOTEBOOK_SCREENSHOT: 'CAPTURE TO NOTES',
  REPORT: 'Report an issue',
} as const;

/**
 * Both handlers used with this list take no value and flip the current state. That fits a list of
 * two, where picking the other option is the same as toggling.
 */
const EDUCATOR_VIDEO_STATES = [
  { text: 'On', value: true },
  { text: 'Off', value: false },
];

/**
 * This is the same array as the educator list, not a copy, so a changed label or order shows up in
 * both settings.
 */
const NOTEBOOK_SCREENSHOT_STATES = EDUCATOR_VIDEO_STATES;

const VIDEO_STATES = [
  { text: 'With video', value: true },
  { text: 'Audio only', value: false },
];

/**
 * The one entry is passed as already selected and without a change handler, so during a live class
 * without selectable streams it informs and changes nothing.
 */
const LIVE_VIDEO_QUALITY_OPTIONS = [{ text: 'Auto', value: 'auto' }];

interface Props {
  /** Lets the learner hide the capture button. No class screen offers this at present. */
  readonly isScreenshotToggleVisible?: boolean;
}

/** Slides in over the right third of the screen. It draws nothing while closed. */
export const VideoSettingsPanel = memo(function VideoSettingsPanel(props: Props) {
  const dispatch = useClassDispatch();
  const { BG_MAIN, BORDER, TEXT_PRIMARY } = usePlayerTheme();
  const { width } = useWindowDimensions();
  const isOpen = useClassSelector((state) => isSheetOpen(state, 'VIDEO_SETTINGS'));
  // Mounting follows the slide and not isOpen, so the panel can still be drawn while it moves out
  // after the store already says closed.
  const { progress, isMounted } = useSlide(isOpen, SLIDE_MS);
  const close = () => dispatch(closeSheet('VIDEO_SETTINGS'));
  // The return has to stay below the hooks, because React needs the same hooks to run on each
  // render, open or closed.
  if (!isMounted) return null;

  // The panel starts a third of the screen to the right and ends in place. With a width of 900 the
  // offset is 300 at progress 0, 150 at 0.5 and 0 at 1.
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [width / 3, 0] });
  // The layer stops taking touches as soon as isOpen turns false, so the class beneath can be used
  // during the closing slide. The area beside the panel closes it on a press but is kept out of
  // focus and accessibility order, since the close button offers the same action there.
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.layer, { pointerEvents: isOpen ? 'auto' : 'none' }]}>
      <Pressable accessible={false} focusable={false} tabIndex={-1} style={STYLES.outside} onPress={close} />
      <View style={STYLES.third}>
        <Animated.View style={[StyleSheet.absoluteFill, STYLES.backdrop, { opacity: progress }]} />
        <Animated.View
          style={[
            STYLES.panel,
            { backgroundColor: BG_MAIN, borderColor: BORDER, transform: [{ translateX }] },
          ]}
        >
          <View style={[STYLES.header, { borderColor: BORDER }]}>
            <Pressable
              role="button"
              aria-label="Close settings"
              testID="close_video_settings_btn"
              hitSlop={12}
              onPress={close}
            >
              <KvIcon name="close" size={20} color={TEXT_PRIMARY} />
            </Pressable>
            <Beginning slidesIn label={VIDEO_CONTROLS_SETTINGS.CLASS_SETTINGS} of="settings">
              <ThemedText weight="bold" size={14} testID="video_settings_title">
                {VIDEO_CONTROLS_SETTINGS.CLASS_SETTINGS}
              </ThemedText>
            </Beginning>
          </View>
          <Settings {...props} />
        </Animated.View>
      </View>
    </View>
  );
});

/**
 * Builds a new object on each call, so it has to be read with shallowEqual, and each field should
 * be a primitive or a stable reference; an array made here would cause a render on each store
 * change. The camera flow test is a strict comparison with false: in a replay an undefined flag
 * still leaves the video switch visible, provided canSwitchVideo allows it.
 */
const select = (state: ClassState) => {
  const { classData, screen } = state;
  return {
    isReplay: classData.isReplay,
    hasStreams: classData.isReplay || isLowLatencyClass(state),
    showVideoSwitch: canSwitchVideo(state) && !(classData.isReplay && screen.isCameraFlowEnabled === false),
    videoEnabled: isVideoShown(state),
    showVideoSpeed: classData.isReplay && canControlPlayback(state),
    speeds: selectSpeeds(state),
    currentSpeed: screen.playbackSpeed,
    // The stream manager isn't observable; its list changes together with the source.
    source: screen.videoSource,
  };
};

function Settings({ isScreenshotToggleVisible }: Props) {
  const session = useClass();
  const dispatch = useClassDispatch();
  const { TEXT_SECONDARY } = usePlayerTheme();
  const settings = useClassSelector(select, shallowEqual);
  // The count itself is never read. Raising it makes React render again after a stream change,
  // which by itself touches nothing this component subscribes to.
  const [, renderAgain] = useReducer((count: number) => count + 1, 0);
  const { isReplay, speeds } = settings;
  // Read afresh on each render, because the list belongs to the session. The source field in the
  // snapshot is what triggers that render when the list changes. The stream object itself is the
  // option value, so it can be handed straight back to setStream.
  const qualities = selectableQualities(session).map((stream) => {
    const text = qualityLabel(stream);
    return { text, value: stream, testAutomationId: `video_quality_option_btn_${text}` };
  });
  // A replay loses its quality choice while its video is off. Other classes with streams keep it,
  // and an empty list hides the section in either case.
  const hasQualities = qualities.length > 0 && (!isReplay || settings.videoEnabled);
  // At most one of the two quality sections appears: the fixed Auto one without streams, or the
  // list when there are qualities to pick. Four qualities are laid out two per row, three fit in
  // one row. Speeds are compared by identity with PLAYBACK_SPEED.ALL, so a copy of that list would
  // be put in one row instead of three per row.
  return (
    <ScrollView contentContainerStyle={STYLES.content}>
      {settings.showVideoSwitch && (
        <Section
          title={
            isReplay ? VIDEO_CONTROLS_SETTINGS.TOGGLE_VIDEO : VIDEO_CONTROLS_SETTINGS.TOGGLE_EDUCATOR_VIDEO
          }
          testID="educator_video_title"
        >
          <SettingOptionList
            optionsList={isReplay ? VIDEO_STATES : EDUCATOR_VIDEO_STATES}
            selectedValue={settings.videoEnabled}
            onValueChange={() => session.toggleVideo()}
          />
        </Section>
      )}
      {!settings.hasStreams && (
        <Section title={VIDEO_CONTROLS_SETTINGS.VIDEO_QUALITY} testID="video_quality_title">
          <View style={STYLES.row}>
            <View style={STYLES.narrow}>
              <SettingOptionList optionsList={LIVE_VIDEO_QUALITY_OPTIONS} selectedValue="auto" />
            </View>
            <ThemedText size={11} color="TEXT_SECONDARY" testID="live_video_quality_text" style={STYLES.wide}>
              {VIDEO_CONTROLS_SETTINGS.VIDEO_QUALITY_LIVE}
            </ThemedText>
          </View>
        </Section>
      )}
      {settings.hasStreams && hasQualities && (
        <Section title={VIDEO_CONTROLS_SETTINGS.VIDEO_QUALITY} testID="video_quality_title">
          <SettingOptionList
            optionsList={qualities}
            perRow={qualities.length > 3 ? 2 : 3}
            selectedValue={session.streams.getSelectedStream()}
            onValueChange={(stream) => {
              // The stream has to be set before the render is requested, since that render reads
              // getSelectedStream to mark the chosen option.
              session.streams.setStream(stream);
              renderAgain();
            }}
          />
        </Section>
      )}
      {settings.showVideoSpeed && (
        <Section title={VIDEO_CONTROLS_SETTINGS.PLAYBACK_SPEED}>
          <SettingOptionList
            optionsList={speeds.map((speed) => ({ text: speedLabel(speed), value: speed }))}
            perRow={speeds === PLAYBACK_SPEED.ALL ? 3 : speeds.length}
            selectedValue={settings.currentSpeed}
            onValueChange={(speed) => onChangeCurrentSpeed(session, speed)}
          />
        </Section>
      )}
      {isScreenshotToggleVisible && <CaptureSetting />}
      <Pressable
        role="button"
        hitSlop={8}
        onPress={() => dispatch(openSheet('REPORT'))}
        style={[STYLES.row, STYLES.report]}
      >
        <KvIcon name="flag-outline" size={16} color={TEXT_SECONDARY} />
        <ThemedText weight="semibold" color="TEXT_SECONDARY">
          {VIDEO_CONTROLS_SETTINGS.REPORT}
        </ThemedText>
      </Pressable>
    </ScrollView>
  );
}

function CaptureSetting() {
  const session = useClass();
  const isOn = useClassSelector(({ learnerNotes }) => learnerNotes.isScreenshotEnabledByUser);
  function onScreenshotTogglePress() {
    session.store.dispatch(toggleIsScreenshotEnabledByUser());
    // isOn was captured at render time and still holds the value from before the dispatch, so its
    // negation is the new setting. Switching off from true therefore reports false.
    sendLessonEvent(session.state, notesEvents.LEARNER_NOTES_SCREENSHOT_SETTINGS_CHANGED, {
      [notesProperties.LEARNER_NOTES_IS_SCREENSHOT_VISIBLE]: !isOn,
    });
  }
  return (
    <Section title={VIDEO_CONTROLS_SETTINGS.TOGGLE_NOTEBOOK_SCREENSHOT} testID="notebook_screenshot_title">
      <SettingOptionList
        optionsList={NOTEBOOK_SCREENSHOT_STATES}
        selectedValue={isOn}
        onValueChange={onScreenshotTogglePress}
      />
    </Section>
  );
}

/**
 * The testID is optional because the speed section passes none.
 */
interface SectionProps {
  readonly title: string;
  readonly testID?: string;
  readonly children: ReactNode;
}

/**
 * Wraps a title and its options as one radio group. The title doubles as the accessible name, so
 * the options are announced as belonging together.
 */
function Section({ title, testID, children }: SectionProps) {
  return (
    <View role="radiogroup" aria-label={title} style={STYLES.section}>
      <ThemedText weight="semibold" size={10} color="TEXT_TERTIARY" testID={testID} style={STYLES.title}>
        {title}
      </ThemedText>
      {children}
    </View>
  );
}

/**
 * The layer is a row in which the outside area grows by 7 from zero and the column by 3 from a
 * base of 40. On a width of 900 the remaining 860 are shared out, which gives the outside 602 and
 * the column 40 + 258 = 298. The slide distance in the panel is a separate calculation, so a
 * change to these ratios needs a look there too. The automatic top margin of the report row pushes
 * it to the bottom when the content is shorter than the sheet.
 */
const STYLES = StyleSheet.create({
  layer: { flexDirection: 'row', overflow: 'hidden' },
  // The panel covers the sidebar and the nav bar exactly.
  outside: { flex: 7, cursor: 'auto' },
  third: { flexGrow: 3, flexBasis: 40 },
  wide: { flex: 2 },
  narrow: { flex: 1 },
  backdrop: { backgroundColor: '#000000b3' },
  panel: { flex: 1, borderLeftWidth: 1 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 44,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
  },
  content: { flexGrow: 1, gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  section: { gap: 6 },
  title: { letterSpacing: 0.6 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  report: { marginTop: 'auto', minHeight: 24 },
});
