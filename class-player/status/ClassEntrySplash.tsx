/*
 * Greets the learner on a cover that lies over the class screen until the class is ready. The
 * store drives it: while isSplashScreenActive is true the cover stands, and once it turns false
 * SlideUpCover slides out and then calls the session's onSplashScreenExit. After that
 * hasSplashScreenExited is set and nothing is rendered here. The default content takes the
 * educator and the lesson name from lessonData, and its event cards from the session's token.
 */
import { EducatorAvatarView } from '@kovani/class-player/kit/EducatorAvatarView';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { type ReactNode, useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { BackArrow } from './BackArrow';
import { SlideUpCover } from './SlideUpCover';

/**
 * Holds plain strings, so the card can test for an empty one instead of checking types again.
 */
interface SpecialEvent {
  readonly img: string;
  readonly heading: string;
  readonly subHeading: string;
}

/**
 * The subtitle may come under either spelling. An empty sub_heading still wins, because ?? passes
 * on to subHeading only for null or undefined.
 */
const readSpecialEvent = ({ img, heading, sub_heading, subHeading }: UnknownRecord): SpecialEvent => ({
  img: readText(img),
  heading: readText(heading),
  subHeading: readText(sub_heading ?? subHeading),
});

/** Covers the class while it connects. A mentoring session passes its own card, which replaces all else. */
export function ClassEntrySplash({ mentoringCard }: { readonly mentoringCard?: ReactNode }) {
  const { onSplashScreenExit } = useClass();
  const { BODY_BG, BORDER } = usePlayerTheme();
  const show = useClassSelector(({ screen }) => screen.isSplashScreenActive);
  const hasExited = useClassSelector(({ classData }) => classData.hasSplashScreenExited);
  // Stands below the hooks, since React needs the same hooks to run on each render, whether or not
  // the splash has gone.
  if (hasExited) return null;
  return (
    <SlideUpCover show={show} color={mentoringCard ? BORDER : BODY_BG} onExit={onSplashScreenExit}>
      {mentoringCard ? <View style={STYLES.middle}>{mentoringCard}</View> : <ClassIntroduction />}
    </SlideUpCover>
  );
}

function ClassIntroduction() {
  const session = useClass();
  const { author } = useClassSelector(({ classData }) => classData.lessonData);
  const [specialEvents, setSpecialEvents] = useState<readonly SpecialEvent[]>([]);
  // Each token replaces the whole list, so events of an earlier token don't pile up. The
  // subscription's remove becomes the effect's cleanup and is called without its object, so it
  // must not rely on this.
  useEffect(
    () =>
      session.onToken((token) =>
        setSpecialEvents(readRecords(readRecord(token.special_events).events).map(readSpecialEvent)),
      ).remove,
    [session],
  );
  return (
    <>
      <View style={STYLES.middle}>
        <EducatorAvatarView author={readRecord(author)} noMargin />
        {specialEvents.map((event) => (
          <SpecialEventCard key={event.heading} {...event} />
        ))}
      </View>
      <ClassSplashHeader />
    </>
  );
}

/**
 * Rendered after the centred content and positioned absolutely, so it lies on top and doesn't push
 * the avatar off centre. Leaving from here skips the feedback, as the class hasn't been seen yet.
 * An empty name falls back to the title.
 */
function ClassSplashHeader() {
  const { close } = useClass();
  const { name, title } = useClassSelector(({ classData }) => classData.lessonData);
  return (
    <View style={STYLES.header}>
      <BackArrow onPress={() => close({ skipFeedback: true })} />
      <ThemedText size={14} weight="semibold" numberOfLines={1} style={STYLES.fill}>
        {readText(name) || readText(title)}
      </ThemedText>
    </View>
  );
}

/**
 * Without a picture address no image is rendered, so the texts start at the card's padding instead
 * of after a 28 wide gap.
 */
function SpecialEventCard({ img, heading, subHeading }: SpecialEvent) {
  const { BORDER } = usePlayerTheme();
  return (
    <View style={[STYLES.event, { borderColor: BORDER }]}>
      {img ? <Image source={{ uri: img }} style={STYLES.picture} /> : null}
      <View style={STYLES.fill}>
        <ThemedText size={14} weight="semibold" numberOfLines={1}>
          {heading}
        </ThemedText>
        <ThemedText color="TEXT_TERTIARY" numberOfLines={1}>
          {subHeading}
        </ThemedText>
      </View>
    </View>
  );
}

const STYLES = StyleSheet.create({
  header: {
    position: 'absolute',
    top: 12,
    left: 12,
    right: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  fill: { flex: 1 },
  event: {
    width: moderateScale(311),
    maxWidth: '100%',
    minHeight: moderateScale(64),
    marginTop: moderateScale(20),
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderWidth: 1,
    borderRadius: 8,
  },
  picture: { width: 28, height: 28 },
});
