/*
 * Draws how the form ends: the completion view after the last page, and the sheet that asks before
 * leaving early. A `Completion` value picks both the content and the label of the closing button,
 * so the two tables must have the same keys. Both views share one layout, an image above a title
 * and a subtitle, and leave all actions to callbacks from the screen.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { inserted } from '@kovani/platform/text/direction';
import type { ReactNode } from 'react';
import type { Completion } from './talkFlow';
import { TalkImage } from './talkParts';

interface ContentProps {
  readonly title: string;
  readonly subtitle: string;
  /** The image. */
  readonly children: ReactNode;
}

/**
 * The image comes in as a child because its picture and proportions differ between uses, while the
 * texts keep one style.
 */
const CompletionContent = ({ title, subtitle, children }: ContentProps) => (
  <KvView style={STYLES.content}>
    {children}
    <H2 text={title} style={STYLES.title} />
    <P color="primary" text={subtitle} style={STYLES.centred} />
  </KvView>
);

/**
 * One entry for each `Completion`, called with the credits and the name. Entries without
 * parameters ignore both. A new value of the type needs an entry here and in CLOSE_LABELS, or the
 * lookups no longer type-check.
 */
const CONTENTS = {
  allSet: () => (
    <CompletionContent
      title="You’re all set"
      subtitle="Your answers will help the expert understand your needs better. They will call you within a day."
    >
      <TalkImage name="phone" width={0.44} ratio={0.42} />
    </CompletionContent>
  ),
  // The same picture as in `allSet` in a narrower, taller box: on a screen 360 wide it is 120 by
  // about 91, against about 158 by 67.
  callOnly: () => (
    <CompletionContent title="Your call is confirmed" subtitle="An expert will call you within a day">
      <TalkImage name="phone" width={1 / 3} ratio={0.76} />
    </CompletionContent>
  ),
  // The name goes through `inserted` because it may be written in another direction than the
  // sentence around it.
  credits: (earnedCredits: number, name: string) => (
    <CompletionContent
      title={`You earned ${earnedCredits} credits!`}
      subtitle={`Congrats ${inserted(name)}! You can now use these to get additional 10% off on our subscription plans`}
    >
      <TalkImage name="cup" width={0.43} ratio={0.64} />
    </CompletionContent>
  ),
};

/**
 * The label changes with the outcome, but the button does the same in all three cases: it calls
 * `onClose`.
 */
const CLOSE_LABELS = { allSet: 'Done', callOnly: 'Got it', credits: 'Continue' };

interface CompletionProps {
  readonly completion: Completion;
  readonly earnedCredits: number;
  readonly name: string;
  /**
   * Used only when `completion` is 'credits', as the other outcomes have no such button.
   */
  readonly onViewCredits: () => void;
  readonly onClose: () => void;
}

/**
 * The content takes the free height and centres itself in it, which keeps the buttons at the
 * bottom whatever the length of the text.
 */
export const CompletionView = ({
  completion,
  earnedCredits,
  name,
  onViewCredits,
  onClose,
}: CompletionProps) => (
  <>
    <KvView style={STYLES.middle}>{CONTENTS[completion](earnedCredits, name)}</KvView>
    <ButtonRow style={STYLES.footer}>
      {completion === 'credits' && (
        <Button size="fullWidth" type="hollow" label="View credits" onPress={onViewCredits} />
      )}
      <Button size="fullWidth" label={CLOSE_LABELS[completion]} onPress={onClose} />
    </ButtonRow>
  </>
);

/**
 * Undefined and 0 are different here: undefined selects the texts without credits, while 0 still
 * counts as an amount.
 */
interface ExitProps {
  /** What the remaining questions earn; omitted where there are no credits. */
  readonly credits?: number;
  readonly onExit: () => void;
  /**
   * Also runs when the sheet itself is closed, so dismissing it means staying.
   */
  readonly onStay: () => void;
}

export function ExitSheet({ credits, onExit, onStay }: ExitProps) {
  // Puts the number and the noun together, so 5 gives "5 credits". The fallback to 0 only
  // satisfies the call: without credits, `amount` is not shown.
  const amount = formatUtils.pluralize(credits ?? 0, 'credit');
  const footer = (
    <ButtonRow style={STYLES.footer}>
      <Button size="fullWidth" type="hollow" label="Exit" onPress={onExit} />
      <Button size="fullWidth" label="Keep answering" onPress={onStay} />
    </ButtonRow>
  );
  // `showBottomSheet` is constantly on: the parent shows and hides the sheet by mounting and
  // unmounting it.
  return (
    <CustomBottomSheet showBottomSheet hideBSHeader handleBSClose={onStay} footer={footer}>
      <KvView>
        {credits === undefined ? (
          <CompletionContent
            title="Answer few more questions"
            subtitle="Help the expert understand your learning needs"
          >
            <TalkImage name="phone" width={0.44} ratio={0.42} />
          </CompletionContent>
        ) : (
          <CompletionContent
            title={`Earn ${amount} more!`}
            subtitle={`Don’t lose ${amount} by leaving now. Continue answering and earn credits on the go!`}
          >
            <TalkImage name="cup" width={0.43} ratio={0.76} />
          </CompletionContent>
        )}
      </KvView>
    </CustomBottomSheet>
  );
}

const STYLES = {
  middle: { flex: 1, justifyContent: 'center' },
  content: { alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_MEDIUM },
  title: {
    marginTop: T.SPACING_SMALL,
    fontSize: T.CREDIT_TEXT_SIZE,
    lineHeight: T.CREDIT_TEXT_LINE_HEIGHT,
    textAlign: 'center',
  },
  centred: { textAlign: 'center' },
  footer: { margin: T.SPACING_SMALL },
} as const;
