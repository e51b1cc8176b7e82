import { expect, it } from 'vitest';
import { articleDocument } from './articleDocument';
import { linkKind, SUPPORT_PAGE } from './linkFilter';

it.each([
  [SUPPORT_PAGE, SUPPORT_PAGE, 'load'],
  [SUPPORT_PAGE, undefined, 'link'],
  ['https://files.example/Refunds.PDF?v=2', undefined, 'document'],
  ['https://files.example/get?file=a.pdf&Signature=b', undefined, 'document'],
  ['https://my.pdf.example/a.html#b.pdf', undefined, 'link'],
  ['mailto:help@kovani.example', undefined, 'link'],
  ['tel:+911234567890', SUPPORT_PAGE, 'link'],
  ['https://files.example/payments/fetch/object?id=1', SUPPORT_PAGE, 'document'],
  ['https://files.example/payments/fetch/object?id=1', undefined, 'link'],
  ['javascript:alert(1)//https://a.example/a.pdf', undefined, 'refuse'],
  ['file:///data/secret.pdf', SUPPORT_PAGE, 'refuse'],
  ['intent://scan/#Intent;end', undefined, 'refuse'],
])('classifies the link %s on the page %s: %s', (url, page, kind) => {
  expect(linkKind(url, page)).toBe(kind);
});

it("escapes an article's title", () => {
  const html = articleDocument({ title: '<b>5 < 7</b>', description: '<p>Yes</p>' });
  const page = new DOMParser().parseFromString(html, 'text/html');
  expect([...page.querySelectorAll('p')].map(({ textContent }) => textContent)).toEqual([
    '<b>5 < 7</b>',
    'Yes',
  ]);
});
