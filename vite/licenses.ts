import { existsSync, readdirSync, readFileSync } from "node:fs";
import { basename, dirname, join } from "node:path";
import type { Plugin } from "vite";
import { pdfFolders } from "./pdf.ts";

// The application comes with a list of all that others have made of it. Vite's own list stops at the page's scripts.

const inRoot = (path: string): string => join(import.meta.dirname, "..", path);

/** What the service worker is made of, which is written after the list. */
const SERVICE_WORKER = ["core", "precaching", "routing", "strategies"].map((name) =>
  inRoot(`node_modules/workbox-${name}`),
);
/** Their files come along as they are, with the licenses beside them. */
const FOLDERS = [inRoot("assets/fonts"), inRoot("assets/fonts/labels"), ...pdfFolders];

const packages = new Set(SERVICE_WORKER);
const PACKAGE = /^[^\0]*\/node_modules\/(@[^/]+\/)?[^/]+/;

const read = (path: string): string => readFileSync(path, "utf8").trim();

const findLicenses = (folder: string): readonly string[] =>
  readdirSync(folder)
    .filter((name) => /licen[sc]e|copying/i.test(name))
    .map((name) => join(folder, name));

/** Packages that contain others may name the licenses of those in their description alone. */
function readInnerLicenses(folder: string): string {
  const description = join(folder, "README.md");
  const [, text = ""] =
    (existsSync(description) && /^## Licenses\n([^]*?)(\n## |$(?![^]))/m.exec(read(description))) || [];
  return text.trim();
}

function describePackage(folder: string): string {
  const { name, version, license } = JSON.parse(read(join(folder, "package.json")));
  const texts = [...findLicenses(folder).map(read), readInnerLicenses(folder)];
  return [`## ${name} - ${version} (${license})`, ...texts.filter(Boolean)].join("\n\n");
}

const describeFile = (path: string): string =>
  `## ${basename(dirname(path))}/${basename(path)}\n\n${read(path)}`;

const describeAll = (): string =>
  [
    "# Licenses\n\nKevra contains the work of others, under these licenses:",
    ...[...packages].map(describePackage).toSorted(),
    ...FOLDERS.flatMap(findLicenses).map(describeFile),
  ].join("\n\n");

/** Workers are built apart from the page, and before it is written: both need it. The page's names the file. */
export const licenses = (fileName?: string): Plugin => ({
  name: "licenses",
  generateBundle(_options, bundle) {
    for (const file of Object.values(bundle))
      for (const id of file.type === "chunk" ? file.moduleIds : []) {
        const [folder] = PACKAGE.exec(id) ?? [];
        if (folder) packages.add(folder);
      }
    if (fileName) this.emitFile({ type: "asset", fileName, source: `${describeAll()}\n` });
  },
});
