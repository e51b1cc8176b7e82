import type { NotificationRecord } from '@kovani/app/store/slices/updates';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { StatSubText } from '@kovani/app/ui-components/labels/StatSubText';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import { buttonLabel, pictureOf } from './notificationLook';

interface Props {
  readonly item: NotificationRecord;
  /** Its index in the parent list. */
  readonly index: number;
  /** If omitted, as in previews, the notification is not pressable. */
  readonly handleNotificationOnPress?: (notification: NotificationRecord, index: number) => void;
  /** A heading above it. */
  readonly groupTitle?: string;
}

export const NotificationItem = memo(function NotificationItem(props: Props) {
  const { item, index, handleNotificationOnPress, groupTitle } = props;
  const styles = sheets(useKvTheme());
  const press = handleNotificationOnPress && (() => handleNotificationOnPress(item, index));
  const { title, body } = item.body.nc;
  const label = buttonLabel(item);
  const isRead = Boolean(item.rat);
  const content = (
    <>
      <NotificationPicture notification={item} />
      <KvView style={[styles.texts, isRead && styles.read]}>
        <HtmlContent html={title} baseFontStyle={styles.title} />
        <HtmlContent html={body} baseFontStyle={styles.body} />
      </KvView>
      <KvView style={[styles.age, isRead && styles.read]}>
        <StatSubText text={item.created_at} />
      </KvView>
    </>
  );
  return (
    <KvView style={styles.item}>
      {groupTitle && <H3 isTitle text={groupTitle} style={styles.heading} />}
      <KvView style={styles.content}>
        {press ? (
          <KvTouchable onPress={press} style={styles.row}>
            {content}
          </KvTouchable>
        ) : (
          <KvView style={styles.row}>{content}</KvView>
        )}
        {label !== '' && (
          <Button
            type="hollow"
            size="small"
            label={label}
            disabled={!press}
            onPress={press}
            containerStyle={[styles.buttonArea, isRead && styles.read]}
            style={styles.button}
            textStyle={styles.label}
          />
        )}
      </KvView>
    </KvView>
  );
}, arePropsEqual);

/** A reload creates new records, mostly with the same content, so compare by value. */
function arePropsEqual(one: Props, other: Props): boolean {
  return (
    one.item.nid === other.item.nid &&
    one.item.rat === other.item.rat &&
    one.item.created_at === other.item.created_at &&
    one.item.det.state === other.item.det.state &&
    buttonLabel(one.item) === buttonLabel(other.item) &&
    one.groupTitle === other.groupTitle
  );
}

function NotificationPicture({ notification }: { readonly notification: NotificationRecord }) {
  const styles = sheets(useKvTheme());
  const { avatar, badge, liveColor } = pictureOf(notification);
  return (
    <KvView style={[styles.picture, liveColor && [styles.live, { backgroundColor: liveColor }]]}>
      {avatar !== '' && <Avatar uri={getImageUrl(avatar)} style={liveColor && styles.livePhoto} />}
      {badge && (
        <KvImage source={{ uri: getImageUrl(badge) }} style={liveColor ? styles.liveBadge : styles.badge} />
      )}
      {Boolean(notification.rat) && <KvView style={[styles.veil, liveColor && { bottom: -LIVE_OVERHANG }]} />}
    </KvView>
  );
}

const SIZE = T.THUMBNAIL_HEIGHT;
const LIVE_OVERHANG = scaledSize(5);
const LIVE_BADGE_WIDTH = scaledSize(25);

const sheets = themedSheets((colors) => {
  const text = { fontFamily: T.AVERTA_FONT_NORMAL, fontSize: T.H4_SIZE, lineHeight: T.H3_LINE_HEIGHT };
  return {
    item: { paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_TINY },
    /** Room for the picture, which may reach beyond a short text. */
    content: { minHeight: SIZE + LIVE_OVERHANG },
    heading: { marginVertical: T.SPACING_TINY },
    row: { flexDirection: 'row' },
    texts: { flex: 6, paddingLeft: SIZE + T.SPACING_XSMALL, paddingRight: T.SPACING_TINY },
    read: { opacity: 0.7 },
    title: { ...text, color: colors.heading },
    body: { ...text, color: colors.textSecondary },
    buttonArea: { alignSelf: 'flex-start', marginTop: T.SPACING_TINY, marginLeft: SIZE + T.SPACING_XSMALL },
    /** Grows to fit the server's label. */
    button: { paddingHorizontal: T.SPACING_XSMALL },
    label: { fontSize: T.H4_SIZE },
    age: { minWidth: T.SPACING_XMID, alignItems: 'center' },

    picture: { position: 'absolute', width: SIZE, height: SIZE },
    live: { ...circle(SIZE), alignItems: 'center', justifyContent: 'center' },
    livePhoto: { borderWidth: scaledSize(2.5), borderColor: colors.whitePure },
    badge: { position: 'absolute', right: 0, bottom: 0, ...circle(T.ICON_SIZE_MID_SAVE) },
    liveBadge: {
      position: 'absolute',
      left: (SIZE - LIVE_BADGE_WIDTH) / 2,
      bottom: -LIVE_OVERHANG,
      width: LIVE_BADGE_WIDTH,
      height: scaledSize(20),
    },
    veil: {
      position: 'absolute',
      top: 0,
      left: 0,
      right: 0,
      bottom: 0,
      backgroundColor: colors.bg,
      opacity: 0.3,
    },
  };
});
