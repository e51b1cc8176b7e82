/**
 * Builds a self-contained calculator as one HTML string. The key strings are split at spaces into
 * buttons, and the page's script collects the pressed keys in a list, evaluates them together on
 * `=` and shows the result. A key must therefore be a piece of that expression, directly or
 * through `OPERATORS`, unless the click handler treats it specially.
 */
const KEYS = '( ) ⌫ C 7 8 9 ÷ 4 5 6 × 1 2 3 − 0 . = +';
/**
 * A function key carries its opening bracket, so one press of `sin(` enters both and `⌫` removes
 * both. The label drops that bracket, but a lone `(` keeps its own.
 */
const SCIENTIFIC_KEYS = 'sin( cos( tan( π log( ln( √( ^';

/** Stands in for the web site's calculator. Angles are in degrees. */
export const calculatorPage = (isScientific: boolean) => `<!doctype html>
<meta charset="utf-8">
<style>
  body { display: grid; grid-template-columns: repeat(4, 1fr); gap: 8px; height: calc(100vh - 32px); margin: 16px; }
  output { grid-column: 1 / -1; align-self: center; overflow: hidden; text-align: right; font: 32px sans-serif; }
  button { border: 1px solid #d7dfe6; border-radius: 8px; background: white; font: 18px sans-serif; }
</style>
<output>0</output>
${(isScientific ? `${SCIENTIFIC_KEYS} ${KEYS}` : KEYS)
  .split(' ')
  .map((key) => `<button value="${key}">${key.replace(/(.)\($/, '$1')}</button>`)
  .join('')}
<script>
  const [sin, cos, tan] = [Math.sin, Math.cos, Math.tan].map((of) => (angle) => of(angle * Math.PI / 180));
  const { log10: log, log: ln, sqrt, PI: π } = Math;
  const OPERATORS = { '÷': '/', '×': '*', '−': '-', '^': '**', '√(': 'sqrt(' };
  let keys = [];
  function result() {
    try {
      return String(Number(eval(keys.map((key) => OPERATORS[key] ?? key).join('')).toPrecision(10)));
    } catch {
      return 'NaN';
    }
  }
  onclick = ({ target: { tagName, value: key } }) => {
    if (tagName !== 'BUTTON') return;
    if (key === '=') keys = [result()];
    else if (key === 'C') keys = [];
    else if (key === '⌫') keys.pop();
    else keys.push(key);
    document.querySelector('output').value = keys.join('') || '0';
  };
</script>`;
