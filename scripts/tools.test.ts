import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test } from "vitest";

const isRunning = (pid: number): boolean => {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
};

test("what a script has started ends when npm is told to end", async () => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-script-"));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  writeFileSync(join(folder, "package.json"), JSON.stringify({ scripts: { long: "node long.mjs" } }));
  const tools = JSON.stringify(new URL("tools.mjs", import.meta.url));
  writeFileSync(
    join(folder, "long.mjs"),
    `import { run } from ${tools};
     await run("node", ["-e", "console.log('pid', process.pid); setInterval(() => {}, 1000)"]);`,
  );
  const npm = spawn("npm", ["run", "long"], {
    cwd: folder,
    // Otherwise npm looks for a newer version of itself.
    env: { ...process.env, npm_config_update_notifier: "false" },
    stdio: ["ignore", "pipe", "inherit"],
  });
  let printed = "";
  for await (const chunk of npm.stdout) {
    printed += String(chunk);
    if (/pid \d+\n/.test(printed)) break;
  }
  const pid = Number(/pid (\d+)/.exec(printed)?.[1]);
  onTestFinished(() => {
    if (isRunning(pid)) process.kill(pid);
  });
  const ended = once(npm, "exit");
  npm.kill("SIGTERM");
  await ended;
  await expect.poll(() => isRunning(pid)).toBe(false);
});
