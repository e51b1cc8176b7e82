/*
 * Holds sample question texts as HTML strings, each exercising a different mix of markup that a
 * question renderer has to cope with. Pictures are imported inline, so they are part of the
 * strings and need no request. The formula helper writes an image with its LaTeX source in
 * data-latex and its size in attributes; those sizes are double the intended display size.
 */
import circuit from './circuit.svg?inline';
import field from './field.svg?inline';
import limit from './limit.svg?inline';
import quotient from './quotient.svg?inline';
import roots from './roots.svg?inline';

/** A formula as the servers send it: a picture of twice the size. */
const formula = (url: string, latex: string, width: number, height: number) =>
  `<img src="${url}" data-latex="${latex}" width="${width}" height="${height}">`;

/** Questions as their authors' editors write them. */
export const maths =
  `<p>If α and β are the roots of ${formula(roots, 'x^2 - 5x + 6 = 0', 202, 27)}, then the value of ` +
  `${formula(quotient, '\\frac{\\alpha}{\\beta} + \\frac{\\beta}{\\alpha}', 88, 43)} is equal to which of the following?</p>`;

/**
 * Options of very different shapes: superscripts, a formula picture, a superscript inside a
 * superscript, bold words and a one-row table. The nested one needs the inner level raised above
 * the outer.
 */
export const mathsOptions = [
  '<p>x<sup>2</sup> + y<sup>2</sup> = r<sup>2</sup></p>',
  `<p>${formula(limit, '\\lim_{x \\to 0} \\frac{\\sin 3x}{x}', 156, 36)}</p>`,
  '<p>2<sup>x<sup>2</sup></sup> − 13</p>',
  '<p>Both <strong>A</strong> and <strong>B</strong></p>',
  '<table><tr><td>A–1</td><td>B–2</td><td>C–3</td></tr></table>',
];

/**
 * Has subscripts directly followed by superscripts, as in the sulphite ion, and a non-breaking
 * space that keeps 298 and K on one line.
 */
export const chemistry =
  '<p>Which of these species has the <b>highest</b> oxidation number of sulphur: H<sub>2</sub>SO<sub>4</sub>, ' +
  'SO<sub>3</sub><sup>2−</sup>, S<sub>2</sub>O<sub>3</sub><sup>2−</sup> or H<sub>2</sub>S? ' +
  'Take K<sub>w</sub> = 1.0 × 10<sup>−14</sup> mol<sup>2</sup> L<sup>−2</sup> at 298&nbsp;K.</p>';

/**
 * Contrasts a centred picture in a paragraph of its own, which has a width but no height, with a
 * tall formula in the middle of a sentence.
 */
export const physics =
  '<p>In the circuit below, find the current <i>I</i> drawn from the battery. The internal resistance is negligible.</p>' +
  `<p style="text-align: center"><img src="${circuit}" width="240" alt="A resistor in series with two parallel ones"></p>` +
  `<p>The field of a point charge is ${formula(field, '\\vec{E} = \\frac{1}{4\\pi\\varepsilon_0}\\frac{q}{r^2}\\hat{r}', 190, 65)}.</p>`;

/**
 * Pairs a formula picture that has data-latex with a plain picture that has none, so only the
 * first offers a text to fall back on.
 */
export const broken =
  `<p>Evaluate ${formula('data:image/png;base64,AA', '\\frac{1}{2}', 40, 40)} of the area shown.</p>` +
  '<p><img src="data:image/png;base64,AAAA" width="240" height="120"></p>';

/**
 * Nests a bulleted list inside an item of a numbered one; the numbering has to go on to 3 after
 * it.
 */
export const polity =
  '<p><strong>Consider the following statements about the Rajya Sabha:</strong></p>' +
  '<ol><li>It is a permanent body and is not subject to dissolution.</li>' +
  '<li>One-third of its members retire every second year, and the seats so vacated are filled by:' +
  '<ul><li>elections in the States, and</li><li>nominations by the President.</li></ul></li>' +
  '<li>It can be summoned <u>only</u> by the Speaker.</li></ol>' +
  '<p>Which of the statements given above is/are correct?</p>';

