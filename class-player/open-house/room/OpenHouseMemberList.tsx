import { useThrottle } from '@kovani/class-player/kit/hooks/useThrottle';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import { useRoomField, useRoomSelector } from '@kovani/class-player/store/openHouseState';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { memo, useCallback, useMemo } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { getAudienceMemberCount, type MemberType, type SectionMemberData } from '../sections';
import { OPEN_HOUSE } from '../texts';
import { AudienceMemberTile, RaiseHandMemberTile, StageMemberTile } from './tiles';
import { useControls } from './useControls';
import { useSections } from './useSections';

const STAGE_ROW_COUNT = 3;
const RAISE_HAND_ROW_COUNT = 3;
const AUDIENCE_ROW_COUNT = 4;

const SECTIONS = {
  STAGE: { columns: STAGE_ROW_COUNT, Tile: StageMemberTile },
  RAISE_HAND: { columns: RAISE_HAND_ROW_COUNT, Tile: RaiseHandMemberTile },
  AUDIENCE: { columns: AUDIENCE_ROW_COUNT, Tile: AudienceMemberTile },
} as const;

const VIEWABILITY = { itemVisiblePercentThreshold: 1 };
const VISIBILITY_REPORT_MS = 1000;

interface Row {
  readonly key: string;
  readonly type: MemberType;
  readonly members: readonly SectionMemberData[];
  /** Set on a section's header, which has no members. */
  readonly sectionSize?: number;
}

function toRows(type: MemberType, tiles: readonly SectionMemberData[]): readonly Row[] {
  const { columns } = SECTIONS[type];
  const rows: Row[] =
    type === 'STAGE' || tiles.length === 0
      ? []
      : [{ key: type, type, members: [], sectionSize: tiles.length }];
  for (let at = 0; at < tiles.length; at += columns) {
    const members = tiles.slice(at, at + columns);
    rows.push({ key: [type, ...members.map(({ uid }) => uid)].join(':'), type, members });
  }
  return rows;
}

const MemberRow = memo(
  function MemberRow({ type, members }: Omit<Row, 'key'>) {
    const isEducator = useRoomField('isEducator');
    const { columns, Tile } = SECTIONS[type];
    return (
      <View style={STYLES.row}>
        {members.map((member) => (
          <Tile key={member.uid} {...member} isEducator={isEducator} />
        ))}
        {type !== 'STAGE' && members.length < columns && <View style={{ flex: columns - members.length }} />}
      </View>
    );
  },
  // The key holds the uids, so both lists have the same members.
  (before, now) => now.members.every((member, index) => shallowEqual(member, before.members[index])),
);

function SectionHeader({ type, size }: { readonly type: MemberType; readonly size: number }) {
  const { NEW_DIVIDER, BG_LIGHT } = usePlayerTheme();
  const isHands = type === 'RAISE_HAND';
  const title = useRoomSelector((root) => {
    if (!root.openHouse.isEducator) return isHands ? OPEN_HOUSE.HANDS_RAISED : OPEN_HOUSE.AUDIENCE;
    return isHands
      ? `${size} ${size > 1 ? 'hands' : 'hand'} raised`
      : `${getAudienceMemberCount(root) ?? size} in audience`;
  });
  const message = useRoomSelector(({ openHouse }) =>
    isHands && !openHouse.isEducator && !openHouse.isUserAllowedForRAH
      ? openHouse.messageForUserNotAllowedForRah
      : '',
  );
  const line = <View style={[STYLES.line, { backgroundColor: NEW_DIVIDER }]} />;
  return (
    <View style={STYLES.header}>
      <View style={STYLES.title}>
        {line}
        <ThemedText role="heading" weight="semibold" color="NEW_TEXT_SECONDARY">
          {title}
        </ThemedText>
        {line}
      </View>
      {message !== '' && (
        <View
          testID="open_house_message_for_users_not_allowed_rah"
          style={[STYLES.message, { backgroundColor: BG_LIGHT }]}
        >
          <ThemedText color="NEW_TEXT_SECONDARY" centered>
            {message}
          </ThemedText>
        </View>
      )}
    </View>
  );
}

function StageBand() {
  return <View style={[STYLES.band, { backgroundColor: usePlayerTheme().BASE_0 }]} />;
}

const renderRow = ({ item: { type, members, sectionSize } }: { readonly item: Row }) =>
  sectionSize === undefined ? (
    <MemberRow type={type} members={members} />
  ) : (
    <SectionHeader type={type} size={sectionSize} />
  );

/** The stage, the raised hands and the audience in one windowed list. */
export function OpenHouseMemberList() {
  const { members, reactions } = useControls().session.openHouseSocket;
  const sections = useSections();
  const audience = useMemo(() => toRows('AUDIENCE', sections.AUDIENCE), [sections.AUDIENCE]);
  const noteVisible = useCallback(
    ({ viewableItems }: { readonly viewableItems: readonly { readonly item: Row }[] }) => {
      const shown = viewableItems.flatMap(({ item }) => (item.type === 'STAGE' ? [] : item.members));
      reactions.visibleUids = new Set(shown.map(({ uid }) => uid));
    },
    [reactions],
  );
  const onViewableItemsChanged = useThrottle(noteVisible, VISIBILITY_REPORT_MS);
  return (
    <FlatList
      data={[...toRows('STAGE', sections.STAGE), ...toRows('RAISE_HAND', sections.RAISE_HAND), ...audience]}
      renderItem={renderRow}
      ListHeaderComponent={StageBand}
      windowSize={RemoteConstants.OPENHOUSE.GRID_WINDOW_SIZE}
      maxToRenderPerBatch={8}
      updateCellsBatchingPeriod={150}
      onEndReached={members.fetchMoreParticipants}
      onEndReachedThreshold={2}
      viewabilityConfig={VIEWABILITY}
      onViewableItemsChanged={onViewableItemsChanged}
    />
  );
}

const STYLES = StyleSheet.create({
  row: { flexDirection: 'row', paddingVertical: moderateScale(12), paddingHorizontal: moderateScale(16) },
  band: { height: moderateScale(6) },
  header: { gap: moderateScale(8), paddingVertical: moderateScale(4), paddingHorizontal: moderateScale(16) },
  title: { flexDirection: 'row', alignItems: 'center', gap: moderateScale(12) },
  line: { flex: 1, height: 1 },
  message: {
    minHeight: moderateScale(32),
    justifyContent: 'center',
    paddingHorizontal: moderateScale(12),
    borderRadius: moderateScale(8),
  },
});
