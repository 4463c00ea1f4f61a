import { readdirSync, readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import type { Plugin } from "vite";

const root = dirname(createRequire(import.meta.url).resolve("pdfjs-dist/package.json"));
/**
 * Folders of `pdfjs-dist` with what some PDF documents need but don't contain: tables of East Asian letters, fonts,
 * decoders for scans. What would run the scripts of documents stays out.
 */
const FOLDERS = { cmaps: /\.bcmap$/, standard_fonts: /\.(pfb|ttf)$/, wasm: /^(?!quickjs).*\.wasm$/ };
export const pdfFolders = Object.keys(FOLDERS).map((name) => join(root, name));

const names = Object.entries(FOLDERS).flatMap(([folder, wanted]) =>
  readdirSync(join(root, folder))
    .filter((name) => wanted.test(name))
    .map((name) => `${folder}/${name}`),
);

/** Serves these files below "/pdf/", where the PDF viewer fetches those that a document needs. */
export const pdfFiles: Plugin = {
  name: "pdf-files",
  configureServer: ({ middlewares }) =>
    void middlewares.use("/pdf", (request, response, next) => {
      const name = names.find((candidate) => request.url === `/${candidate}`);
      if (name) response.end(readFileSync(join(root, name)));
      else next();
    }),
  generateBundle() {
    for (const name of names)
      this.emitFile({ type: "asset", fileName: `pdf/${name}`, source: readFileSync(join(root, name)) });
  },
};
