/*
 * Shows a heading, a bulleted list of promises beside a banner, and a button that leads to more
 * information. The component has no state: its content is fixed in the constants below, and the
 * caller supplies just the press handler and the redirection that is reported with the button's
 * event.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { BulletDot } from '@kovani/app/ui-components/labels/BulletDot';
import {
  type EventRedirection,
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  readonly eventRedirection: EventRedirection;
  readonly onLearnMorePress: () => void;
}

/** Promotes the subscription to learners who don't have one. */
export function ZelraMasthead({ eventRedirection, onLearnMorePress }: Props) {
  return (
    <KvView style={STYLES.block}>
      <H2 text="Introducing Zelra Subscription" />
      <KvView style={STYLES.row}>
        <KvView style={STYLES.promises}>
          {PROMISES.map((promise) => (
            <KvView key={promise} style={STYLES.promise}>
              <BulletDot style={STYLES.bullet} />
              <P text={promise} style={STYLES.text} />
            </KvView>
          ))}
        </KvView>
        <KvImage source={BANNER} resizeMode="contain" style={STYLES.banner} />
      </KvView>
      <Button
        label="Learn more about Zelra"
        uiKey="learn_more_about_zelra_free_course_page"
        eventData="-"
        eventRedirection={eventRedirection}
        onPress={onLearnMorePress}
        style={STYLES.button}
      />
    </KvView>
  );
}

/**
 * Each text is also its React key in the list, so two promises must not be worded the same.
 */
const PROMISES = [
  'Unlimited access to all Zelra courses',
  'Structured live courses',
  'Learn from top educators',
];

/**
 * Kept outside the component so that the image gets the same source object on each render.
 */
const BANNER = { uri: formatUtils.getImageUrl('zelra_feed_banner.png') };

/**
 * The promises take the width that the banner leaves, and each text wraps beside its bullet
 * instead of under it. The bullet gets the paragraph line height to line up with the first line of
 * its text.
 */
const STYLES = {
  block: { padding: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  promises: { flex: 1, gap: T.SPACING_TINY },
  promise: { flexDirection: 'row', gap: T.SPACING_MINIMUM },
  bullet: { lineHeight: T.P_LINE_HEIGHT },
  text: { flex: 1 },
  banner: { width: scaledSize(140), height: scaledSize(90) },
  button: { width: 'auto', minHeight: T.BUTTON_HEIGHT_DEFAULT },
} as const;
