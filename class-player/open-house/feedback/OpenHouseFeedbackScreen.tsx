/*
 * Collects a rating with reasons and a comment and posts it. The rating starts from the route's
 * feedbackType and decides which options of the stored form are offered; the ticked ones become
 * the reasons. An accepted post replaces all screens with FeedbackSubmission, while a failed one
 * keeps everything entered and shows an error, so the user can submit again. The close button and
 * the back key both call stopOpenHouseSession instead. The loader flag in the room store marks a
 * post in progress and blocks a second one.
 */
import { openHouseProperties } from '@kovani/class-player/analytics/names/openHouseNames';
import { lineIcon } from '@kovani/class-player/kit/callIcons';
import { KvInput } from '@kovani/class-player/kit/KvInput';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ThumbIcon } from '@kovani/class-player/kit/ThumbIcon';
import { choiceOf, type FeedbackReason, postFeedback } from '@kovani/class-player/requests/feedbackService';
import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import { useRoomField, useRoomStore } from '@kovani/class-player/store/openHouseState';
import { setIsFullScreenLoaderVisible } from '@kovani/class-player/store/slices/openHouse';
import { longScale, moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { KvKeyboardAvoidingView } from '@kovani/platform/ui/KvKeyboardAvoidingView';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '../Button';
import { stopOpenHouseSession } from '../hostCalls';
import { CircleButton } from '../kit/CircleButton';
import { FullScreenLoader } from '../kit/FullScreenLoader';
import { Disc } from '../kit/icons';
import type { RouteProps } from '../navigation';
import { authHeaders } from '../requests';
import { sendRoomEvent } from '../sendRoomEvent';
import { OPEN_HOUSE } from '../texts';

const TEXTS = OPEN_HOUSE.FEEDBACK;

const CloseIcon = lineIcon('M6 6l12 12M18 6 6 18');
const TickIcon = lineIcon('M5 12.5l5 5 9-10', { strokeWidth: 3 });

/**
 * Keeps no state of its own: the screen owns the selection and passes the result back in as
 * `checked`.
 */
function FeedbackOptionCheckBox({
  title,
  checked,
  onPress,
}: {
  readonly title: string;
  readonly checked: boolean;
  readonly onPress: () => void;
}) {
  const { NEW_TEXT_PRIMARY, BORDER_SECONDARY, BG_MAIN } = usePlayerTheme();
  // A ticked box is filled with the text colour and its tick takes the page's background colour,
  // so the tick looks cut out. An unticked box has only a border.
  const look = checked
    ? { backgroundColor: NEW_TEXT_PRIMARY, borderColor: NEW_TEXT_PRIMARY }
    : { borderColor: BORDER_SECONDARY };
  return (
    <Pressable role="checkbox" aria-checked={checked} style={STYLES.option} onPress={onPress}>
      <View style={[STYLES.box, look]}>{checked && <TickIcon size={14} color={BG_MAIN} />}</View>
      <ThemedText weight="semibold" size={14} color="NEW_TEXT_PRIMARY" style={STYLES.fill}>
        {title}
      </ThemedText>
    </Pressable>
  );
}

/**
 * The two thumbs form one choice, hence the radio role; the screen passes them opposite isChosen
 * values. A thumb has no visible text, so its aria-label supplies the name. The one not chosen is
 * half transparent and unfilled.
 */
function ThumbButton({
  isUp,
  isChosen,
  onPress,
}: {
  readonly isUp: boolean;
  readonly isChosen: boolean;
  readonly onPress: () => void;
}) {
  const { TRANSPARENT, NEW_DIVIDER, GREEN, RED } = usePlayerTheme();
  const { LOVED_IT, NOT_GOOD } = OPEN_HOUSE.FEEDBACK_DIALOG;
  return (
    <Pressable
      role="radio"
      aria-checked={isChosen}
      aria-label={isUp ? LOVED_IT : NOT_GOOD}
      testID={`open_house_feedback_thumbs_${isUp ? 'up' : 'down'}`}
      onPress={onPress}
    >
      <Disc
        size={64}
        color={TRANSPARENT}
        style={{ borderWidth: 1, borderColor: NEW_DIVIDER, opacity: isChosen ? 1 : 0.5 }}
      >
        <ThumbIcon isUp={isUp} isFilled={isChosen} size={moderateScale(36)} color={isUp ? GREEN : RED} />
      </Disc>
    </Pressable>
  );
}

export function OpenHouseFeedbackScreen({ navigation, screenProps }: RouteProps<'Feedback'>) {
  const store = useRoomStore();
  const theme = usePlayerTheme();
  // Can be empty, in which case no options are listed and submit returns without posting.
  const form = useRoomField('feedbackOptionsData');
  // The param only sets the starting value, and the thumbs change it from then on. Anything but
  // POSITIVE starts as a dislike.
  const [isLiked, setIsLiked] = useState(navigation.params.feedbackType === 'POSITIVE');
  // Holds the option objects themselves, so ticks are matched by identity and not by id.
  const [selection, setSelection] = useState<readonly FeedbackReason[]>([]);
  const [comment, setComment] = useState('');
  const [isFocused, setIsFocused] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);
  const stop = () => stopOpenHouseSession(store, screenProps);
  useBackKey(stop);

  const options = choiceOf(form, isLiked)?.options ?? [];
  // Filtering the options, rather than using the selection directly, puts the reasons in the
  // form's order: ticking C and then A of A, B, C gives A, C. It also drops a tick whose option is
  // no longer on offer.
  const reasons = options.filter((option) => selection.includes(option));
  // A comment of exactly the maximum length still passes. The length counts UTF-16 units, so many
  // emoji count as two or more.
  const isTooLong = comment.length > RemoteConstants.OPENHOUSE.FEEDBACK_MAX_LENGTH;
  // The border is what shows focus, because the input's own outline has zero width. A comment that
  // is too long overrides this colour with red.
  const calmBorder = isFocused ? theme.NEW_TEXT_PRIMARY : theme.NEW_DIVIDER;

  function choose(isUp: boolean) {
    // Ticks belong to the options of one rating, so they are cleared when it changes. Pressing the
    // thumb already chosen keeps them, and the comment stays in both cases.
    if (isUp !== isLiked) setSelection([]);
    setIsLiked(isUp);
  }

  async function submit() {
    // Read from the store at the moment of the press, not from the last render. A quick second
    // press therefore already sees the loader flag set by the first and returns.
    const { openHouse } = store.getState();
    if (!form || openHouse.isFullScreenLoaderVisible) return;
    const feedbackType = isLiked ? 'POSITIVE' : 'NEGATIVE';
    store.dispatch(setIsFullScreenLoaderVisible(true));
    // The event goes out before the post, so it is sent even if the post then fails. A retry finds
    // hasFailed set and skips it: one failure followed by a success gives one event, not two.
    if (!hasFailed)
      sendRoomEvent(store, 'FEEDBACK_ENTERED', { [openHouseProperties.FEEDBACK_TYPE]: feedbackType });
    // The form, reasons and comment are those of the render in which submit was pressed; a change
    // made while waiting is not part of this post.
    const isAccepted = await postFeedback(
      form,
      { objectId: openHouse.objectUid, isLiked, reasons, comment },
      authHeaders(openHouse),
    );
    // The flag lives in the shared store and would outlast this screen, so it is cleared for both
    // outcomes before any navigation.
    store.dispatch(setIsFullScreenLoaderVisible(false));
    setHasFailed(!isAccepted);
    // Replacing all screens leaves no form to go back to, so the same feedback can't be submitted
    // again from it.
    if (isAccepted) navigation.replaceAll('FeedbackSubmission', { feedbackType });
  }

  // Submit is disabled for a comment that is too long, or when there are options and none is
  // ticked: four options with no tick block it, while an empty list doesn't. With "handled", a tap
  // on an option counts at once even while the keyboard is open, instead of just closing it. The
  // loader comes last so that it is drawn over the form.
  return (
    <KvKeyboardAvoidingView style={{ backgroundColor: theme.BG_MAIN }}>
      <View style={STYLES.header}>
        <CircleButton
          Icon={CloseIcon}
          label="Close"
          automationId="open_house_feedback_close"
          onPress={stop}
        />
        <ThemedText role="heading" weight="semibold" size={16} color="NEW_TEXT_PRIMARY">
          {TEXTS.TITLE}
        </ThemedText>
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={STYLES.body}>
        <View style={STYLES.rating}>
          <ThemedText weight="semibold" size={20} color="NEW_TEXT_PRIMARY">
            {isLiked ? TEXTS.POSITIVE_MESSAGE : TEXTS.NEGATIVE_MESSAGE}
          </ThemedText>
          <View style={STYLES.thumbs}>
            <ThumbButton isUp isChosen={isLiked} onPress={() => choose(true)} />
            <ThumbButton isUp={false} isChosen={!isLiked} onPress={() => choose(false)} />
          </View>
        </View>
        <ThemedText size={14} color="NEW_TEXT_SECONDARY">
          {isLiked ? TEXTS.POSITION_FEEDBACK_QUE : TEXTS.NEGATIVE_FEEDBACK_QUE}
        </ThemedText>
        {options.map((option) => (
          <FeedbackOptionCheckBox
            key={String(option.id)}
            title={option.name}
            checked={reasons.includes(option)}
            onPress={() =>
              setSelection((held) =>
                held.includes(option) ? held.filter((one) => one !== option) : [...held, option],
              )
            }
          />
        ))}
        <KvInput
          testID="open_house_feedback_text_input"
          multiline
          autoCorrect={false}
          disableFullscreenUI
          placeholder={TEXTS.PLACEHOLDER}
          value={comment}
          onChangeText={setComment}
          onFocus={() => setIsFocused(true)}
          onBlur={() => setIsFocused(false)}
          style={[
            STYLES.input,
            isTooLong ? { borderColor: theme.RED, color: theme.RED_TEXT } : { borderColor: calmBorder },
          ]}
        />
        {isTooLong && (
          <LiveRegion>
            <ThemedText color="RED_TEXT">{TEXTS.MAX_LIMIT}</ThemedText>
          </LiveRegion>
        )}
      </ScrollView>
      <View style={[STYLES.footer, { borderColor: theme.NEW_DIVIDER }]}>
        {hasFailed && (
          <LiveRegion>
            <ThemedText color="RED_TEXT" centered>
              {TEXTS.SUBMIT_FAILED}
            </ThemedText>
          </LiveRegion>
        )}
        <View style={STYLES.row}>
          <Button
            type="PRIMARY"
            label={TEXTS.SUBMIT_CTA}
            automationId="open_house_feedback_submit"
            disabled={isTooLong || (options.length > 0 && reasons.length === 0)}
            onPress={submit}
          />
        </View>
      </View>
      <FullScreenLoader />
    </KvKeyboardAvoidingView>
  );
}

/**
 * On Android a tall text input centres its text vertically by default, so textAlignVertical makes
 * the comment start at the top.
 */
const STYLES = StyleSheet.create({
  fill: { flex: 1 },
  row: { flexDirection: 'row' },
  header: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(8), padding: moderateScale(8) },
  body: { gap: moderateScale(4), paddingHorizontal: moderateScale(16), paddingBottom: moderateScale(16) },
  rating: {
    minHeight: longScale(184),
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(20),
  },
  thumbs: { flexDirection: 'row', gap: moderateScale(24) },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(14),
    minHeight: moderateScale(44),
  },
  box: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 4,
  },
  input: {
    height: longScale(120),
    marginTop: moderateScale(8),
    padding: moderateScale(12),
    borderWidth: 1,
    borderRadius: 8,
    fontSize: moderateScale(14),
    textAlignVertical: 'top',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  footer: {
    gap: moderateScale(8),
    paddingHorizontal: moderateScale(8),
    paddingVertical: moderateScale(12),
    borderTopWidth: 1,
  },
});
