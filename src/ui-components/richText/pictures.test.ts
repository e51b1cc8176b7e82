import { expect, it } from 'vitest';
import { readTag } from './markup';
import { pictureSize, readPicture } from './pictures';

it.each([
  ['a formula at half its size', { 'data-latex': 'x', width: '200', height: '50' }, [100, 25]],
  ['the size of its attributes', { width: '300', height: '120px' }, [300, 120]],
  ['the height from its own proportions', { width: '300' }, [300, 150]],
  ['its own size', {}, [360, 180]],
  ['the size of its style', { style: 'width: 90px', width: '700', height: '100' }, [90, 45]],
  ['not the style of one that is far too wide', { style: 'width: 90px', width: '1000' }, [360, 180]],
  ['the other style first', { 'data-style': 'width: 9em', style: 'width: 90px', width: '1000' }, [108, 54]],
  ['never more than the limit', { width: '720', height: '100' }, [360, 50]],
])('sizes an image in %s', (_, attributes, [width, height]) => {
  const picture = readPicture(readTag('img', { src: 'https://a.b/c.png', ...attributes }));
  const size = picture && pictureSize(picture, 360, { width: 600, height: 300 });
  expect(size).toEqual({ width, height });
});
