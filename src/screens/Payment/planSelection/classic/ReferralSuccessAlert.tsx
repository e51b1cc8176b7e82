/*
 * Shows a modal card that names a discount and the code behind it, with a button to dismiss it. An
 * empty title, as getReferralSuccessInfo returns when no plan of the tab got cheaper, leaves out
 * the stars and the headline, while the subtitle and the code remain. The card pulses once on
 * mounting, and its texts enter after a shared delay with growing durations, so they settle one
 * after another.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import { ANIMATIONS } from '@kovani/app/ui-components/pictures/animations';
import {
  KvAnimated,
  KvAnimatedView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { AnswerAnimation } from '@kovani/app/ui-components/status/AnswerAnimation';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useEffect, useState } from 'react';
import { ReferralIcon } from '../../common/CodeBlock';
import { animateTo } from '../../common/motion';

interface Props {
  readonly title: string;
  readonly subtitle: string;
  readonly referral: string;
  readonly closeAlert: () => void;
}

/** Celebrates a code that has just been applied. */
export function ReferralSuccessAlert({ title, subtitle, referral, closeAlert }: Props) {
  const styles = sheets(useKvTheme());
  // The lazy initialiser creates one value for the component's lifetime. A value built on each
  // render would change the effect's dependency and restart the pulse.
  const [scale] = useState(() => new KvAnimated.Value(1));
  useEffect(() => {
    // The second step waits for the first, so the card grows to 1.05 and then returns to exactly
    // 1. A card 264 wide peaks at about 277.
    const pulse = KvAnimated.sequence([animateTo(scale, 1.05, 300), animateTo(scale, 1, 200)]);
    pulse.start();
    // If the alert unmounts mid-pulse, this ends the animation instead of letting it drive a card
    // that is gone.
    return () => pulse.stop();
  }, [scale]);
  return (
    <CustomModal showModal handleModalClose={closeAlert} innerWrapperStyle={styles.frame}>
      <KvAnimatedView style={[styles.card, { transform: [{ scale }] }]}>
        {title !== '' && !deviceUtils.isNougat() && (
          <AnswerAnimation source={ANIMATIONS.stars} autoSize={false} delay={300} style={styles.stars} />
        )}
        {title !== '' && (
          <Entrance rise={T.SPACING_TINY} delay={300} duration={300}>
            <H3 text={title} style={styles.title} />
          </Entrance>
        )}
        <Entrance rise={T.SPACING_TINY} delay={300} duration={400}>
          <H3 text={subtitle} style={styles.centred} />
        </Entrance>
        <Entrance rise={T.SPACING_XSMALL} delay={300} duration={500}>
          <Span text={`With code "${referral}"`} style={styles.centred} />
        </Entrance>
        <Entrance delay={400} duration={400} style={styles.button}>
          <ButtonRow>
            <Button size="fullWidth" label="Great!" onPress={closeAlert} />
          </ButtonRow>
        </Entrance>
        <KvView style={styles.badge}>
          <ReferralIcon size={scaledSize(30)} />
        </KvView>
      </KvAnimatedView>
    </CustomModal>
  );
}

/**
 * The frame is transparent so that the badge's upper half can stand out above the card, which
 * paints its own background. Half the badge's size serves as both the negative top and the radius:
 * at a size of 48 it would rise by 24 and be a circle, so these values have to change together.
 * The stars are positioned absolutely and take no room from the texts.
 */
const sheets = themedSheets((colors) => ({
  frame: { width: scaledSize(264), backgroundColor: 'transparent' },
  card: {
    gap: T.SPACING_MINIMUM,
    padding: T.SPACING_SMALL,
    paddingTop: T.SPACING_XLARGE,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  stars: { position: 'absolute', top: 0, left: 0, width: scaledSize(230), height: scaledSize(148) },
  title: { textAlign: 'center', fontSize: scaledSize(40), lineHeight: scaledSize(52) },
  centred: { textAlign: 'center' },
  button: { marginTop: T.SPACING_SMALL },
  badge: {
    position: 'absolute',
    top: -T.SPACING_XXLARGE / 2,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: T.SPACING_XXLARGE,
    height: T.SPACING_XXLARGE,
    borderRadius: T.SPACING_XXLARGE / 2,
    borderWidth: T.BORDER_WIDTH_MID,
    borderColor: colors.cardBg,
    backgroundColor: colors.creamVariant,
  },
}));
