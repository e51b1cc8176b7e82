const RUPEE_SYMBOL = '₹';
const BRAZIL_CURRENCY_SYMBOL = 'R$';

/** The design tokens used to format text and image URLs; the theme's tokens include them. */
export const FORMAT_TOKENS = {
  RUPEE_SYMBOL,
  BRAZIL_CURRENCY_SYMBOL,
  CURRENCY_TO_SYMBOL_MAP: { INR: RUPEE_SYMBOL, BRL: BRAZIL_CURRENCY_SYMBOL },
  COURSE_PLACEHOLDER_IMAGE: 'course/placeholder.png',
} as const;
