/*
 * Draws the card that offers an unfinished practice session, with its name, its progress and a
 * Resume button, on the session's own colour. The whole session goes back through onPress, so the
 * parent has its uid, topic and languages at hand.
 */
import { namesText } from '@kovani/app/components/practice/practiceTexts';
import type { PracticeSession } from '@kovani/app/models/practice/session';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { KvImage, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressBar } from '@kovani/app/ui-components/status/ProgressBar';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';

interface Props {
  readonly data: PracticeSession;
  readonly onPress: (session: PracticeSession) => void;
}

export const ResumePracticeCard = memo(function ResumePracticeCard({ data, onPress }: Props) {
  const { no_of_questions: count, no_of_questions_attempted: done, color } = data;
  // The topic's name steps in when namesText yields nothing. Progress needs a known done and a
  // count above 0, which also prevents a division by zero. With 5 of 20 done the bar is filled to
  // 25 percent, and with 0 of 20 it is still shown, empty.
  return (
    <KvView style={[styles.card, { backgroundColor: color }]}>
      <KvImage source={{ uri: data.iconUrl }} resizeMode="contain" style={styles.watermark} />
      <KvView style={styles.texts}>
        <H3Bold
          text={namesText(data.topologyNames) || data.topology.name}
          numberOfLines={2}
          style={styles.white}
        />
        {done !== undefined && count > 0 && (
          <>
            <ProgressBar
              type="horizontal"
              strokeWidth={6}
              fillPercentage={(100 * done) / count}
              fillColor={T.COLOR_WHITE}
              backgroundColor="#FFFFFF88"
            />
            <Span text={`${done} of ${count} completed`} style={styles.white} />
          </>
        )}
      </KvView>
      <Button
        size="wrapText"
        label="Resume"
        themeColor={T.COLOR_WHITE}
        textStyle={{ color }}
        onPress={() => onPress(data)}
      />
    </KvView>
  );
});

/**
 * Shared by the card and its watermark, so the picture spans the full height of the card.
 */
const HEIGHT = scaledSize(120);

/**
 * The watermark is placed 24 past the right edge, and overflow on the card cuts it off there.
 */
const styles = {
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_MEDIUM,
    height: HEIGHT,
    marginHorizontal: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
    borderRadius: 2 * T.BORDER_RADIUS,
    overflow: 'hidden',
  },
  watermark: { position: 'absolute', right: -24, width: T.SCREEN_WIDTH / 2.5, height: HEIGHT, opacity: 0.2 },
  texts: { flex: 1, gap: T.SPACING_TINY },
  white: { color: T.COLOR_WHITE },
} as const;
