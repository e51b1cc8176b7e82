import type { ClassState } from '@kovani/class-player/store/classState';
import type { ClassSession } from './ClassSession';

/** Long enough to press the button that sends or saves the text. */
const PAUSE = 1000;

const isTyping = ({ app }: ClassState) => app.isAnyInputFocused;

/** For changes of the sidebar that nobody asked for: they would close the editor that the learner is in. */
export function afterTyping(session: ClassSession, change: () => void): void {
  if (!isTyping(session.state)) {
    change();
    return;
  }
  session.when(
    (state) => !isTyping(state),
    () => session.scope.after(PAUSE, () => afterTyping(session, change)),
  );
}
