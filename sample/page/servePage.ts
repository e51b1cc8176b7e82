import { join } from 'node:path';
import { createServer } from 'vite';
import { type Service, serveService } from './serveService';

const root = join(import.meta.dirname, '../..');
const pages = ['index', 'phone', 'kit'].map((page) => join(import.meta.dirname, `${page}.html`));

/** Starts the sample service and the page that shows the app on it. Edits of either show at once. */
export async function servePage(options: { port: number; strictPort?: boolean; cacheDir?: string }) {
  const vite = await createServer({
    configFile: join(root, 'vite.config.ts'),
    root: import.meta.dirname,
    cacheDir: options.cacheDir ?? join(root, 'node_modules/.vite'),
    logLevel: 'warn',
    clearScreen: false,
    // Unbundled, a page load takes 600 module requests.
    experimental: { bundledDev: true },
    build: { rolldownOptions: { input: pages } },
    server: { host: 'localhost', port: options.port, strictPort: options.strictPort },
    plugins: [
      {
        name: 'service-address',
        transformIndexHtml: () => [
          {
            tag: 'script',
            children: `window.sampleService = '${service.url}'`,
            injectTo: 'head-prepend',
          },
        ],
      },
    ],
  });
  // The page watches its own folder; a new section of the kit has to show too.
  vite.watcher.add(join(root, 'sample/kit/sections'));
  const loadService = async () => {
    const { service } = await vite.ssrLoadModule('/runningService.ts');
    return service as Service;
  };
  const service = await serveService(loadService);
  await vite.listen();
  // Loads while the browser opens; an error shows again with the first request.
  const loading = loadService().catch(() => {});
  return {
    url: vite.resolvedUrls?.local[0] ?? '',
    serviceUrl: service.url,
    async close() {
      await loading;
      service.close();
      await vite.close();
      // The gateway's WebRTC threads keep Node running. Ending them is only safe when nothing follows.
      await import('node-datachannel').then(
        ({ cleanup }) => cleanup(),
        () => {},
      );
    },
  };
}
