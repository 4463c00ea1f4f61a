// Builds the application for the browser and the local server. Does nothing when no source has changed.
import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { root, run } from "./tools.mjs";

const sources = ["app", "server", "assets", "index.html", "package-lock.json", "vite", "vite.config.ts"];
const stamp = join(root, "dist", "built-from");

function fingerprint() {
  const hash = createHash("sha256");
  const add = (path) => {
    const info = statSync(path);
    if (info.isDirectory()) {
      for (const name of readdirSync(path).sort()) if (name !== "__generated__") add(join(path, name));
    } else hash.update(`${path}:${info.size}:${info.mtimeMs}\n`);
  };
  for (const source of sources) add(join(root, source));
  return hash.digest("hex");
}

export async function build() {
  const current = fingerprint();
  if (existsSync(stamp) && readFileSync(stamp, "utf8") === current) return;
  console.log("Building …");
  await run("node", ["scripts/generate.mjs"], { quiet: true });
  await Promise.all([
    run("vite", ["build"], { quiet: true }),
    run("vite", ["build", "--config", "server/vite.config.ts"], { quiet: true }),
  ]);
  mkdirSync(join(root, "dist"), { recursive: true });
  writeFileSync(stamp, current);
}
