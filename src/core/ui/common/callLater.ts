import { Log } from '#core/debug/Log';
import { after } from '#platform/clock';

// biome-ignore lint/suspicious/noExplicitAny: each target is the object that its own job takes
type Job = (this: any) => void;

let waiting = new Map<Job, Set<object>>();

function run(): void {
  const jobs = waiting;
  waiting = new Map();
  for (const [job, targets] of jobs) {
    for (const target of targets) {
      try {
        job.call(target);
      } catch (error) {
        Log.error(error, 'callLater');
      }
    }
  }
}

/** Runs a job for a target a moment later, once however often it was asked for meanwhile. */
export function callLater(target: object, job: Job): void {
  if (!waiting.size) after(1, run);
  const targets = waiting.get(job);
  if (targets) targets.add(target);
  else waiting.set(job, new Set([target]));
}
