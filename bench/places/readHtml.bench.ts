/*
 * Times readHtml on the questions of a whole test, against htmlparser2 walking the same text with
 * handlers that do nothing.
 */
import { readHtml } from '@kovani/app/ui-components/richText/readHtml';
import { Parser } from 'htmlparser2';
import { compare } from '../compare';

const formula = '<img src="https://a.b/c.png" data-latex="x^2" width="174" height="23">';
const question = `<p>If α and β are the roots of ${formula}, then <strong>which</strong> of these holds?</p>
  <ol><li>α<sup>2</sup> + β<sup>2</sup> = 13</li><li>α &gt; β&nbsp;always</li></ol>
  <table><tr><td>α</td><td>2</td></tr><tr><td>β</td><td>3</td></tr></table>
  <p style="text-align: center;"><span style="color: #333">Choose the correct answer from the options below.</span></p>`;
/**
 * The number in front makes each string different, so no result can be reused for another question
 * within a pass.
 */
const test = Array.from({ length: 200 }, (_, index) => `<p>Question ${index + 1}</p>${question}`);

compare("reading a test's 200 questions, against finding their tags", {
  run: () => test.map(readHtml),
  baseline: () => {
    for (const html of test) new Parser({ onopentag() {}, ontext() {} }).end(html);
  },
});
