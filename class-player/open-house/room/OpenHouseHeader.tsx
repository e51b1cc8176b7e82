import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { OpenHouseMetrics } from '@kovani/class-player/analytics/names/openHouseNames';
import { useNow } from '@kovani/class-player/kit/hooks/useNow';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { addMultipleParameter } from '@kovani/class-player/requests/addMultipleParameter';
import { type OpenHouseStore, useRoomField, useRoomStore } from '@kovani/class-player/store/openHouseState';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { getFormattedTime } from '@kovani/class-player/utils/texts';
import { openSheet } from '@kovani/platform/device/shareSheet';
import { SERVER_CLOCK } from '@kovani/platform/network/serverTime';
import { settings } from '@kovani/platform/settings';
import { useTween } from '@kovani/platform/ui/useTween';
import { useRef } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { CircleButton } from '../kit/CircleButton';
import { ChevronDownIcon, ClockIcon, Disc, PeopleIcon, ShareArrowIcon } from '../kit/icons';
import { sendRoomEvent } from '../sendRoomEvent';
import { OPEN_HOUSE } from '../texts';

const SHARE_GAP_MS = 2000;
const SWEEP_MS = 1200;

function shareRoom(store: OpenHouseStore): void {
  const link = addMultipleParameter(`${settings.linkHost}/89qB/openhouse`, {
    uid: store.getState().openHouse.objectUid,
  });
  openSheet({ message: `${OPEN_HOUSE.SHARE_SESSION_LINK_MESSAGE} \n${link}` }).then(
    () => sendRoomEvent(store, 'LINK_SHARED'),
    () => EventSender.sendData(OpenHouseMetrics.SHARE_LINK_BOTTOMSHEET_FAIL),
  );
}

function OpenHouseTimer({ startTime }: { readonly startTime: number }) {
  const now = useNow(SERVER_CLOCK);
  return (
    <ThemedText testID="open_house_timer" color="NEW_TEXT_SECONDARY" style={STYLES.digits}>
      {getFormattedTime(Math.max(0, now / 1000 - startTime))}
    </ThemedText>
  );
}

function HorizontalLoader() {
  const { width } = useWindowDimensions();
  const { BLUE } = usePlayerTheme();
  const progress = useTween(1, SWEEP_MS, { from: 0, repeats: true });
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [-width / 3, width] });
  return (
    <View role="progressbar" aria-label="Connecting" style={STYLES.track}>
      <Animated.View style={[STYLES.sweep, { backgroundColor: BLUE, transform: [{ translateX }] }]} />
    </View>
  );
}

export function OpenHouseHeader({ onClose }: { readonly onClose: () => void }) {
  const store = useRoomStore();
  const { NEW_TEXT_SECONDARY, GREEN } = usePlayerTheme();
  const title = useRoomField('title');
  const count = useRoomField('sessionMemberCount') ?? '–';
  const startTime = useRoomField('startTime');
  const isLoading = useRoomField('showHorizontalLoader');
  const sharedAt = useRef(0);
  const share = () => {
    if (Date.now() - sharedAt.current < SHARE_GAP_MS) return;
    sharedAt.current = Date.now();
    shareRoom(store);
  };
  return (
    <View style={STYLES.header}>
      <CircleButton
        Icon={ChevronDownIcon}
        label="Minimise"
        automationId="open_house_minimize_btn"
        onPress={onClose}
      />
      <View style={STYLES.middle}>
        <View style={STYLES.line}>
          <Disc size={6} color={GREEN} />
          <ThemedText weight="bold" size={11} color="GREEN" style={STYLES.label}>
            {OPEN_HOUSE.LABEL}
          </ThemedText>
        </View>
        <ThemedText
          role="heading"
          testID="open_house_title"
          weight="semibold"
          size={16}
          color="NEW_TEXT_PRIMARY"
          centered
          numberOfLines={2}
        >
          {title}
        </ThemedText>
        <View style={STYLES.line}>
          <PeopleIcon size={16} color={NEW_TEXT_SECONDARY} />
          <ThemedText
            testID="open_house_total_count"
            aria-label={`${count} in the room`}
            color="NEW_TEXT_SECONDARY"
          >
            {count}
          </ThemedText>
          {startTime !== undefined && (
            <>
              <ThemedText aria-hidden color="NEW_TEXT_SECONDARY">
                •
              </ThemedText>
              <ClockIcon size={12} color={NEW_TEXT_SECONDARY} />
              <OpenHouseTimer startTime={startTime} />
            </>
          )}
        </View>
      </View>
      <CircleButton
        Icon={ShareArrowIcon}
        label="Share"
        automationId="open_house_share_link_btn"
        onPress={share}
      />
      {isLoading && <HorizontalLoader />}
    </View>
  );
}

const STYLES = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'flex-start', padding: moderateScale(8) },
  middle: { flex: 1, alignItems: 'center', gap: moderateScale(4), paddingVertical: moderateScale(6) },
  line: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(6) },
  label: { letterSpacing: 1.2 },
  digits: { fontVariant: ['tabular-nums'] },
  track: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 2, overflow: 'hidden' },
  sweep: { width: '33%', height: 2 },
});
