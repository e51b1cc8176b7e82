import type { Page } from 'playwright-core';
import type { SampleService } from '../../sample/service';

/**
 * Replaces the sample's SVG images, which a browser lays out on the main thread, with a photo of the page. Real
 * servers send bitmaps, which are decoded off that thread, as on a phone.
 */
export async function servePhotos(service: SampleService, page: Page) {
  const photo = await page.screenshot({ type: 'jpeg', clip: { x: 0, y: 0, width: 320, height: 180 } });
  const { handle } = service;
  service.handle = async (request) => {
    const response = await handle(request);
    if (response.headers.get('Content-Type') !== 'image/svg+xml') return response;
    response.headers.set('Content-Type', 'image/jpeg');
    return new Response(new Uint8Array(photo), response);
  };
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Network.clearBrowserCache');
}
