/*
 * Tests the script helpers from outside, in processes of their own, because they end processes and
 * react to the Node that runs them. One test starts a real npm script and checks that its child
 * ends along with npm. The others copy `tools.mjs` into a throwaway project whose `npm` is a small
 * shell script, pretend a Node version, and compare everything printed with the expected text.
 * Each folder is removed when its test finishes.
 */
import { spawn, spawnSync } from "node:child_process";
import { once } from "node:events";
import { copyFileSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test } from "vitest";

/**
 * Signal 0 is never delivered: the call only checks that the process can be signalled, and throws
 * if there is none.
 */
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
  // A URL turns into a quoted string here, ready to stand after `from` in the generated script.
  const tools = JSON.stringify(new URL("tools.mjs", import.meta.url));
  writeFileSync(
    join(folder, "long.mjs"),
    `import { run } from ${tools};
     await run("node", ["-e", "console.log('pid ' + process.pid); setInterval(() => {}, 1000)"]);`,
  );
  const npm = spawn("npm", ["run", "long"], {
    cwd: folder,
    // Otherwise npm looks for a newer version of itself.
    env: { ...process.env, npm_config_update_notifier: "false" },
    stdio: ["ignore", "pipe", "inherit"],
  });
  onTestFinished(() => void npm.kill());
  let printed = "";
  // Output may arrive in pieces, so the line break has to be there too: "pid 12" could be the
  // start of "pid 1234".
  for await (const chunk of npm.stdout) {
    printed += String(chunk);
    if (/pid \d+\n/.test(printed)) break;
  }
  const pid = Number(/pid (\d+)/.exec(printed)?.[1]);
  onTestFinished(() => {
    if (isRunning(pid)) process.kill(pid);
  });
  // Listens before the signal is sent, so that the exit can't be missed.
  const ended = once(npm, "exit");
  npm.kill("SIGTERM");
  await ended;
  // The child may outlive npm briefly: the script looks only every 500 ms whether its parent has
  // changed, and ends the child as it exits.
  await expect.poll(() => isRunning(pid)).toBe(false);
});

/** Installs a project with a stand-in for npm, and gives what people read. */
const install = (version: string, npm: string) => {
  // People have such folders, too.
  const folder = mkdtempSync(join(tmpdir(), "kevra $9 "));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  // Not marked as optional, so an installation without `builder` counts as incomplete.
  const binary = { os: [process.platform], cpu: [process.arch] };
  writeFileSync(join(folder, "package-lock.json"), JSON.stringify({ packages: { "": {}, builder: binary } }));
  writeFileSync(join(folder, "npm"), `#!/bin/sh\n${npm}`, { mode: 0o755 });
  // What somebody has installed without the tools of the build doesn't count.
  mkdirSync(join(folder, "node_modules"));
  writeFileSync(join(folder, "node_modules", ".package-lock.json"), JSON.stringify({ packages: {} }));
  mkdirSync(join(folder, "scripts"));
  copyFileSync(new URL("tools.mjs", import.meta.url), join(folder, "scripts", "tools.mjs"));
  // `tools.mjs` reads the version while it loads, so it is replaced first and the import has to be
  // a dynamic one.
  const script = `
    Object.defineProperty(process, "versions", { value: { node: "${version}" } });
    const { fail, installPackages } = await import("./scripts/tools.mjs");
    try { installPackages(); } catch (error) { fail(error); }`;
  const { stdout, stderr } = spawnSync(process.execPath, ["--input-type=module", "--eval", script], {
    cwd: folder,
    env: { ...process.env, PATH: `${folder}:${process.env.PATH}` },
    encoding: "utf8",
  });
  return stdout.replace(/^Installing.*\n/, "") + stderr;
};

/** Installs these packages. */
const installing = (packages: object) => `
  mkdir -p node_modules/.bin
  echo '${JSON.stringify({ packages })}' > node_modules/.package-lock.json`;

/** Installs everything, and a Node that starts with this line. */
const installingNode = (start: string) => `${installing({ builder: {} })}
  mkdir -p node_modules/node/bin
  echo '${start}' > node_modules/node/bin/node
  chmod +x node_modules/node/bin/node
  ln -s ../node/bin/node node_modules/.bin/node`;

const TOO_OLD = "Kevra needs Node 20.19, 22.12 or newer. This is Node";
const FAILED = "The packages could not be installed.";

// "npm ran" would show up in the output, so the first four rows also prove that npm isn't called.
// With `#!/missing` the installed Node can't start and its link is removed, after which the
// pretended version decides: 24.7.0 passes, 24.6.0 is refused.
test.each([
  ["18.20.8", "echo npm ran", `${TOO_OLD} 18.20.8.\n`],
  ["20.18.3", "echo npm ran", `${TOO_OLD} 20.18.3.\n`],
  ["21.7.3", "echo npm ran", `${TOO_OLD} 21.7.3.\n`],
  ["22.11.0", "echo npm ran", `${TOO_OLD} 22.11.0.\n`],
  [
    "20.19.0",
    `[ $1 = ping ] && echo '{ "error": { "code": "ECONNREFUSED" } }'; exit 1`,
    `${FAILED} Is the npm registry reachable?\n`,
  ],
  ["22.12.0", "[ $1 = ping ]", `${FAILED}\n`],
  // One package has not come.
  ["22.12.0", installing({}), `${FAILED}\n`],
  ["22.12.0", installingNode("#!/bin/sh"), ""],
  ["24.7.0", installingNode("#!/missing"), ""],
  [
    "24.6.0",
    installingNode("#!/missing"),
    "On this kind of machine Kevra needs Node 24.7 or newer. This is Node 24.6.0.\n",
  ],
  // People have npm leave out all scripts, and so the one that fetches Node.
  ["24.7.0", installing({ builder: {} }), ""],
  [
    "24.6.0",
    installing({ builder: {} }),
    expect.stringContaining("npm rebuild node --ignore-scripts=false\n"),
  ],
])("an installation says what it lacks (%#, with Node %s)", (version, npm, said) => {
  expect(install(version, npm)).toEqual(said);
});
