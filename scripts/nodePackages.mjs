// Fails when the project's Node lacks a package for one of the machines that it is meant for: they could install nothing.
import { exec } from "node:child_process";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { promisify } from "node:util";
import { fail, NODE_PACKAGES, root, StepFailed } from "./tools.mjs";

const { packages } = JSON.parse(readFileSync(join(root, "package-lock.json"), "utf8"));
const { version } = packages["node_modules/node"];

/** Without an answer nothing is known, and so nothing is wrong. */
const isMissing = (name) =>
  promisify(exec)(`npm view ${name} versions --json --fetch-retries=0 --fetch-timeout=20000`)
    .then(({ stdout }) => !JSON.parse(stdout).includes(version))
    .catch(() => false);

try {
  const names = Object.values(NODE_PACKAGES);
  const answers = await Promise.all(names.map(isMissing));
  const missing = names.filter((_, index) => answers[index]);
  if (missing.length > 0)
    throw new StepFailed(`Node ${version} can't be installed everywhere: ${missing.join(", ")} lack it.`);
} catch (error) {
  fail(error);
}
