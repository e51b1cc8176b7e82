/*
 * Starts the page and the sample service, then prints their addresses.
 */
import { servePage } from '../sample/page/servePage';

const requestedPort = process.env.PORT;
try {
  // Only a PORT that was set is strict; the default 5173 isn't.
  const { url, serviceUrl } = await servePage({
    port: Number(requestedPort ?? 5173),
    strictPort: requestedPort !== undefined,
  });
  process.stdout.write(
    `\nKovani runs at ${url}\nIts components are shown at ${url}kit.html\nThe sample service runs at ${serviceUrl}\nCtrl+C stops them.\n`,
  );
} catch (problem) {
  if (!(problem instanceof Error) || !/port .* in use|no available port/i.test(problem.message))
    throw problem;
  process.stderr.write(`Port ${requestedPort} is in use or invalid. Change or unset PORT.\n`);
  process.exit(1);
}
// This never settles, so an import of this module doesn't complete.
await new Promise(() => {});
