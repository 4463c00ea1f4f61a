import { type ChildProcess, fork } from "node:child_process";
import { mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { extensionsFor } from "../../vite/resolving";

const options = { configFile: false, logLevel: "silent", resolve: { extensions: extensionsFor("node") } };
let starter: string | undefined;

/** Writes a start script that finds the files for this platform, as Node alone doesn't. */
function makeStarter(): string {
  const path = join(mkdtempSync(join(tmpdir(), "kevra-fork-")), "start.mjs");
  writeFileSync(
    path,
    `import { runnerImport } from ${JSON.stringify(import.meta.resolve("vite"))};
await runnerImport(process.argv[2], ${JSON.stringify(options)});`,
  );
  return path;
}

/** Runs a module of the application as a process of its own, which a test can kill. */
export const forkModule = (module: URL, ...args: readonly string[]): ChildProcess =>
  fork((starter ??= makeStarter()), [fileURLToPath(module), ...args]);
