/*
 * Congratulates an enrolled learner and lets them invite friends, through WhatsApp or the general
 * share dialog. Both buttons lead to one function, which builds the message from the contest's
 * start and the referral code, reports the press and then opens the chosen target after a short
 * delay. It keeps no state.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { ShareHelper } from '@kovani/platform/device/share';
import { activity } from '@kovani/platform/host';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { contestImage, ROW } from './contestParts';

interface Props {
  readonly startsAt: string;
  /**
   * Goes into the message as it is, so the caller has to supply the fallback for a learner without
   * a code.
   */
  readonly referralCode: string;
  readonly myAvatarUrl?: string;
  /**
   * Reports the press, not a finished share: it runs before the other app opens and isn't told
   * which button was used.
   */
  readonly onSharePress: () => void;
}

/** Lets the press feedback show before another app takes over. */
const SHARE_DELAY = 50;

export function InviteFriendsView({ startsAt, referralCode, myAvatarUrl, onSharePress }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Without a channel, the general share dialog opens and the learner picks the app.
  function share(channel?: 'whatsapp') {
    // Date and time come from the same start value, joined as “<date> at <time>”.
    const when = `${DateTimeUtils.formatDateMonth(startsAt)} at ${DateTimeUtils.formatTime(startsAt)}`;
    const message = `Hey! Let’s battle it out on Kovani Vantor, this ${when}. Use my code ‘${referralCode}’ and unlock this exciting challenge. Let’s Crack It!`;
    onSharePress();
    setTimeout(() => {
      if (channel) activity.shareSingle?.(channel, '', message, '');
      else ShareHelper.open({ url: '', title: 'Invite friends', message });
    }, SHARE_DELAY);
  }
  // The learner's picture comes after the two friends, so it is drawn over them; without a
  // picture, just the friends show.
  return (
    <KvView style={styles.view}>
      <KvView style={styles.avatars}>
        <KvImage source={{ uri: contestImage('contest-avatar-boy') }} style={styles.friend} />
        <KvImage source={{ uri: contestImage('contest-avatar-girl') }} style={styles.friend} />
        {myAvatarUrl ? <KvImage source={{ uri: myAvatarUrl }} style={styles.own} /> : null}
      </KvView>
      <H2 text={'Awesome, You’re in!\nInvite friends and compete with them'} style={styles.title} />
      <KvView style={styles.buttons}>
        <Button
          kvIcon
          size="fullWidth"
          type="fill"
          leftIcon="whatsapp"
          iconColor={theme.colors.onAccent}
          label="Invite on WhatsApp"
          onPress={() => share('whatsapp')}
        />
        <KvTouchable role="button" aria-label="Share" style={styles.share} onPress={() => share()}>
          <Icon kvIcon name="share" color="heading" />
        </KvTouchable>
      </KvView>
    </KvView>
  );
}

/**
 * The learner's picture is centred by hand: in a row 110 wide, a circle of 60 leaves 50, hence the
 * left offset of 25. The row's height equals that circle. Change these numbers together.
 */
const sheets = themedSheets((colors) => ({
  view: { padding: T.SPACING_SMALL, paddingTop: T.SPACING_LARGE, gap: T.SPACING_SMALL },
  avatars: {
    ...ROW,
    alignSelf: 'center',
    justifyContent: 'space-between',
    width: scaledSize(110),
    height: scaledSize(60),
  },
  friend: circle(T.PROFILE_PHOTO_SIZE_MEDIUM),
  own: {
    ...circle(scaledSize(60)),
    position: 'absolute',
    left: scaledSize(25),
    borderWidth: scaledSize(1.25),
    borderColor: colors.whitePure,
  },
  title: { textAlign: 'center' },
  buttons: { ...ROW, alignItems: 'stretch', marginTop: T.SPACING_MEDIUM },
  share: {
    width: T.BUTTON_HEIGHT_DEFAULT,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
  },
}));
