// Builds the application for the browser and the local server. Does nothing when no source has changed.
import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { root, run } from "./tools.mjs";

const sources = ["app", "server", "assets", "index.html", "package-lock.json", "vite", "vite.config.ts"];
const stamp = join(root, "dist", "built-from");

const { EXPO_PUBLIC_SERVER_URL = "", EXPO_PUBLIC_WEB_URL = "" } = process.env;

function fingerprint(addresses) {
  const hash = createHash("sha256").update(JSON.stringify(addresses));
  const add = (path) => {
    const info = statSync(path);
    if (info.isDirectory()) {
      for (const name of readdirSync(path).sort()) if (name !== "__generated__") add(join(path, name));
    } else hash.update(`${path}:${info.size}:${info.mtimeMs}\n`);
  };
  for (const source of sources) add(join(root, source));
  return hash.digest("hex");
}

/** The application keeps the addresses with which it was built. */
export async function build(addresses = { EXPO_PUBLIC_SERVER_URL, EXPO_PUBLIC_WEB_URL }) {
  const current = fingerprint(addresses);
  if (existsSync(stamp) && readFileSync(stamp, "utf8") === current) return;
  console.log("Building …");
  // A build that is broken off leaves parts of two.
  rmSync(stamp, { force: true });
  await run("node", ["scripts/generate.mjs"], { quiet: true });
  await Promise.all([
    // Whoever develops other things may have set this to something else for all of them.
    run("vite", ["build"], { quiet: true, env: { ...addresses, NODE_ENV: "production" } }),
    run("vite", ["build", "--config", "server/vite.config.ts"], { quiet: true }),
  ]);
  mkdirSync(join(root, "dist"), { recursive: true });
  writeFileSync(stamp, current);
}
