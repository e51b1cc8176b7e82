import type { Picture } from './blockTypes';
import { type Tag, toWebUrl } from './markup';
import { pictureSize } from './pictures';

const words = (names: string) => new Set(names.split(' '));

/** Tags allowed in a table. Other tags are stripped and their text is kept. */
const KNOWN = words(
  'a b blockquote br caption code col colgroup del div em h1 h2 h3 h4 h5 h6 hr i ins li ol p pre s small span strike strong sub sup table tbody td tfoot th thead tr u ul',
);

const VOID_TAGS = words('br col hr');

const ATTRIBUTES = words('align colspan rowspan start type valign');

const STYLES = words('font-style font-weight list-style-type text-align text-decoration vertical-align');

const ENTITIES = new Map([
  ['&', '&amp;'],
  ['<', '&lt;'],
  ['>', '&gt;'],
  ['"', '&quot;'],
]);

export const encodeText = (text: string) => text.replaceAll(/[&<>"]/g, (sign) => ENTITIES.get(sign) ?? sign);

const write = (name: string, value: string | number | undefined) =>
  value ? ` ${name}="${encodeText(String(value))}"` : '';

/** An opening tag with only text formatting: no scripts, colours or desktop widths. */
export function openTableTag({ name, attributes, style }: Tag): string {
  if (!KNOWN.has(name)) return '';
  const styles = Object.entries(style).flatMap(([name, value]) =>
    STYLES.has(name) ? `${name}:${value}` : [],
  );
  const link = name === 'a' ? toWebUrl(attributes.href) : undefined;
  return [
    `<${name}`,
    ...Object.entries(attributes).map(([name, value]) => (ATTRIBUTES.has(name) ? write(name, value) : '')),
    write('style', styles.join(';')),
    write('data-link', link),
    '>',
  ].join('');
}

export const closeTableTag = (name: string) => (KNOWN.has(name) && !VOID_TAGS.has(name) ? `</${name}>` : '');

export function tablePicture(picture: Omit<Picture, 'key'>): string {
  const { width, height } = pictureSize(picture, Number.POSITIVE_INFINITY);
  return [
    '<img',
    write('src', picture.url),
    write('alt', picture.alt),
    write('width', width),
    write('height', height),
    picture.latex !== undefined ? ' data-formula' : '',
    '>',
  ].join('');
}
