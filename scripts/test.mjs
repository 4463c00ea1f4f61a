// `npm test`: every check and test, ending by itself. `--devices` adds the bundles for Android and iOS.
import { existsSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { availableParallelism, tmpdir } from "node:os";
import { join } from "node:path";
import { build } from "./build.mjs";
import { ENDED, installPackages, provideBrowser, run, StepFailed } from "./tools.mjs";

/** For all that the tests write. It goes however they end. */
const folder = mkdtempSync(join(tmpdir(), "kevra-tests-"));
const removeFolder = () => rmSync(folder, { recursive: true, force: true, maxRetries: 10 });
process.on("exit", (code) => {
  removeFolder();
  // After Ctrl+C the browsers are still ending, and each writes its profile once more.
  for (let second = 0; code === ENDED && second < 4; second++) {
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 1000);
    removeFolder();
  }
});
const totals = { passed: 0, failed: 0 };

/** Prints how it ended and how long it took, and gives whether it went well: one run shows everything that fails. */
async function stage(name, work) {
  const start = performance.now();
  const took = () => `${((performance.now() - start) / 1000).toFixed(1)} s`;
  try {
    await work();
    console.log(`✓ ${name}  ${took()}`);
    return true;
  } catch (error) {
    console.log(`✗ ${name}  ${took()}`);
    console.error(error instanceof StepFailed ? error.message : error);
    process.exitCode = 1;
    return false;
  }
}

const cores = availableParallelism();

/** Takes the stages in order, two at a time where the machine has eight cores or more. */
async function inTurn(stages) {
  const waiting = [...stages];
  const work = async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) await next();
  };
  await Promise.all(Array.from({ length: cores < 8 ? 1 : 2 }, work));
}

/** Browsers have several processes, and yet wait for their next frame now and then. */
const filesAtOnce = (filesPerCore) => ["--maxWorkers", String(Math.ceil(cores * filesPerCore))];

/** Milliseconds after which a run has hung. On a busy machine it takes a quarter of this. */
const LONGEST_RUN = 3_600_000;

/** Adds the tests of a run to the totals, and gives the files that it didn't come to. */
function readReport(path) {
  // Whatever ended the run before it could write one, its failure tells.
  if (!existsSync(path)) return [];
  const { numPassedTests, numFailedTests, testResults } = JSON.parse(readFileSync(path, "utf8"));
  totals.passed += numPassedTests;
  totals.failed += numFailedTests;
  const untried = testResults.filter(({ message, assertionResults }) => !message && !assertionResults.length);
  // A run that came to none would do the same again.
  return untried.length < testResults.length ? untried.map(({ name }) => name) : [];
}

async function vitest(env, projects, ...options) {
  const report = join(folder, `${projects[0]}.json`);
  const reporters = ["--reporter=default", "--reporter=json", `--outputFile.json=${report}`];
  const chosen = projects.flatMap((project) => ["--project", project]);
  const failures = [];
  let files = [];
  // A page that hangs ends its run, so the files that were waiting then have one of their own.
  do {
    rmSync(report, { force: true });
    await run("vitest", ["run", ...chosen, ...reporters, ...options, ...files], {
      quiet: true,
      env,
      timeout: LONGEST_RUN,
    }).catch(({ message }) => failures.push(message));
    files = readReport(report);
  } while (files.length > 0);
  if (failures.length > 0) throw new StepFailed(failures.join("\n"));
}

async function checkTypes() {
  for (const project of ["tsconfig.json", "tsconfig.node.json", "tsconfig.native.json"])
    await run("tsc", ["-p", project], { quiet: true });
}

let browser = "";
const isReady =
  (await stage("packages", () => installPackages())) &&
  (await stage("browser", async () => (browser = await provideBrowser()))) &&
  (await stage("generated code", () => run("node", ["scripts/generate.mjs"], { quiet: true })));
if (isReady) {
  // Seconds until the tests no longer wait for something: on a busy machine it may take long.
  const env = { CHROMIUM_PATH: browser, TMPDIR: folder, PATIENCE: process.env.PATIENCE ?? "120" };
  // The tests start the servers that they ask.
  const isBuilt = stage("build", () => build({ EXPO_PUBLIC_SERVER_URL: "", EXPO_PUBLIC_WEB_URL: "" }));
  // The longest tests wait for the build, and the checks leave it the processor until then.
  const checks = isBuilt.then(() =>
    Promise.all([
      stage("format", () => run("oxfmt", ["--check", "."], { quiet: true })),
      stage("lint", () => run("oxlint", ["--type-aware", "--deny-warnings"], { quiet: true })),
      stage("texts", () => run("node", ["scripts/texts.mjs"], { quiet: true })),
      stage("types", checkTypes),
    ]),
  );
  await inTurn([
    // React as it ships, without its warnings for developers, needs a fifth less time.
    () =>
      stage("tests in Chromium", () =>
        vitest({ ...env, NODE_ENV: "production" }, ["web"], ...filesAtOnce(1)),
      ),
    async () => {
      // Without a build there is nothing to try.
      if (await isBuilt)
        await stage("the built application", () => vitest(env, ["e2e"], ...filesAtOnce(0.5)));
    },
    () => stage("tests in Node", () => vitest(env, ["node", "zones"])),
    () => stage("simulation", () => run("node", ["scripts/simulate.mjs", "--seeds", "100"], { env })),
    ...(process.argv.includes("--devices")
      ? [() => stage("device bundles", () => run("npm", ["run", "bundle:devices"], { quiet: true }))]
      : []),
  ]);
  await checks;
}
console.log(`${totals.passed} passed, ${totals.failed} failed`);
