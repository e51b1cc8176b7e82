/*
 * Shows the text components by role: headings, long headings that wrap, body and small text,
 * search matches and Hindi. Most samples start with the name of their component, so that a style
 * on screen can be traced to its source. Just the search sample needs the theme hook, for its two
 * colours.
 */
import { BulletDot } from '@kovani/app/ui-components/labels/BulletDot';
import { HighlightedText } from '@kovani/app/ui-components/labels/HighlightedText';
import { StatSubText } from '@kovani/app/ui-components/labels/StatSubText';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import {
  H1,
  H2,
  H3,
  H3Bold,
  H4,
  HeadingAppbar,
  P,
  Span,
  Title,
} from '@kovani/app/ui-components/primitives/texts';
import { Example } from '../../Example';

/**
 * Long enough to wrap on a phone, and also the text that is searched below. The search words
 * `indian` and `mughal` are in lower case while the text has capitals, so they match only if case
 * is ignored. `power (` has an open bracket, which would be an invalid pattern if put into a
 * regular expression unescaped; taken literally it doesn't occur here, as `power` is followed by
 * `in`.
 */
const LONG = 'Modern Indian history from the decline of the Mughal empire to the transfer of power in 1947';

export function Examples() {
  const { colors } = useKvTheme();
  return (
    <>
      <Example title="Headings">
        <H1 text="H1 Crack the exam with a plan" />
        <HeadingAppbar text="HeadingAppbar Batches for you" />
        <H2 text="H2 Continue where you left" />
        <H3Bold text="H3Bold Indian polity" />
        <H3 text="H3 Indian polity" />
        <H4 text="H4 Indian polity" />
        <Title text="Title Indian polity" />
      </Example>
      <Example title="Long headings">
        <H1 text={LONG} />
        <H2 text={LONG} />
        <H3 text={LONG} numberOfLines={2} ellipsizeMode="tail" />
      </Example>
      <Example title="Body and small text">
        <P text={`P ${LONG}`} />
        <P bold text="P bold" />
        <P color="primary" text="P primary" />
        <P color="secondary" text="P secondary" />
        <Span text={`Span ${LONG}`} />
        <Span bold text="Span bold" />
        <Span color="v2" text="Span v2" />
        <KvView style={{ flexDirection: 'row', alignItems: 'center' }}>
          <StatSubText text="12 lessons" />
          <BulletDot />
          <StatSubText bold text="Ends on 12 Dec" />
        </KvView>
      </Example>
      <Example title="Search matches">
        <HighlightedText
          textToHighlight={LONG}
          searchWords={['indian', 'power (', 'mughal']}
          style={{ fontSize: T.P_SIZE, lineHeight: T.P_LINE_HEIGHT, color: colors.textSecondary }}
          highlightStyle={{ color: colors.heading, fontFamily: T.AVERTA_FONT_SEMI_BOLD }}
        />
      </Example>
      <Example title="हिन्दी">
        <H2 text="भारतीय राजव्यवस्था" />
        <P text="संविधान की प्रस्तावना और उसकी व्याख्या" />
      </Example>
    </>
  );
}
