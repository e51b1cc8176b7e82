import type { FaqArticle } from '@kovani/app/models/support';
import { BASE_URL } from '@kovani/app/navigation/operations/urls';
import { settings } from '@kovani/platform/settings';

/**
 * The document has the site's origin, whose cookies hold the learner's token, so nothing in it may run.
 * Embedded videos run in frames of their own origin.
 */
const POLICY = "script-src 'none'; object-src 'none'; base-uri 'none'; form-action 'none'; frame-src https:";

const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

export const ARTICLE_BASE_URL = `${BASE_URL}/`;

export const articleDocument = ({
  title,
  description,
}: Pick<FaqArticle, 'title' | 'description'>) => `<!doctype html>
<head>
<meta charset="utf-8">
<base href="${ARTICLE_BASE_URL}">
<meta http-equiv="Content-Security-Policy" content="${POLICY}">
<meta name="viewport" content="width=device-width, initial-scale=1.0">
<style>
img { display: block; max-width: 100%; height: auto; }
iframe { max-width: 100%; }
@font-face { font-family: averta; src: url("${settings.textFont}") format("woff"); }
* { font-family: averta, sans-serif !important; }
body { margin: 0 16px 16px; color: rgb(60, 72, 82); line-height: 1.5; overflow-wrap: break-word; }
</style>
</head>
<p dir="auto" style="margin: 24pt 0 8pt; font-size: 16pt; font-weight: bold; line-height: 24pt">${escapeHtml(title)}</p>
${description}`;
