import { spawn } from 'node:child_process';
import { ensurePackages, run } from './setup.mjs';

// Starts the application with the stand-in service; with --dev it follows every change of the sources.
const isDevelopment = process.argv.includes('--dev');

ensurePackages();
if (!isDevelopment && !run('npx', ['vite', 'build', '--logLevel', 'warn'])) process.exit(1);

const service = spawn('npx', ['tsx', 'service/main.ts'], {
  stdio: 'inherit',
  shell: process.platform === 'win32',
});
service.on('exit', (code) => process.exit(code ?? 0));
if (isDevelopment) spawn('npx', ['vite'], { stdio: 'inherit', shell: process.platform === 'win32' });
