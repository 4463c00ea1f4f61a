// `npm run bench`: how fast the product is beside plain ways to the same results. `npm run bench -- download`
// measures only the paths with that word.
import { fork } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build as buildApplication } from "./build.mjs";
import { environment, fail, installPackages, provideBrowser, root, run, StepFailed } from "./tools.mjs";

const wanted = process.argv.slice(2).join(" ");
const options = { configFile: join(root, "bench", "vite.config.ts"), logLevel: "error" };

/**
 * Two decimals below ten and none from there: 3.14159 becomes 3.14, and 42.7 becomes 43.
 */
const format = (value, unit) => `${value.toFixed(value < 10 ? 2 : 0)}${unit}`;

function print({ place, path, failure, goal, unit: amount, result, product, baseline }) {
  if (failure) {
    console.log(`✗ ${place.padEnd(9)}${path}   ${failure}`);
    process.exitCode = 1;
    return;
  }
  // With a baseline, result and goal are ratios such as 0.50x, and the measurements of both sides
  // follow. Without one they are amounts in the benchmark's own unit.
  const unit = baseline === undefined ? ` ${amount}` : "x";
  const times = baseline === undefined ? "" : `${format(product, "")} / ${format(baseline, ` ${amount}`)}`;
  const columns = [
    place.padEnd(9),
    path.padEnd(52),
    format(result, unit).padStart(8),
    format(goal, unit).padStart(8),
  ];
  console.log(`${result <= goal ? " " : "✗"} ${columns.join("")}   ${times}`);
}

async function inNode() {
  // `fork` opens the channel on which the child's messages reach `print`.
  const child = fork(join(root, "dist/bench/node/start.node.js"), [wanted], {
    execPath: "node",
    execArgv: ["--expose-gc"],
    env: { ...environment, CHROMIUM_PATH: await provideBrowser() },
  });
  child.on("message", print);
  const [code] = await once(child, "exit");
  // A child that a signal has ended has the code null, which counts as failed, too.
  if (code !== 0) throw new StepFailed("The benchmarks in Node failed");
}

async function inChromium() {
  const [{ preview }, { chromium }] = await Promise.all([import("vite"), import("playwright-core")]);
  // Port 0 takes any free one, so the address is read from the server afterwards.
  const server = await preview({ ...options, preview: { port: 0 } });
  // Without a profile of its own, the browser stores the database's files elsewhere, where they are ten times as slow.
  const profile = mkdtempSync(join(tmpdir(), "kevra-bench-"));
  const browser = await chromium.launchPersistentContext(profile, {
    executablePath: await provideBrowser(),
    args: ["--js-flags=--expose-gc"],
  });
  try {
    const page = await browser.newPage();
    page.on("pageerror", (error) => console.error(error));
    // The page calls `report`, and `print` runs here, so results from both places share one table.
    await page.exposeFunction("report", print);
    await page.goto(`${server.resolvedUrls?.local[0]}?wanted=${encodeURIComponent(wanted)}`);
    await page.evaluate("benchmarks()");
  } finally {
    await browser.close();
    await server.close();
    rmSync(profile, { recursive: true, force: true });
  }
}

try {
  installPackages();
  installPackages(join(root, "bench", "peer"));
  await run("node", ["scripts/generate.mjs"], { quiet: true });
  await buildApplication();
  const { build } = await import("vite");
  await Promise.all([build(options), build({ ...options, build: { ssr: "start.node.ts" } })]);
  // The 61 columns are the 9 and 52 that `print` pads; the two spaces stand where it puts its
  // mark.
  console.log(`  ${"".padEnd(61)}${"result".padStart(8)}${"goal".padStart(8)}   product / baseline`);
  // One after the other, since benchmarks at the same time would slow each other down.
  await inNode();
  await inChromium();
} catch (error) {
  fail(error);
}
