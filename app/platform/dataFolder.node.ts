import { mkdirSync, mkdtempSync, readdirSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

const NAME = /^kevra-data-(\d+)-/;
let root: string | undefined;

/** Keeps everything below this folder from now on. Call it before a facility touches its files. */
export function setDataFolder(path: string): void {
  root = path;
}

function isRunning(processId: number): boolean {
  try {
    // Signal 0 only asks whether the process could be reached.
    return process.kill(processId, 0);
  } catch {
    return false;
  }
}

/** Test processes are ended from outside and cannot clean up after themselves, so the next one does. */
function makeTemporaryFolder(): string {
  for (const name of readdirSync(tmpdir())) {
    const owner = NAME.exec(name)?.[1];
    if (owner && !isRunning(Number(owner))) rmSync(join(tmpdir(), name), { recursive: true, force: true });
  }
  return mkdtempSync(join(tmpdir(), `kevra-data-${process.pid}-`));
}

/** The folder in which a facility keeps its files. Without a call of `setDataFolder` it is a temporary one. */
export function dataFolder(facility: string): string {
  root ??= makeTemporaryFolder();
  const folder = join(root, facility);
  mkdirSync(folder, { recursive: true });
  return folder;
}
