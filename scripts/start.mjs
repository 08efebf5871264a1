import { spawn } from 'node:child_process';
import { ensurePackages, run } from './setup.mjs';

// Starts the application with the stand-in service; with --dev it follows every change of the sources.
const isDevelopment = process.argv.includes('--dev');

ensurePackages();
if (!isDevelopment && !run('npx', ['vite', 'build', '--logLevel', 'warn'])) process.exit(1);

const watching = isDevelopment ? ['--watch', '--watch-preserve-output'] : [];
const service = spawn(process.execPath, [...watching, '--import', 'tsx', 'service/main.ts'], {
  stdio: 'inherit',
  env: { ...process.env, CLIENT: isDevelopment ? await startClient() : '' },
});
service.on('exit', (code) => process.exit(code ?? 0));
// Whoever ends this process means the service, too.
process.on('SIGTERM', () => service.kill());

/** Serves the sources as they are, and answers the address. */
async function startClient() {
  const { createServer } = await import('vite');
  const client = await createServer({ logLevel: 'warn' });
  await client.listen();
  return client.resolvedUrls?.local[0];
}
