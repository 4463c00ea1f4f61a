/*
 * Plays seeded stories in worker threads and reports those that fail. The same module runs on both
 * sides: the main thread prepares a folder of data and hands out seeds, while each worker loads
 * the application and plays one story per message. A worker's reply is also its request for the
 * next seed. The exit code tells whether all stories passed.
 */
import fs, { readFileSync, rmSync } from "node:fs";
import { createRequire } from "node:module";
import { availableParallelism } from "node:os";
import { fileURLToPath } from "node:url";
import { parseArgs } from "node:util";
import { Script } from "node:vm";
import { isMainThread, parentPort, Worker, workerData } from "node:worker_threads";
import type { LoadApplication } from "./device";
import { prepareLocation } from "./location";
import { run } from "./run";

/**
 * What a worker sends back for one seed. A story without faults has passed.
 */
interface Story {
  readonly seed: number;
  readonly log: readonly string[];
  readonly faults: readonly string[];
}

/**
 * The parameters of the function around the application, in the order in which they are passed
 * when it starts.
 */
const NAMES = ["exports", "require", "fetch"];

/**
 * `node:fs/promises` without any waiting. Otherwise the speed of the disk would let the same seed play differently each
 * time.
 */
const promptFiles = Object.fromEntries(
  Object.keys(fs.promises).map((name) => {
    // For example, readFile becomes readFileSync. The async wrapper turns what that throws into a
    // rejection, as callers of promises expect. A name without a synchronous counterpart fails
    // only when it is called.
    const work: unknown = Reflect.get(fs, `${name}Sync`);
    return [name, async (...values: unknown[]) => (work as (...given: unknown[]) => unknown)(...values)];
  }),
);

/**
 * Compiles the application once. Each call of the result runs it anew, with modules that share nothing with other runs.
 */
const prepareApplication = (): LoadApplication => {
  const path = fileURLToPath(new URL("device.cjs", import.meta.url));
  // The line break before the closing brace keeps a line comment at the end of the source from
  // swallowing it.
  const source = `(function (${NAMES.join(", ")}) { ${readFileSync(path, "utf8")}\n})`;
  const start = new Script(source, { filename: path }).runInThisContext() as (...values: unknown[]) => void;
  // Resolves names from the place of the compiled application, not from this module.
  const find = createRequire(path);
  const require = (name: string): unknown => (name === "node:fs/promises" ? promptFiles : find(name));
  return ({ fetch }) => {
    // A fresh object for each run, which the application fills while it starts.
    const exports = {};
    start(exports, require, fetch);
    return exports as ReturnType<LoadApplication>;
  };
};

/**
 * Here react-redux keeps a reference to each copy of the application. It is removed after each story to free their
 * memory.
 */
const COPIES = Symbol.for("react-redux-context");

/**
 * Handles one seed at a time, because the main thread sends the next only after the reply.
 */
const playOnDemand = (steps: number, prepared: string): void => {
  const load = prepareApplication();
  parentPort?.on("message", (seed: number) => {
    void run(seed, steps, load, prepared).then((story) => {
      Reflect.deleteProperty(globalThis, COPIES);
      parentPort?.postMessage({ seed, ...story } satisfies Story);
    });
  });
};

const showFault = ({ seed, log, faults }: Story): void => {
  console.log(`\nSeed ${seed}:\n  ${log.join("\n  ")}\n\n${faults.join("\n")}`);
  console.log(`\nPlay it again with: npm run simulate -- --seed ${seed}`);
};

/**
 * Plays stories side by side until all seeds or the time are used up. Gives how many were played and how many failed.
 */
const playAll = async ({
  first,
  seeds,
  seconds,
}: Readonly<Record<"first" | "seeds" | "seconds", number>>) => {
  // Done before the time starts to count, so the limit covers only the playing.
  const prepared = await prepareLocation(prepareApplication());
  const end = performance.now() + seconds * 1000;
  let next = first;
  let played = 0;
  let failed = 0;
  // Three seeds on eight cores need just three workers.
  const workers = Math.min(seeds, availableParallelism());
  const play = () =>
    new Promise<void>((resolve, reject) => {
      // The worker parses the same arguments again, which is how it learns the number of steps.
      const worker = new Worker(new URL(import.meta.url), {
        argv: process.argv.slice(2),
        workerData: prepared,
      });
      // All workers draw from the same counter, which needs no lock because these callbacks run on
      // the main thread. When the time is up, stories that have begun still finish.
      const ask = () => {
        if (next < first + seeds && performance.now() < end) worker.postMessage(next++);
        else void worker.terminate().then(() => resolve());
      };
      worker.on("message", (story: Story) => {
        played += 1;
        if (story.faults.length > 0) {
          failed += 1;
          // Only the first failure is shown in full; later ones get the first line of their first
          // fault.
          if (failed === 1) showFault(story);
          else console.log(`Seed ${story.seed} fails too: ${story.faults[0]?.split("\n")[0]}`);
        }
        ask();
      });
      worker.on("error", reject);
      ask();
    });
  await Promise.all(Array.from({ length: workers }, play));
  // The workers copy from this folder, so it has to stay until the last one has ended.
  rmSync(prepared, { recursive: true });
  return { played, failed };
};

const { values } = parseArgs({
  options: {
    seed: { type: "string" },
    seeds: { type: "string" },
    seconds: { type: "string", default: "Infinity" },
    steps: { type: "string", default: "200" },
  },
});

if (isMainThread) {
  // Without options, seeds 1 to 100 are played. With seed 7 alone, just that one is; with seed 7
  // and seeds 3, it is 7, 8 and 9.
  const { seed, seeds, seconds } = values;
  const start = performance.now();
  const { played, failed } = await playAll({
    first: Number(seed ?? 1),
    seeds: Number(seeds ?? (seed === undefined ? 100 : 1)),
    seconds: Number(seconds),
  });
  const took = ((performance.now() - start) / 1000).toFixed(1);
  console.log(`${played} stories of three devices and their server played in ${took} s, ${failed} failed`);
  process.exitCode = failed === 0 ? 0 : 1;
} else playOnDemand(Number(values.steps), workerData as string);
