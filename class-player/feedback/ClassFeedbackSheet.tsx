/*
 * Fetches the feedback forms ahead of time, shows the one that fits how long the learner watched,
 * and posts the answer. The outer sheet owns the response and decides once, when it is shown,
 * between opening a form and going back. The inner form holds the chosen side, the ticked reasons
 * and the comment, which are cleared together when the side changes. Submitting posts the answer,
 * reports it to analytics if that worked, and then leaves by one of two callbacks.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { controlEvents, controlProperties as KEYS } from '@kovani/class-player/analytics/names/controlNames';
import { segmentEventDefaults, sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { FEEDBACK_TYPES } from '@kovani/class-player/constants/wire';
import { useKeyboard } from '@kovani/class-player/kit/hooks/useKeyboard';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { addMultipleParameter } from '@kovani/class-player/requests/addMultipleParameter';
import {
  choiceOf,
  type FeedbackAnswer,
  type FeedbackForm,
  type FeedbackReason,
  fetchFeedbackOptions,
  postFeedback,
  readFeedbackForm,
} from '@kovani/class-player/requests/feedbackService';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { readRecord } from '@kovani/platform/read';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { useTween } from '@kovani/platform/ui/useTween';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useEffect, useState } from 'react';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';
import { FeedbackReasonOptions } from './FeedbackReasonOptions';
import { FeedbackSuggestionInput } from './FeedbackSuggestionInput';

/**
 * How long the saved notes card stays before it slides away.
 */
const NOTES_CARD_MS = 5000;

interface FormProps {
  readonly classId: string;
  readonly isSuccessfulWatch: boolean;
  readonly hasClassEnded: boolean;
  /**
   * Optional, as is isZelraUser: an unknown value is not the same as false, and submit tests both
   * strictly.
   */
  readonly isSpecial?: boolean;
  readonly isZelraUser?: boolean;
  readonly learnerNotesCount: number;
  readonly goBack: () => void;
  readonly goToSubscriptionScreen: () => void;
}

interface Props extends FormProps {
  readonly show: boolean;
  readonly isReplay: boolean;
  /** Seconds after mounting at which the forms are fetched. */
  readonly dataFetchDelay?: number;
}

/** Asks a leaving learner about the class. It never waits for the network: without a form, it leaves. */
export function ClassFeedbackSheet(props: Props) {
  const { show, classId, dataFetchDelay = 0 } = props;
  // Replays and live classes have separate form types, each with one for a short watch and one for
  // a longer one.
  const { BEFORE_TEN_MINUTES, AFTER_TEN_MINUTES } = FEEDBACK_TYPES[props.isReplay ? 'REPLAY' : 'LIVE'];
  // Both types are requested at once, because the fetch may run before it is known which one will
  // apply. Being a string, it also stays equal between renders and doesn't restart the effect.
  const types = `${BEFORE_TEN_MINUTES},${AFTER_TEN_MINUTES}`;
  // Kept as received and read when the sheet opens, since the choice of form depends on
  // isSuccessfulWatch at that time.
  const [feedbackAPIResponse, setFeedbackAPIResponse] = useState<unknown>();
  const [form, setForm] = useState<FeedbackForm>();
  useEffect(() => {
    const url = addMultipleParameter(getUrl('CLASS_FEEDBACK_OPTIONS_URL'), {
      object_uid: classId,
      type: types,
    });
    // The delay is in seconds, so 30 becomes a timer of 30,000 ms; the default of 0 fetches right
    // after mounting.
    const timer = setTimeout(
      () => fetchFeedbackOptions(url).then(setFeedbackAPIResponse),
      dataFetchDelay * 1000,
    );
    // Drops a fetch that hasn't started when the class or the types change, or when the sheet
    // unmounts.
    return () => clearTimeout(timer);
  }, [classId, types, dataFetchDelay]);

  // An effect event sees the latest response and props without being a dependency, so a response
  // that arrives while the sheet is shown doesn't run this again.
  const open = useEffectEvent(() => {
    const current = readFeedbackForm(
      readRecord(feedbackAPIResponse)[props.isSuccessfulWatch ? AFTER_TEN_MINUTES : BEFORE_TEN_MINUTES],
    );
    // A form that was answered before is treated like a missing one: the learner leaves without
    // being asked twice.
    if (current && !current.isAnswered) setForm(current);
    else props.goBack();
  });
  // Runs when show changes. In the first shown render the form is still undefined and nothing is
  // drawn; setForm then brings it up.
  useEffect(() => {
    if (show) open();
  }, [show]);

  // Hiding the sheet unmounts the inner form, and its side, reasons and comment go with it.
  return show && form ? <ClassFeedbackForm {...props} form={form} /> : null;
}

/**
 * Called after a successful post, so the analytics events stand for answers that were delivered.
 */
