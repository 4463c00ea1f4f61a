import { existsSync, readdirSync, readFileSync } from "node:fs";
import { basename, dirname, join } from "node:path";
import type { Plugin } from "vite";
import { pdfFolders } from "./pdf.ts";

// Writes the list of packages and fonts that the application contains, with their licenses. Vite's own list has only
// the packages in the page's scripts.

const inRoot = (path: string): string => join(import.meta.dirname, "..", path);

/** The packages in the service worker. Named here, since the service worker is written after the list. */
const SERVICE_WORKER = ["core", "precaching", "routing", "strategies"].map((name) =>
  inRoot(`node_modules/workbox-${name}`),
);
/** Folders whose files are copied into the application. Their licenses lie beside the files. */
const FOLDERS = [inRoot("assets/fonts"), inRoot("assets/fonts/labels"), ...pdfFolders];

/** Packages that come without the text of their license, and where it lies. */
const LICENSES_ELSEWHERE: Readonly<Record<string, string>> = {
  "@react-native/normalize-colors": inRoot("node_modules/react-native/LICENSE"),
  saxes: inRoot("vite/licenses/saxes.txt"),
};

const packages = new Set(SERVICE_WORKER);
const PACKAGE = /^[^\0]*\/node_modules\/(@[^/]+\/)?[^/]+/;

const read = (path: string): string => readFileSync(path, "utf8").trim();

const findLicenses = (folder: string): readonly string[] =>
  readdirSync(folder)
    .filter((name) => /licen[sc]e|copying/i.test(name))
    .map((name) => join(folder, name));

/** The licenses of what a package contains from others. Some packages have them only in their README. */
function readInnerLicenses(folder: string): string {
  const description = join(folder, "README.md");
  const [, text = ""] =
    (existsSync(description) && /^## Licenses\n([^]*?)(\n## |$(?![^]))/m.exec(read(description))) || [];
  return text.trim();
}

function describePackage(folder: string): string {
  const { name, version, license } = JSON.parse(read(join(folder, "package.json")));
  const elsewhere = LICENSES_ELSEWHERE[name];
  const files = [...findLicenses(folder), ...(elsewhere ? [elsewhere] : [])];
  const texts = [...files.map(read), readInnerLicenses(folder)];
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

/**
 * Notes the packages of a build, and writes the list when it has a `fileName`. Workers have a build of their own, which
 * ends before the page's: they use the plugin without a `fileName`, the page with one.
 */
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
