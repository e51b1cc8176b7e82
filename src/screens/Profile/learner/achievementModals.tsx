import type Milestone from '@kovani/app/models/rewards/Milestone';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import type { ContestAchievement } from '@kovani/app/store/slices/profile';
import { DedicationText, shareAchievement } from '@kovani/app/ui-components/composite/sheets/milestoneParts';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { inserted } from '@kovani/platform/text/direction';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { type ReactNode, useState } from 'react';

interface Closable {
  readonly handleModalClose: () => void;
}

function Frame({ handleModalClose, children }: Closable & { readonly children: ReactNode }) {
  const styles = sheets(useKvTheme());
  return (
    <CustomModal showModal handleModalClose={handleModalClose} innerWrapperStyle={styles.clear}>
      <KvScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.column}>
        {children}
      </KvScrollView>
    </CustomModal>
  );
}

interface SummaryProps extends Closable {
  readonly title: string;
  readonly unlockedAt: string;
  readonly shared: { readonly message: string; readonly picture: string };
  readonly description: string;
  readonly children: ReactNode;
}

function Summary({ title, unlockedAt, shared, description, handleModalClose, children }: SummaryProps) {
  const styles = sheets(useKvTheme());
  const { formatMonthString, formatDateShort, formatYearString } = DateTimeUtils;
  function share() {
    shareAchievement({ target: '', ...shared });
    handleModalClose();
  }
  return (
    <>
      <KvView style={styles.titles}>
        <H2 text={title} style={styles.centred} />
        <Span
          text={`Unlocked on ${formatMonthString(unlockedAt)} ${formatDateShort(unlockedAt)}, ${formatYearString(unlockedAt)}`}
        />
      </KvView>
      {children}
      <Button
        type="hollow"
        size="small"
        kvIcon
        leftIcon="share"
        iconSize="mid"
        iconColor="success"
        label="SHARE"
        onPress={share}
        styleObj={styles.pill}
      />
      {description ? <P text={description} style={styles.centred} /> : null}
      <HeaderIcon
        iconName="close"
        iconSize="mid_save"
        iconColor="secondary"
        onPress={handleModalClose}
        style={styles.close}
      />
    </>
  );
}

interface HatProps extends Closable {
  readonly data: Milestone;
  readonly onDedicatePress: () => void;
}

export function KnowledgeHatModal({ data, onDedicatePress, handleModalClose }: HatProps) {
  const styles = sheets(useKvTheme());
  const [showsMessage, setShowsMessage] = useState(false);
  const [minHeight, setMinHeight] = useState(0);
  const { dedication } = data;
  const hat = (
    <KvImage source={{ uri: data.shownPicture }} style={circle(scaledSize(showsMessage ? 80 : 140))} />
  );
  return (
    <Frame handleModalClose={handleModalClose}>
      {dedication && showsMessage ? (
        <KvView style={[styles.card, { minHeight }]}>
          <KvView style={styles.row}>
            {hat}
            <KvImage source={{ uri: dedication.educator.avatar }} style={styles.overlapping} />
          </KvView>
          <P
            bold
            color="primary"
            text={`Dedicated to ${inserted(dedication.educator.name)}`}
            style={styles.centred}
          />
          <DedicationText centred text={dedication.text} />
          <HeaderIcon
            iconName="close"
            iconColor="secondary"
            label="Back to the hat"
            onPress={() => setShowsMessage(false)}
          />
        </KvView>
      ) : (
        <KvView style={styles.card} onLayout={({ nativeEvent }) => setMinHeight(nativeEvent.layout.height)}>
          <Summary
            title={data.shownName}
            unlockedAt={data.createdAt}
            shared={{ message: data.shareText, picture: data.sharedPicture }}
            description={data.isWelcome ? '' : data.description}
            handleModalClose={handleModalClose}
          >
            {hat}
          </Summary>
          {dedication && (
            <KvTouchable onPress={() => setShowsMessage(true)} style={[styles.row, styles.touchPoint]}>
              <KvImage source={{ uri: dedication.educator.avatar }} style={circle(T.ICON_SIZE_MID_SAVE)} />
              <P color="primary" text={`Dedicated to ${inserted(dedication.educator.firstName)}`} />
            </KvTouchable>
          )}
        </KvView>
      )}
      {data.canBeDedicated && (
        <KvTouchable onPress={onDedicatePress} style={[styles.card, styles.footer]}>
          <P bold color="primary" text="Dedicate this to an Educator" />
          <Icon kvIcon name="chevron-right" color="heading" />
        </KvTouchable>
      )}
    </Frame>
  );
}

export function VantorAchievementModal({
  data,
  handleModalClose,
}: Closable & { readonly data: ContestAchievement }) {
  const styles = sheets(useKvTheme());
  const { name, icon, description, unlockDate } = data;
  return (
    <Frame handleModalClose={handleModalClose}>
      <KvView style={styles.card}>
        <Summary
          title={name}
          unlockedAt={unlockDate}
          shared={{ message: description, picture: icon }}
          description={description}
          handleModalClose={handleModalClose}
        >
          <KvImage source={{ uri: icon }} resizeMode="contain" style={styles.badge} />
        </Summary>
      </KvView>
    </Frame>
  );
}

const sheets = themedSheets((colors) => ({
  clear: { backgroundColor: 'transparent', padding: 0, elevation: 0 },
  column: { gap: T.SPACING_XSMALL },
  card: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_SMALL,
    padding: T.SPACING_MEDIUM,
    borderRadius: T.BORDER_RADIUS_BS,
    backgroundColor: colors.cardBg,
  },
  footer: { flexDirection: 'row', justifyContent: 'space-between', paddingVertical: T.SPACING_SMALL },
  titles: { alignItems: 'center', gap: T.SPACING_MINIMUM, paddingHorizontal: T.SPACING_MEDIUM },
  centred: { textAlign: 'center' },
  close: { position: 'absolute', top: 0, right: 0 },
  pill: { width: 'auto', paddingHorizontal: T.SPACING_SMALL, borderRadius: T.BORDER_RADIUS_ROUND },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: T.SPACING_TINY },
  touchPoint: {
    alignSelf: 'stretch',
    paddingTop: T.SPACING_SMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderTopColor: colors.divider,
  },
  overlapping: { ...circle(scaledSize(60)), marginLeft: -T.SPACING_MEDIUM },
  badge: { width: scaledSize(160), height: scaledSize(160) },
}));