function reportAnswer(
  { hasClassEnded, isSuccessfulWatch }: FormProps,
  { isLiked, reasons, comment }: FeedbackAnswer,
) {
  // Reasons named "Pace" and "Audio" with the comment " too fast " give "Pace, Audio, too fast". A
  // comment of spaces trims to an empty string and is filtered out; if nothing is left, the NA
  // default is sent instead.
  const details = [...reasons.map(({ name }) => name), comment.trim()].filter(Boolean).join(', ');
  const properties = {
    [KEYS.CLASS_FEEDBACK]: isLiked ? 'Liked' : 'Disliked',
    [KEYS.CLASS_FEEDBACK_DETAILS]: details || segmentEventDefaults.NA,
    [KEYS.CLASS_FEEDBACK_SOURCE]: hasClassEnded ? 'Class End' : 'Class Drop',
    [KEYS.CLASS_FEEDBACK_TYPE]: isSuccessfulWatch ? 'High Watchtime' : 'Low Watchtime',
  };
  EventSender.sendData(controlEvents.SESSION_FEEDBACK_RECVD);
  SegmentEventManager.sendEvent(controlEvents.FEEDBACK_SUBMITTED, properties, [
    sourceTypes.LIVE,
    sourceTypes.REPLAY,
  ]);
}

/**
 * A learner who liked the class but watched little is asked why they left, not what they liked; a
 * dislike has the same title for both watch times.
 */
function reasonsTitle(isLiked: boolean, isSuccessfulWatch: boolean): string {
  if (!isLiked) return '😞 What disappointed you?';
  return isSuccessfulWatch ? '😊 What did you like best?' : '😊 What made you leave early then?';
}

/**
 * Submit becomes clickable with a comment or a reason, and both inputs appear after a side is
 * chosen, so an answer can't be sent without a side.
 */
export function ClassFeedbackForm(props: FormProps & { readonly form: FeedbackForm }) {
  const { form, goBack } = props;
  // BG_MAIN has to be a six-digit hex colour, because the loading layer appends the alpha digits
  // b3 to it, about 70% opaque.
  const { BG_MAIN, BORDER } = usePlayerTheme();
  // While the keyboard is up, the thumbs and reasons turn invisible and untouchable but stay
  // mounted, which keeps their layout, and the bottom bar rises by the keyboard's height.
  const keyboard = useKeyboard();
  const opacity = useTween(1, 200, { from: 0 });
  // Undefined until the first choice. Both buttons are then unselected, and the reasons and the
  // comment box are absent.
  const [isLiked, setLiked] = useState<boolean>();
  const [reasons, setReasons] = useState<readonly FeedbackReason[]>([]);
  const [comment, setComment] = useState('');
  const [isLoading, setLoading] = useState(false);
  useBackKey(goBack);

  function choose(side: boolean) {
    // Tapping the chosen side again must not wipe the reasons and comment already entered.
    if (side === isLiked) return;
    setLiked(side);
    // Each side has its own options, so reasons ticked for the other side would no longer match
    // the list on screen.
    setReasons([]);
    setComment('');
  }

  async function submit() {
    dismissKeyboard();
    // Never set back, since both branches below leave the form. The layer it shows covers the
    // buttons while the post is under way.
    setLoading(true);
    const answer = { objectId: props.classId, isLiked: isLiked === true, reasons, comment };
    // The result decides just the reporting; the learner leaves after an unsuccessful post as
    // well.
    if (await postFeedback(form, answer)) reportAnswer(props, answer);
    // The subscription screen needs a like, a special class and a learner known not to be a Zelra
    // user. With isZelraUser undefined, the form goes back as usual.
    if (isLiked && props.isSpecial === true && props.isZelraUser === false) props.goToSubscriptionScreen();
    else goBack();
  }

  return (
    <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: BG_MAIN, opacity }]}>
      <Pressable
        accessible={false}
        focusable={false}
        tabIndex={-1}
        style={StyleSheet.absoluteFill}
        onPress={dismissKeyboard}
      />
      <View style={STYLES.top}>
        <View style={STYLES.grow}>
          <ThemedText role="heading" weight="bold" size={20} testID="live_class_feedback_title">
            Did you like this class?
          </ThemedText>
          <ThemedText color="TEXT_SECONDARY" testID="live_class_feedback_subtitle">
            Your feedback will help us to improve your learning experience.
          </ThemedText>
        </View>
        <Pressable role="button" hitSlop={12} testID="live_class_feedback_skip_btn" onPress={() => goBack()}>
          <ThemedText weight="bold" size={14} color="TEXT_SECONDARY">
            SKIP
          </ThemedText>
        </Pressable>
      </View>
      <View style={[STYLES.middle, keyboard.visible && STYLES.hidden]}>
        <FeedbackLikeButton isYes isSelected={isLiked === true} onPress={() => choose(true)} />
        <FeedbackLikeButton isYes={false} isSelected={isLiked === false} onPress={() => choose(false)} />
        {isLiked !== undefined && (
          <ScrollView
            style={[STYLES.reasons, { borderColor: BORDER }]}
            contentContainerStyle={STYLES.reasonList}
          >
            <ThemedText weight="semibold" size={14}>
              {reasonsTitle(isLiked, props.isSuccessfulWatch)}
            </ThemedText>
            <FeedbackReasonOptions
              reasons={choiceOf(form, isLiked)?.options ?? []}
              selected={reasons}
              onChange={setReasons}
            />
          </ScrollView>
        )}
      </View>
      <View style={[STYLES.bottom, { bottom: keyboard.height }]}>
        {isLiked !== undefined && (
          <FeedbackSuggestionInput
            testID="feedback_custom_input_field"
            value={comment}
            onChangeText={setComment}
            style={STYLES.suggestion}
          />
        )}
        <View testID="live_class_feedback_submit_btn" style={STYLES.submit}>
          <PlayerButton text="Submit" clickable={comment !== '' || reasons.length > 0} onPress={submit} />
        </View>
      </View>
      {props.learnerNotesCount > 0 && isLiked === undefined && <NotesCard count={props.learnerNotesCount} />}
      {isLoading && (
        <View style={[StyleSheet.absoluteFill, STYLES.centre, { backgroundColor: `${BG_MAIN}b3` }]}>
          <PlayerLoader size={40} />
        </View>
      )}
      <TapGuard />
    </Animated.View>
  );
}

