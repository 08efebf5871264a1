/** Runs a job when the present frame is drawn. */
export function afterFrame(job: () => void): void {
  const { port1, port2 } = new MessageChannel();
  port1.onmessage = job;
  port2.postMessage(undefined);
}
