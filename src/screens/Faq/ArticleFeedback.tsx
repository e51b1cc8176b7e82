/*
 * Takes one yes-or-no answer about an article and swaps the question for a reply. The answer goes
 * to the caller at once and starts both the question's fade-out and a timer; when the timer ends,
 * the reply fades in. Neither piece of state is ever reset, so the question returns only with a
 * new mount.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ShadowImageView } from '@kovani/app/ui-components/images/ShadowImageView';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { FadeInView, FadeOutView } from '@kovani/app/ui-components/layout/fades';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useState } from 'react';
import { SupportImage } from './helpRows';

/**
 * Used for both fades. The reply takes over after 850, so the question's fade of 1000 is cut short
 * near its end.
 */
const FADE_TIME = 1000;
/** Milliseconds from the answer until the reply replaces the question. */
const REPLY_TIME = 850;

/**
 * The reply reuses the same two face names, and the labels serve as React keys, so they must
 * differ.
 */
const ANSWERS = [
  { positive: true, face: 'smiling_face', label: 'YES, THANKS' },
  { positive: false, face: 'frowning_face', label: 'NOT REALLY' },
];

interface Props {
  readonly onAnswer: (positive: boolean) => void;
  readonly onChatPress: () => void;
}

/** Asks once whether the article helped, then thanks the learner or offers the chat. */
export function ArticleFeedback({ onAnswer, onChatPress }: Props) {
  // Undefined means not answered yet, which has to be kept apart from false, the answer 'NOT
  // REALLY'; a plain truth test would mix them.
  const [wasHelpful, setHelpful] = useState<boolean>();
  const [isReplyShown, setReplyShown] = useState(false);
  const isAnswered = wasHelpful !== undefined;
  // Until there is an answer the delay is undefined; the answer changes it to 850, which starts
  // the wait.
  useTimeout(() => setReplyShown(true), isAnswered ? REPLY_TIME : undefined);

  // The caller's result is not awaited, so the reply appears whether or not the report succeeds.
  // Both buttons are disabled once the answer is in state.
  function answer(positive: boolean) {
    setHelpful(positive);
    onAnswer(positive);
  }

  if (isReplyShown) {
    return (
      <FadeInView duration={FADE_TIME}>
        <Divider />
        <ShadowImageView style={STYLES.reply}>
          <SupportImage name={wasHelpful ? 'smiling_face' : 'frowning_face'} size={40} />
          {wasHelpful ? (
            <P color="primary" text="Thanks for letting us know" />
          ) : (
            <KvView style={STYLES.apology}>
              <P
                color="primary"
                text="We’re sorry that the article didn’t help you. You can talk to our support team for further assistance."
              />
              <Button label="Chat with us" onPress={onChatPress} style={STYLES.chat} />
            </KvView>
          )}
        </ShadowImageView>
      </FadeInView>
    );
  }
  return (
    <FadeOutView startWhen={isAnswered} duration={FADE_TIME}>
      <Divider />
      <KvView style={STYLES.question}>
        <P bold color="primary" text="Was this article helpful?" style={STYLES.fill} />
        {ANSWERS.map(({ positive, face, label }) => (
          <KvTouchable
            key={label}
            disabled={isAnswered}
            onPress={() => answer(positive)}
            style={STYLES.answer}
          >
            <ShadowImageView round style={STYLES.face}>
              <SupportImage name={face} size={40} />
            </ShadowImageView>
            <Span bold text={label} />
          </KvTouchable>
        ))}
      </KvView>
    </FadeOutView>
  );
}

const ROW = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: T.SPACING_SMALL,
  padding: T.SPACING_SMALL,
} as const;

const STYLES = {
  fill: { flex: 1 },
  question: ROW,
  answer: { alignItems: 'center', gap: T.SPACING_TINY },
  face: { padding: scaledSize(5) },
  reply: { ...ROW, margin: T.SPACING_SMALL },
  apology: { flex: 1, alignItems: 'flex-start', gap: T.SPACING_XSMALL },
  chat: { width: scaledSize(115), minHeight: scaledSize(36) },
} as const;
