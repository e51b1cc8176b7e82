import { drawEmblem } from './emblems';

const drawing = (content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="200" height="200">${content}</svg>`;

const disc = (color: string, emblem: string) =>
  drawing(
    `<circle cx="50" cy="50" r="48" fill="${color}"/>${drawEmblem(emblem, { x: 24, y: 24, size: 52 })}`,
  );

const PERCENT =
  '<g fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round"><path d="M63 35L37 65"/>' +
  '<circle cx="38" cy="38" r="5"/><circle cx="62" cy="62" r="5"/></g>';

const seal = (color: string) =>
  drawing(
    [0, 30, 60]
      .map(
        (turn) =>
          `<rect x="13" y="13" width="74" height="74" rx="10" fill="${color}" transform="rotate(${turn} 50 50)"/>`,
      )
      .join('') + PERCENT,
  );

export const checkoutPictures: Readonly<Partial<Record<string, string>>> = {
  'referral_icon.png': seal('#f5a031'),
  'zelra-discount.png': seal('#0bbf82'),
  'credit_big.png': drawing(
    '<circle cx="50" cy="50" r="48" fill="#f5a031"/><circle cx="50" cy="50" r="37" fill="#ffc869"/>' +
      '<path d="M63 38a18 18 0 1 0 0 24" fill="none" stroke="#b86e0b" stroke-width="9" stroke-linecap="round"/>',
  ),
  'editions/price_hike.png': drawing(
    '<path d="M6 78L38 44l18 18 34-38M66 22h26v26" fill="none" stroke="#eb5757" stroke-width="11" stroke-linejoin="round"/>',
  ),
  'editions/sorvex.png': disc('#f5a031', 'medal'),
  'editions/tests.png': disc('#4b64a8', 'gear'),
  'editions/classes.png': disc('#0a9a6a', 'book'),
  'editions/mentor.png': disc('#b0578d', 'shield'),
};
