/*
 * Shows what is known about an educator, followed by cards for similar educators. The profile
 * arrives as a prop while the similar educators are read from the store by the page's username, so
 * the two halves can be present independently. The text of the rows and tiles comes from the
 * helpers in aboutTexts; the components here only lay it out and keep the one piece of state,
 * whether the topics are shown in full.
 */
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectSimilarEducators } from '@kovani/app/store/slices/profile';
import { EducatorCard } from '@kovani/app/ui-components/composite/cards/EducatorCard';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { memo, type ReactNode, useState } from 'react';
import { CardRow } from '../ProfileLayout';
import type { ProfilePage } from '../profilePage';
import { type AboutRow, aboutRows, insights, topicsText } from './aboutTexts';

interface Props {
  readonly page: ProfilePage;
  readonly data: UserProfile;
}

export const AboutTab = memo(function AboutTab({ page, data }: Props) {
  const educators = useRootSelector((state) => selectSimilarEducators(state, page.username));
  // Platform educators get no suggestions at all. For others the row is capped at five, so 8 found
  // gives 5 cards and 3 gives 3.
  const similar = data.kind === 'platformEducator' ? [] : educators.slice(0, 5);
  // The message needs both halves to be missing. With similar educators but no credentials, the
  // about block renders nothing and the cards still appear.
  if (!data.credentials && similar.length === 0) return <EmptyMessage text="No details yet" />;
  return (
    <>
      <EducatorAboutBlock data={data} />
      {similar.length > 0 && (
        <>
          <Divider />
          <SectionHeading text="Similar Educators" />
          <CardRow>
            {similar.map((educator) => (
              <EducatorCard
                key={educator.username}
                user={educator}
                showFollow={false}
                isNameFontBold
                showBorder
                showStats
                style={STYLES.card}
                uiKey="educator_card"
                eventData={educator.dataKey || '-'}
                eventRedirection={page.handleEvent}
                onProfilePress={(username) =>
                  username && navigationHelper.gotoProfile(page.navigation, username)
                }
              />
            ))}
          </CardRow>
        </>
      )}
    </>
  );
});

const Row = ({ icon, children }: { readonly icon: KvGlyph; readonly children: ReactNode }) => (
  <KvView style={STYLES.row}>
    <Icon kvIcon name={icon} size="mid_save" color="secondary" />
    <KvView style={STYLES.lines}>{children}</KvView>
  </KvView>
);

/**
 * Each line is a pair of plain lead and bold value. The two joined together form the React key, so
 * a pair must not occur twice within one row.
 */
const TextRow = ({ icon, lines }: AboutRow) => (
  <Row icon={icon}>
    {lines.map(([lead, value]) => (
      <KvText key={lead + value}>
        <P text={lead} />
        <P bold color="primary" text={value} />
      </KvText>
    ))}
  </Row>
);

function EducatorAboutBlock({ data }: Pick<Props, 'data'>) {
  // Goes only from false to true: the first press expands the topics and later presses change
  // nothing. The hook stands before the early return because hooks must run in the same order on
  // every render.
  const [showFullTopics, setShowFullTopics] = useState(false);
  if (!data.credentials) return null;
  // An empty array here makes the insights row disappear, icon included, since the row is drawn
  // only when there are tiles.
  const tiles = data.kind === 'platformEducator' ? [] : insights(data);
  return (
    <KvView style={STYLES.block}>
      {aboutRows(data).map((row) => (
        <TextRow key={row.icon} {...row} />
      ))}
      {data.topics.length > 0 && (
        <KvTouchable onPress={() => setShowFullTopics(true)}>
          <TextRow icon="my-goals" lines={[['Teaches ', topicsText(data.topics, showFullTopics)]]} />
        </KvTouchable>
      )}
      {tiles.length > 0 && (
        <Row icon="insights">
          <KvView style={STYLES.grid}>
            {tiles.map(({ value, label }) => (
              <KvView key={label} style={STYLES.tile}>
                <P bold color="primary" text={value} />
                <Span text={label} />
              </KvView>
            ))}
          </KvView>
        </Row>
      )}
    </KvView>
  );
}

/**
 * Two tiles of 50% fill a line exactly. The space between them is therefore padding inside the
 * tile; a column gap would push the sum past 100% and wrap every second tile.
 */
const STYLES = {
  block: { padding: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: T.SPACING_SMALL },
  lines: { flex: 1, gap: T.SPACING_MINIMUM },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: T.SPACING_SMALL },
  tile: { width: '50%', paddingRight: T.SPACING_TINY },
  card: { width: 0.75 * T.SCREEN_WIDTH },
} as const;
