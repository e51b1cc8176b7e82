import type { Picture } from './blockTypes';
import { type Tag, webAddress } from './markup';
import { pictureSize } from './pictures';

const words = (names: string) => new Set(names.split(' '));

/** What the page of a table knows. Text inside any other tag stands there without it. */
const KNOWN = words(
  'a b blockquote br caption code col colgroup del div em h1 h2 h3 h4 h5 h6 hr i ins li ol p pre s small span strike strong sub sup table tbody td tfoot th thead tr u ul',
);

const WITHOUT_END = words('br col hr');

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

/** A tag with nothing but what sets its text: no scripts, no colours, no widths made for a desk. */
export function openTableTag({ name, attributes, style }: Tag): string {
  if (!KNOWN.has(name)) return '';
  const styles = Object.entries(style).flatMap(([name, value]) =>
    STYLES.has(name) ? `${name}:${value}` : [],
  );
  const link = name === 'a' ? webAddress(attributes.href) : undefined;
  return [
    `<${name}`,
    ...Object.entries(attributes).map(([name, value]) => (ATTRIBUTES.has(name) ? write(name, value) : '')),
    write('style', styles.join(';')),
    write('data-link', link),
    '>',
  ].join('');
}

export const closeTableTag = (name: string) =>
  KNOWN.has(name) && !WITHOUT_END.has(name) ? `</${name}>` : '';

export function tablePicture(picture: Omit<Picture, 'key'>): string {
  const { width, height } = pictureSize(picture, Number.POSITIVE_INFINITY);
  return [
    '<img',
    write('src', picture.address),
    write('alt', picture.alt),
    write('width', width),
    write('height', height),
    picture.isFormula ? ' data-formula' : '',
    '>',
  ].join('');
}