interface LikeProps {
  readonly isYes: boolean;
  readonly isSelected: boolean;
  readonly onPress: () => void;
}

function FeedbackLikeButton({ isYes, isSelected, onPress }: LikeProps) {
  const theme = usePlayerTheme();
  // These are theme keys, not colours: ThemedText takes the key itself, while the border and the
  // icon need the value looked up in the theme.
  const accent = isYes ? 'GREEN' : 'RED_TEXT';
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      testID={isYes ? 'feedback_like_btn' : 'feedback_dislike_btn'}
      onPress={onPress}
    >
      <View style={[STYLES.badge, STYLES.centre, { borderColor: theme[isSelected ? accent : 'BORDER'] }]}>
        <KvIcon
          name={isYes ? 'like' : 'dislike'}
          size={32}
          color={theme[isSelected ? accent : 'TEXT_PRIMARY']}
        />
      </View>
      <ThemedText weight="semibold" size={14} centered color={isSelected ? accent : 'TEXT_SECONDARY'}>
        {isYes ? 'Yes' : 'No '}
      </ThemedText>
    </Pressable>
  );
}

/**
 * Shown until a side is chosen. The side never becomes undefined again, so the card doesn't come
 * back, and the comment box can take its corner of the screen.
 */
function NotesCard({ count }: { readonly count: number }) {
  const { BOOKMARK, BOOKMARK_FADED } = usePlayerTheme();
  const [isOver, setOver] = useState(false);
  // Stays at 0 until the time is over, then moves 400 to the left in 400 ms. The card stays
  // mounted after that.
  const translateX = useTween(isOver ? -400 : 0, 400);
  useTimeout(() => setOver(true), NOTES_CARD_MS);
  return (
    <Animated.View style={[STYLES.notes, { backgroundColor: BOOKMARK_FADED, transform: [{ translateX }] }]}>
      <KvIcon name="notebook" size={24} color={BOOKMARK} />
      <View>
        <ThemedText weight="bold">{count === 1 ? '1 note saved' : `${count} notes saved`}</ThemedText>
        <ThemedText color="TEXT_SECONDARY">Find your notes in this class’s replay</ThemedText>
      </View>
    </Animated.View>
  );
}

/**
 * The box-none areas let touches between their children fall through to the full-size Pressable
 * behind, which dismisses the keyboard. The bottom margin of the middle part leaves room for the
 * bar, which is positioned absolutely and takes no space itself.
 */
const STYLES = StyleSheet.create({
  grow: { flex: 1 },
  centre: { alignItems: 'center', justifyContent: 'center' },
  top: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 16,
    padding: 24,
    paddingBottom: 0,
    pointerEvents: 'box-none',
  },
  middle: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 24,
    marginTop: 8,
    marginHorizontal: 24,
    marginBottom: 80,
    pointerEvents: 'box-none',
  },
  hidden: { opacity: 0, pointerEvents: 'none' },
  badge: { width: 72, height: 72, marginBottom: 8, borderRadius: 36, borderWidth: 1.5 },
  reasons: { flex: 1, maxWidth: 480, maxHeight: '100%', borderLeftWidth: 1 },
  reasonList: { gap: 12, paddingLeft: 24 },
  bottom: {
    position: 'absolute',
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 24,
    paddingHorizontal: 24,
    paddingVertical: 16,
  },
  suggestion: { flex: 1, height: 40, paddingTop: 10, borderBottomWidth: 1 },
  submit: { width: 120 },
  notes: {
    position: 'absolute',
    left: 24,
    bottom: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 8,
  },
});
