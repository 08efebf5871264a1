import { startService } from './Service';
import { DEMO_PASSWORD } from './world/accounts';

const port = Number(process.env.PORT || 8080);

try {
  // Nobody gets e-mails and text messages from this service, so whoever tries it reads them here.
  const { url, world } = await startService({
    port,
    deliver: (to, text) => console.log(`Message to ${to}: ${text}`),
  });
  world.writesMessages = true;
  // In development the client is served elsewhere.
  console.log(`${process.env.CLIENT || url}  (sign in as anna.berg with the password ${DEMO_PASSWORD})`);
} catch (error) {
  const isTaken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
  console.error(isTaken ? `Port ${port} is taken: set PORT to another one.` : (error as Error).message);
  process.exitCode = 1;
}
