/*
 * Plays every entry of `ANIMATIONS` once, then shows one that loops, one slowed, one delayed and
 * one held at half its progress. The Again button raises `round`, which is part of some React
 * keys, so those players are unmounted and start afresh. The looping and the held one carry no
 * such key and stay mounted.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ANIMATIONS } from '@kovani/app/ui-components/pictures/animations';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { AnswerAnimation } from '@kovani/app/ui-components/status/AnswerAnimation';
import { useState } from 'react';
import { Example } from '../../Example';

export function Examples() {
  const [round, setRound] = useState(1);
  // Counts finishes from the first row only and adds up over the rounds. The updater form keeps
  // finishes that arrive before the next render from overwriting one another.
  const [finished, setFinished] = useState(0);
  return (
    <>
      <Example row title="AnswerAnimation">
        {Object.entries(ANIMATIONS).map(([name, animation]) => (
          <AnswerAnimation
            key={`${name} ${round}`}
            source={animation}
            onAnimationFinish={() => setFinished((count) => count + 1)}
          />
        ))}
      </Example>
      <Example row title="Again and again, slowly, later, still">
        <AnswerAnimation loop source={ANIMATIONS.time} />
        <AnswerAnimation key={`slow ${round}`} source={ANIMATIONS.correct} duration={4000} />
        <AnswerAnimation key={`later ${round}`} source={ANIMATIONS.wrong} delay={2000} />
        <AnswerAnimation source={ANIMATIONS.missing} autoPlay={false} progress={0.5} />
      </Example>
      <Example row title="Play them again">
        <Button size="small" label="Again" onPress={() => setRound(round + 1)} />
        <Span text={`${finished} finished`} />
      </Example>
    </>
  );
}
