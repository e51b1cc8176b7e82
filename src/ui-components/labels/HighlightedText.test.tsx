import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { HighlightedText } from './HighlightedText';

test.each([
  { text: 'Indian polity', words: ['POL'], shown: 'Indian [pol]ity' },
  { text: 'C++ and C', words: ['c++'], shown: '[C++] and C' },
  { text: 'Physics, physical', words: ['phys', 'physics'], shown: '[Physics], [phys]ical' },
  { text: 'Indian polity', words: ['', ' ', '('], shown: 'Indian polity' },
])('$words in "$text"', ({ text, words, shown }) => {
  const { container } = render(
    <HighlightedText textToHighlight={text} searchWords={words} highlightStyle={{ color: 'red' }} />,
  );
  const chunks = [...(container.firstElementChild?.childNodes ?? [])];
  const marked = chunks.map(({ nodeType, textContent }) =>
    nodeType === Node.ELEMENT_NODE ? `[${textContent}]` : textContent,
  );
  expect(marked.join('')).toBe(shown);
});
