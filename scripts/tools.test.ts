import { spawn, spawnSync } from "node:child_process";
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

/** Installs a folder with a stand-in for npm, and gives what people read. */
const install = (version: string, npm: string): string => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-install-"));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  writeFileSync(join(folder, "package-lock.json"), "{}");
  writeFileSync(join(folder, "npm"), `#!/bin/sh\n${npm}`, { mode: 0o755 });
  const tools = JSON.stringify(new URL("tools.mjs", import.meta.url));
  const script = `
    Object.defineProperty(process, "versions", { value: { node: "${version}" } });
    const { fail, installPackages } = await import(${tools});
    try { installPackages(${JSON.stringify(folder)}); } catch (error) { fail(error); }`;
  const { status, stdout, stderr } = spawnSync(process.execPath, ["--input-type=module", "--eval", script], {
    env: { ...process.env, PATH: `${folder}:${process.env.PATH}` },
    encoding: "utf8",
  });
  expect(status).toBe(1);
  return stdout + stderr;
};

test("an installation that can't work says why", () => {
  for (const version of ["18.20.8", "20.18.3", "21.7.3", "22.11.0"])
    expect(install(version, "echo npm ran")).toBe(
      `Kevra needs Node 20.19, 22.12 or newer. This is Node ${version}.\n`,
    );
  const refused = `[ $1 = ping ] && echo '{ "error": { "code": "ECONNREFUSED" } }'; exit 1`;
  expect(install("20.19.0", refused)).toMatch(/could not be installed\. Is the npm registry reachable\?\n$/);
  const full = `[ $1 = ping ] || exit 1`;
  expect(install("22.12.0", full)).toMatch(/could not be installed\.\n$/);
  const brokenOff = "exit 0";
  expect(install("26.10.0", brokenOff)).toMatch(/could not be installed\.\n$/);
});
