import type { FaqArticle, SupportTicket } from '@kovani/app/models/support';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { ticketPageUrl } from '@kovani/app/services/endpoints/support';
import { selectUser } from '@kovani/app/store/slices/user';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventProps,
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useSelector } from 'react-redux';

export function SupportImage({ name, size }: { readonly name: string; readonly size: number }) {
  const source = { uri: formatUtils.getImageUrl(`support/${name}.png`) };
  return (
    <KvImage
      source={source}
      resizeMode="contain"
      style={{ width: scaledSize(size), height: scaledSize(size) }}
    />
  );
}

export const EmptyHelpList = ({ image, text }: { readonly image: string; readonly text: string }) => (
  <KvView style={STYLES.empty}>
    <SupportImage name={image} size={120} />
    <H2 text={text} style={STYLES.centred} />
  </KvView>
);

interface ArticleProps extends ScreenProps, EventProps {
  readonly article: FaqArticle;
}

export const ArticleRow = ({ article, navigation, ...events }: ArticleProps) => (
  <KvTouchable
    {...events}
    eventData={article.dataKey}
    onPress={() => navigationHelper.gotoFaqArticleScreen(navigation, article.id)}
    style={STYLES.article}
  >
    <P bold color="primary" text={article.title} style={STYLES.fill} />
    <Icon kvIcon name="chevron-right" size="mid" color="inactive" />
  </KvTouchable>
);

/** The host shows the ticket's page of the support site. */
export function openTicketDetails({ id }: SupportTicket, user: User | null) {
  if (id) openInHost('gotoScreen', ticketPageUrl(id, user?.jwtToken || ''));
}

export function SupportTicketRow({ ticket }: { readonly ticket: SupportTicket }) {
  const user = useSelector(selectUser);
  const { colors } = useKvTheme();
  const { id, subject, updatedAt, status } = ticket;
  const [color, backgroundColor] =
    status === 'In Progress'
      ? [colors.textSecondaryV5, colors.darkBgV5]
      : [colors.whitePure, colors.darkBgV6];
  const time = [DateTimeUtils.formatDateMonth(updatedAt, 'full'), DateTimeUtils.formatTime(updatedAt)];
  return (
    <KvTouchable onPress={() => openTicketDetails(ticket, user)} style={STYLES.ticket}>
      <SupportImage name="kovani_blue" size={40} />
      <KvView style={STYLES.texts}>
        <P bold color="primary" text={subject} numberOfLines={1} ellipsizeMode="tail" />
        <Span text={time.filter(Boolean).join(', ')} />
        <KvView style={STYLES.status}>
          {status !== '' && (
            <>
              <Span text="Status:" />
              <Span bold text={status.toUpperCase()} style={[STYLES.badge, { color, backgroundColor }]} />
            </>
          )}
          <Span text={`Ticket ID: ${id}`} style={STYLES.id} />
        </KvView>
      </KvView>
    </KvTouchable>
  );
}

export const SEPARATOR = { marginHorizontal: T.SPACING_SMALL };

const STYLES = {
  fill: { flex: 1 },
  centred: { textAlign: 'center' },
  empty: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_SMALL,
    padding: T.SPACING_MEDIUM,
  },
  article: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_SMALL },
  ticket: { flexDirection: 'row', gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  status: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: T.SPACING_MINIMUM },
  badge: { paddingHorizontal: T.SPACING_TINY, borderRadius: T.BORDER_RADIUS, fontSize: T.fontSize10 },
  id: { marginLeft: 'auto' },
} as const;
