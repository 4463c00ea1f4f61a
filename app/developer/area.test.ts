/*
 * Guards the start of the application against loading developer tools too early. Starting at the
 * main component, it follows the static relative imports from file to file and compares what it
 * reached with the one developer file allowed.
 */
import { existsSync, readFileSync } from "node:fs";
import { join, relative, resolve } from "node:path";
import { expect, test } from "vitest";

const app = resolve(import.meta.dirname, "..");
const ENDINGS = [".web.ts", ".web.tsx", ".ts", ".tsx", "/index.web.ts", "/index.ts"];
/** Imports that load code at once. Those of types load none, and those inside functions load theirs later. */
const IMPORT = /^(?:import|export) (?!type )(?:[^;"]* from )?"(\.[^"]+)"/gm;

/**
 * Marking a file before following its imports ends the walk when files import each other.
 */
const findImports = (file: string, found = new Set<string>()): ReadonlySet<string> => {
  if (found.has(file)) return found;
  found.add(file);
  for (const [, path = ""] of readFileSync(file, "utf8").matchAll(IMPORT)) {
    const place = resolve(file, "..", path);
    // The first existing ending wins, so a web variant hides its general twin. Imports that match
    // no ending are skipped.
    const imported = ENDINGS.map((ending) => place + ending).find(existsSync);
    if (imported) findImports(imported, found);
  }
  return found;
};

test("a kitchen's first screen waits for nothing of the tools", () => {
  const files = [...findImports(join(app, "shell/frame/MainApp.tsx"))].map((file) => relative(app, file));
  expect(files.length).toBeGreaterThan(100);
  expect(files.filter((file) => file.startsWith("developer"))).toEqual(["developer/area.ts"]);
});