/**
 * Devanagari text with bold and underlined words, whose combined letters and vowel signs need
 * enough line height.
 */
export const hindi =
  '<p>निम्नलिखित कथनों पर विचार कीजिए:</p><ol><li>संविधान की प्रस्तावना में <b>“समाजवादी”</b> शब्द 42वें संशोधन द्वारा जोड़ा गया।</li>' +
  '<li>राज्यपाल की नियुक्ति <u>राष्ट्रपति</u> करते हैं।</li></ol><p>उपर्युक्त में से कौन-सा/से कथन सही है/हैं?</p>';

/**
 * The blank is a run of underlined non-breaking spaces. Ordinary spaces would collapse, and the
 * blank would vanish.
 */
export const english =
  '<p>Fill in the blank: In <em>The Discovery of India</em>, Nehru describes the past as something that ' +
  '<u>&nbsp;&nbsp;&nbsp;&nbsp;&nbsp;&nbsp;&nbsp;&nbsp;&nbsp;&nbsp;&nbsp;&nbsp;</u> over the present.</p>';

/**
 * The line breaks and indentation inside pre are part of the content, and the escaped less-than
 * sign has to appear as a character.
 */
export const programming =
  '<p>What does this function return for <code>f(5)</code>?</p>' +
  '<pre>int f(int n) {\n  if (n &lt; 2)\n    return n;\n  return f(n - 1) + f(n - 2);\n}</pre>';

/**
 * The table's fixed width of 700 is more than either phone width in SideBySide, 360 or 412. Its
 * last row also puts a link and a picture into cells.
 */
export const matching =
  '<p>Match <b>List I</b> with <b>List II</b>:</p><table border="1" width="700"><tbody>' +
  '<tr><th>List I (River)</th><th>List II (Origin)</th></tr>' +
  '<tr><td>A. Narmada</td><td>1. Amarkantak</td></tr><tr><td>B. Godavari</td><td>2. Trimbakeshwar</td></tr>' +
  '<tr><td>C. Kaveri</td><td>3. Talakaveri</td></tr>' +
  `<tr><td>D. <a href="https://kovani.example/notes">Notes</a></td><td><img src="${circuit}" width="120"></td></tr></tbody></table>` +
  '<p>Choose the correct answer from the codes.</p>';

/**
 * Six columns with long headings make a table that is wide by its content, without a width
 * attribute. The rows are computed from the index: 2020–21 has index 1 and gets 108.9, 122.4, 24.0
 * and 30.4, followed by a formula picture.
 */
export const statistics =
  '<p>Study the table and answer the question.</p><table><tr><th>Year</th><th>Wheat (million tonnes)</th>' +
  '<th>Rice (million tonnes)</th><th>Pulses (million tonnes)</th><th>Area sown (10<sup>6</sup> ha)</th><th>Ratio</th></tr>' +
  ['2019–20', '2020–21', '2021–22']
    .map(
      (year, index) =>
        `<tr><td>${year}</td><td>${107 + index}.9</td><td>${118 + index * 4}.4</td><td>${23 + index}.0</td>` +
        `<td>${31 - index}.4</td><td>${formula(quotient, 'a/b', 88, 43)}</td></tr>`,
    )
    .join('') +
  '</table>';

/**
 * Covers the markup of explanations that the questions above don't use: a heading, a quotation, a
 * rule and struck-out text, besides a link within a sentence.
 */
export const solution =
  '<h3>Explanation</h3><p><strong>Option (b) is correct.</strong> The Money Bill can be introduced only in the Lok Sabha. ' +
  'See <a href="https://kovani.example/notes">the notes on Article 110</a>.</p>' +
  '<blockquote>A Money Bill shall not be introduced in the Council of States.</blockquote><hr>' +
  '<p>Hence, the answer is <s>14</s> 41 days.</p>';
