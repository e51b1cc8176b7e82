// @vitest-environment node
import { execFileSync } from 'node:child_process';
import { it, vi } from 'vitest';
import { openPhone } from '../../journeys/phone/openPhone';
import type { BundleModule } from '../../journeys/phone/simulator/script';
import { fixtures } from '../../sample/service/fixtures';
import { printRatio } from '../compare';

// The stand-in host needs a DOM, while reading the bundle needs the Node environment.
await vi.hoisted(async () => {
  // Hoisted code runs before the static imports are evaluated, so a module that looks for window
  // or document while it loads finds them.
  const page = new (await import('happy-dom')).Window();
  vi.stubGlobal('window', page)
    .stubGlobal('document', page.document)
    .stubGlobal('ShadowRoot', page.ShadowRoot);
});

const MAX_LISTED = 6;

/** A library, one of the app's layers, or one of its own packages. */
const ownerOf = ({ file }: BundleModule) =>
  /^node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(file)?.[1] ?? /^(src\/)?[^/]+/.exec(file)?.[0] ?? file;

const kibibytes = (modules: readonly BundleModule[]) =>
  modules.reduce((sum, { bytes }) => sum + bytes, 0) / 1024;

it('measures the size of the Android bundle', async () => {
  // Blocks until the script ends and throws if it fails, so a failed run stops the test before
  // anything is measured.
  execFileSync(process.execPath, ['scripts/run.mjs', 'bundle']);
  const { screen, script } = openPhone();
  // The modules are read only once this name is on screen, which is what ties isEvaluated to the
  // first content.
  await screen.see(fixtures.liveClass.name);
  const modules = script.readModules();
  const printShare = (name: string, part: readonly BundleModule[]) =>
    printRatio(
      `${name}, against the Android bundle's whole script`,
      [{ run: kibibytes(part), baseline: kibibytes(modules) }],
      'KiB',
    );

  // A share is a single round, so its median is the round itself: 300 KiB out of 1,200 prints 0.25
  // ×.
  printShare(
    'what is evaluated until the first content',
    modules.filter(({ isEvaluated }) => isEvaluated),
  );
  const owners = [...new Set(modules.map(ownerOf))]
    .map((owner) => ({ owner, part: modules.filter((module) => ownerOf(module) === owner) }))
    .sort((one, other) => kibibytes(other.part) - kibibytes(one.part));
  for (const { owner, part } of owners.slice(0, MAX_LISTED)) printShare(owner, part);
}, 180_000);
