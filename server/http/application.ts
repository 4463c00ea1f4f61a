/*
 * Answers a request for a file of a built web application. The path is mapped to a file under one
 * root, which is read and hashed on each request; a caller whose tag still matches gets a 304
 * without a body. Otherwise the file goes out in the best encoding that the caller accepts. Tags
 * and compressed versions stay in a map for as long as the returned handler lives, so unchanged
 * content is compressed once per encoding.
 */
import { createHash } from "node:crypto";
import { readFile } from "node:fs/promises";
import { extname, join, resolve, sep } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, constants, gzip } from "node:zlib";
import type { Answer, Call } from "./call";
import { Refusal } from "./call";

const TYPES: Readonly<Record<string, string>> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript; charset=utf-8",
  ".mjs": "text/javascript; charset=utf-8",
  ".css": "text/css; charset=utf-8",
  ".json": "application/json",
  ".webmanifest": "application/manifest+json",
  ".wasm": "application/wasm",
  ".svg": "image/svg+xml",
  ".png": "image/png",
  ".ico": "image/x-icon",
  ".mp3": "audio/mpeg",
  ".ttf": "font/ttf",
  ".woff2": "font/woff2",
};
/**
 * PNG, MP3 and WOFF2 are compressed already; another pass would cost time and gain next to
 * nothing.
 */
const COMPRESSIBLE = new Set([
  ".html",
  ".js",
  ".mjs",
  ".css",
  ".json",
  ".webmanifest",
  ".wasm",
  ".svg",
  ".ttf",
]);

type Encoding = "br" | "gzip" | "identity";

const brotli = promisify(brotliCompress);
const zip = promisify(gzip);

const compress: Readonly<Record<Encoding, (bytes: Buffer) => Promise<Buffer>>> = {
  // The first caller waits for this. Brotli's scale ends at 11, Node's default, which is far
  // slower than 6.
  br: (bytes) => brotli(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } }),
  gzip: (bytes) => zip(bytes),
  identity: (bytes) => Promise.resolve(bytes),
};

function chooseEncoding(extension: string, accepted: string): Encoding {
  if (!COMPRESSIBLE.has(extension)) return "identity";
  if (accepted.includes("br")) return "br";
  return accepted.includes("gzip") ? "gzip" : "identity";
}

interface StoredFile {
  readonly tag: string;
  readonly versions: Map<Encoding, Promise<Buffer>>;
  readonly bytes: Buffer;
}

/**
 * Serves the built application. Files under /assets/ carry their content's hash in the name and are kept for ever;
 * all others are asked for again each time, so that a new build is found at once.
 */
export function serveApplication(folder: string): (call: Call) => Promise<Answer> {
  const root = resolve(folder);
  const files = new Map<string, StoredFile>();

  async function load(path: string): Promise<StoredFile | undefined> {
    const bytes = await readFile(path).catch(() => undefined);
    if (!bytes) return undefined;
    // The quotes belong to the syntax of an ETag. 22 characters of base64url hold 132 bits of the
    // hash.
    const tag = `"${createHash("sha256").update(bytes).digest("base64url").slice(0, 22)}"`;
    const known = files.get(path);
    // With the same tag the old entry is returned, along with its compressed versions. New content
    // replaces the entry, so versions of old bytes can't be sent.
    if (known?.tag === tag) return known;
    const file: StoredFile = { tag, bytes, versions: new Map() };
    files.set(path, file);
    return file;
  }

  return async ({ path, headers }) => {
    // Addresses of things inside the application are all the same page.
    const isPage = extname(path) === "" && (path === "/" || String(headers.accept).includes("text/html"));
    // "/orders/7" asked for as HTML becomes index.html, while "/logo.png" stays itself. The
    // leading slash needs join: resolve alone would take the path as absolute and leave the root.
    const wanted = resolve(join(root, isPage ? "index.html" : path));
    // The separator matters: with the root "/srv/app", a bare prefix test would let
    // "/srv/app-old/x" through.
    if (!wanted.startsWith(root + sep)) throw new Refusal(404, "Not found");
    const extension = extname(wanted);
    const file = await load(wanted);
    if (!file) {
      if (!isPage) throw new Refusal(404, "Not found");
      throw new Refusal(503, "The application has not been built yet. Run `npm start`.");
    }

    const isHashed = path.startsWith("/assets/");
    const common = {
      "Cache-Control": isHashed ? "public, max-age=31536000, immutable" : "no-cache",
      ETag: file.tag,
      Vary: "Accept-Encoding",
      "X-Content-Type-Options": "nosniff",
    };
    if (headers["if-none-match"] === file.tag) return { status: 304, headers: common };

    const encoding = chooseEncoding(extension, String(headers["accept-encoding"] ?? ""));
    let version = file.versions.get(encoding);
    // The promise is stored before it settles, so requests that arrive meanwhile share one
    // compression.
    if (!version) file.versions.set(encoding, (version = compress[encoding](file.bytes)));
    const bytes = await version;
    return {
      headers: {
        ...common,
        "Content-Type": TYPES[extension] ?? "application/octet-stream",
        "Content-Length": String(bytes.length),
        ...(encoding === "identity" ? {} : { "Content-Encoding": encoding }),
      },
      // For a HEAD request Node sends the headers and drops these bytes.
      send: (response) => void response.end(bytes),
    };
  };
}
