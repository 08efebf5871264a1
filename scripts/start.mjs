import { spawn } from 'node:child_process';
import { ensurePackages, run } from './setup.mjs';

// Starts the application with the stand-in service; with --dev it follows every change of the sources.
const isDevelopment = process.argv.includes('--dev');

ensurePackages();
if (!isDevelopment && !run('npx', ['vite', 'build', '--logLevel', 'warn'])) process.exit(1);

const watching = isDevelopment ? ['watch', '--clear-screen=false'] : [];
const service = spawn('npx', ['tsx', ...watching, 'service/main.ts'], {
  stdio: 'inherit',
  shell: process.platform === 'win32',
  env: { ...process.env, CLIENT: isDevelopment ? await startClient() : '' },
});
service.on('exit', (code) => process.exit(code ?? 0));

/** Serves the sources as they are, and answers the address. */
async function startClient() {
  const { createServer } = await import('vite');
  const client = await createServer({ logLevel: 'warn' });
  await client.listen();
  return client.resolvedUrls?.local[0];
}
