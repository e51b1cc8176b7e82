import { servePage } from '../sample/page/servePage';

const demanded = process.env.PORT;
try {
  const { address } = await servePage({ port: Number(demanded ?? 5173), strictPort: demanded !== undefined });
  process.stdout.write(
    `\nKovani runs at ${address}\nIts components are shown at ${address}kit.html\nCtrl+C stops it.\n`,
  );
} catch (problem) {
  if (!(problem instanceof Error) || !/port .* in use|no available port/i.test(problem.message))
    throw problem;
  process.stderr.write(`Port ${demanded} is taken, or is none. Set PORT to another one, or leave it out.\n`);
  process.exit(1);
}
await new Promise(() => {});
