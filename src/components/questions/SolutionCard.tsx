import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { LoadableImage } from '@kovani/app/ui-components/images/LoadableImage';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H4 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import { AnswerTags } from './AnswerTags';

interface Props {
  /** Given if the question has a video solution. The thumbnail's URL may be empty or lack its scheme. */
  readonly video?: { readonly thumbnail: string; readonly onPlay: () => void };
  readonly title: string;
  /** Rendered to the right of the title. */
  readonly controls: ReactNode;
  readonly verdict?: { readonly text: string; readonly detail?: string; readonly isCorrect?: boolean };
  readonly children: ReactNode;
}

const withScheme = (url: string) => (url.startsWith('http') ? url : `https://${url}`);

/** The layout of a solved question, in tests and contests alike. */
export function SolutionCard({ video, title, controls, verdict, children }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvView>
      {video && (
        <KvTouchable aria-label="Play video solution" style={styles.video} onPress={video.onPlay}>
          {video.thumbnail ? (
            <LoadableImage source={{ uri: withScheme(video.thumbnail) }} style={styles.thumbnail} />
          ) : null}
          <KvView style={styles.disc}>
            <Icon kvIcon name="play-circle-big" size="xlarge" color="success" />
          </KvView>
        </KvTouchable>
      )}
      <KvView style={styles.body}>
        <KvView style={styles.header}>
          <H2 text={title} style={styles.fill} />
          {controls}
        </KvView>
        {verdict && (
          <KvView style={styles.verdict}>
            <H4 text={verdict.text} style={verdict.isCorrect ? styles.right : styles.wrong} />
            {verdict.detail && <H4 text={verdict.detail} style={styles.faint} />}
          </KvView>
        )}
        {children}
      </KvView>
    </KvView>
  );
}

export const SolutionText = ({ html }: { readonly html: string }) => (
  <HtmlContent
    html={html}
    customFontColor={useKvTheme().colors.heading}
    imagesMaxWidth={T.SCREEN_WIDTH - T.SPACING_LARGE}
  />
);

interface TypedAnswerProps {
  readonly typed: string | undefined;
  readonly isCorrect: boolean | undefined;
  readonly solution: string | undefined;
}

/** The learner's answer to a numeric question, and the correct one. */
export const TypedAnswer = ({ typed, isCorrect, solution }: TypedAnswerProps) => (
  <>
    {typed ? <AnswerTags userAnswer text={typed} correct={isCorrect} /> : null}
    {solution ? <AnswerTags correct text={solution} /> : null}
  </>
);

interface SaveProps extends EventProps {
  readonly isSaved: boolean;
  readonly onPress: () => void;
}

/** Goes into a `ButtonRow`. */
export const SaveButton = ({ isSaved, ...touch }: SaveProps) => (
  <Button
    {...touch}
    kvIcon
    size="fullWidth"
    type="hollow"
    label={isSaved ? 'Saved' : 'Save'}
    leftIcon={isSaved ? 'save' : 'save-outline'}
    iconSize="mid_save"
    iconColor="success"
  />
);

const sheets = themedSheets((colors) => ({
  video: {
    height: scaledSize(200),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.solutionVideoBg,
  },
  thumbnail: { position: 'absolute', width: '100%', height: '100%' },
  disc: { ...circle(T.PROFILE_PHOTO_SIZE_LARGE), backgroundColor: colors.whitePure },
  body: { padding: T.SPACING_SMALL, gap: T.SPACING_XSMALL, backgroundColor: colors.bg },
  header: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  fill: { flex: 1 },
  verdict: { flexDirection: 'row', flexWrap: 'wrap', gap: T.SPACING_TINY },
  right: { color: colors.success },
  wrong: { color: colors.error },
  faint: { color: colors.textSecondary },
}));
