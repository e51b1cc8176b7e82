import type { Learner } from './learner';

/** Raises a hand for the first time, which asks for consent. */
export async function raiseHand(learner: Learner) {
  for (const step of ['Raise a Hand Tab Button', /^raise hand$/i, 'I agree', /^raise hand$/i])
    await learner.tap(step);
}

/** The educator approves the raised hand, and the learner accepts the call. */
export async function startSpeaking(learner: Learner, command: (name: string) => unknown) {
  await learner.see('Lower hand');
  command('approveHand');
  await learner.tap('Accept');
  await learner.see('You are speaking');
}
