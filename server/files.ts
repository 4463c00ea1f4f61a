/*
 * Stores uploaded files on disk and serves them through addresses that carry their own permission.
 * A device first asks one of the POST routes, which check it with requireDevice and answer with a
 * signed address for its location. The PUT and GET routes then ask for no device: requirePath
 * accepts the request on the strength of signature and expiry alone. Both halves meet in
 * signatureOf, so what is signed there must match what is checked.
 */
import { createReadStream, createWriteStream } from "node:fs";
import { mkdir, rename, rm, stat } from "node:fs/promises";
import { dirname, join } from "node:path";
import { pipeline } from "node:stream/promises";
import {
  generateFileUploadCreds,
  getDownloadURL,
  getUploadInfo,
  HTTP_TOO_LARGE,
} from "../app/core/constants";
import { isRecord } from "../app/core/records/json";
import type { UploadInfo } from "../app/http/deviceHttpClient";
import { requireDevice } from "./connection/access";
import { equalSecrets, randomId, sign } from "./connection/secrets";
import { type Answer, type Call, Refusal, type Routes, textOf } from "./http/call";
import type { Services } from "./services";

const FILES_PATH = "/files";
const BUCKET = "kevra-files";
const LINK_LIFETIME = 3600;
const LARGEST_FILE = 1024 * 1024 * 1024;
/** A stored file's name: the location's id, and an id with an ending. Nothing else reaches the disk. */
const STORED_NAME = /^[0-9a-f]{32}\/[0-9a-f]{32}(\.[a-z0-9]{1,8})?$/;

const TYPES: Readonly<Record<string, string>> = {
  jpg: "image/jpeg",
  jpeg: "image/jpeg",
  png: "image/png",
  gif: "image/gif",
  webp: "image/webp",
  svg: "image/svg+xml",
  pdf: "application/pdf",
  mp4: "video/mp4",
  mov: "video/quicktime",
  mp3: "audio/mpeg",
  txt: "text/plain; charset=utf-8",
};

/**
 * The method is signed along with the name and the expiry, so an address for downloading does not
 * work for an upload, and a changed expiry breaks the signature.
 */
const signatureOf = ({ registry }: Services, method: string, name: string, expires: number): string =>
  sign(`${method}\n${name}\n${expires}`, registry.secret("fileKey"));

/** URL at which a stored file can be downloaded or uploaded for an hour. */
export function presignedAddress(
  services: Services,
  { origin }: Call,
  method: "GET" | "PUT",
  name: string,
): string {
  // The clock gives milliseconds, the address holds whole seconds: 1700000000500 becomes
  // 1700000000 and expires at 1700003600.
  const expires = Math.floor(services.now() / 1000) + LINK_LIFETIME;
  const signature = signatureOf(services, method, name, expires);
  return `${origin}${FILES_PATH}/${name}?expires=${expires}&signature=${signature}`;
}

/** Video players ask for a film in parts. */
function readRange(header: string | undefined, size: number) {
  // Of 1000 bytes, "bytes=200-" gives 200 to 999 and "bytes=0-4999" is cut to 0 to 999, both with
  // 206. Other forms, such as "bytes=-500" or several ranges, do not match and get the whole file
  // with 200.
  const [, first = "", last = ""] = /^bytes=(\d+)-(\d*)$/.exec(header ?? "") ?? [];
  const start = Number(first);
  // An empty file also ends here, with end at -1, which makes its Content-Length 0.
  if (first === "" || start >= size) return { start: 0, end: size - 1, status: 200 };
  return { start, end: last === "" ? size - 1 : Math.min(Number(last), size - 1), status: 206 };
}

/** The file store behind presigned addresses: whoever has an address may use it, for one thing and one hour. */
export function fileRoutes(services: Services): Routes {
  const presign = (call: Call, method: "GET" | "PUT", name: string) =>
    presignedAddress(services, call, method, name);

  /** The path of the file that a presigned address names. */
  function requirePath({ parameter, query }: Call, method: "GET" | "PUT"): string {
    // A missing expiry becomes 0 and so counts as long past.
    const expires = Number(query.get("expires"));
    // The name is tested before it is joined to the folder, so one with ".." in it ends as a 404.
    if (!STORED_NAME.test(parameter)) throw new Refusal(404, "No such file");
    if (
      !equalSecrets(query.get("signature") ?? "", signatureOf(services, method, parameter, expires)) ||
      expires < services.now() / 1000
    )
      throw new Refusal(403, "The address is wrong or too old");
    return join(services.filesFolder, parameter);
  }

  function uploadInfo(call: Call, name: string): Answer {
    const body: UploadInfo = {
      presignedInfo: {
        url: presign(call, "PUT", name),
        headers: [{ name: "Content-Type", value: "application/octet-stream" }],
        stringToSign: "x-amz-acl:private",
      },
      s3Bucket: BUCKET,
      s3File: name,
    };
    return { body };
  }

  const ending = (extension: string | undefined) => {
    // ".JPG" becomes ".jpg"; "tar.gz" still has a dot inside and gives no ending, as does a
    // missing extension.
    const text = (extension ?? "").replace(/^\./, "").toLowerCase();
    return /^[a-z0-9]{1,8}$/.test(text) ? `.${text}` : "";
  };

  const requireId = ({ parameter }: Call) => {
    if (!/^[0-9a-f]{32}$/.test(parameter)) throw new Refusal(404, "No such file");
    return parameter;
  };

  return {
    [`POST ${generateFileUploadCreds}`]: (call) => {
      const { locationId } = requireDevice(services, call.body);
      const info = call.body.companyFileInfo;
      // The request may suggest the ending, but the location comes from the device and the id is
      // made here.
      const extension = isRecord(info) ? textOf(info, "fileExtension") : undefined;
      return uploadInfo(call, `${locationId}/${randomId()}${ending(extension)}`);
    },

    // The file's row may not have been synced yet, so its id is enough.
    [`POST ${getUploadInfo}/*`]: (call) => {
      const { locationId } = requireDevice(services, call.body);
      // This name has no ending, so the download falls back to the general content type.
      return uploadInfo(call, `${locationId}/${requireId(call)}`);
    },

    [`POST ${getDownloadURL}/*`]: (call) => {
      const { locationId } = requireDevice(services, call.body);
      const file = services
        .database(locationId)
        .query("SELECT s3File FROM File WHERE id = ?", requireId(call))[0];
      // A row without a stored name is answered like a missing row.
      if (!file?.s3File) throw new Refusal(404, "No such file");
      return { body: presign(call, "GET", String(file.s3File)) };
    },

    /** Written under another name and moved when complete, so that nobody reads half a file. */
    [`PUT ${FILES_PATH}/*`]: async (call) => {
      const path = requirePath(call, "PUT");
      if (Number(call.headers["content-length"] ?? 0) > LARGEST_FILE)
        throw new Refusal(HTTP_TOO_LARGE, "The file is too large");
      // The random part keeps two uploads to one address from writing into the same partial file.
      // It lies in the same folder as the target, so the rename does not cross file systems.
      const partial = `${path}.${randomId()}.part`;
      await mkdir(dirname(path), { recursive: true });
      try {
        await pipeline(call.request, createWriteStream(partial));
        await rename(partial, path);
      } catch (error) {
        // With force, a partial file that was never created is no error, and the caller sees the
        // original failure.
        await rm(partial, { force: true });
        throw error;
      }
      return { status: 200 };
    },

    [`GET ${FILES_PATH}/*`]: async (call) => {
      const path = requirePath(call, "GET");
      // A failed stat, for whatever reason, becomes undefined and then a 404.
      const size = await stat(path).then(
        (found) => found.size,
        () => undefined,
      );
      if (size === undefined) throw new Refusal(404, "No such file");
      const { start, end, status } = readRange(call.headers.range, size);
      return {
        status,
        headers: {
          "Content-Type": TYPES[path.split(".").pop() ?? ""] ?? "application/octet-stream",
          "Content-Length": String(end - start + 1),
          "Accept-Ranges": "bytes",
          ...(status === 206 && { "Content-Range": `bytes ${start}-${end}/${size}` }),
          "Cache-Control": "private, max-age=3600",
          // Uploaded files must never run as pages of this server.
          "Content-Security-Policy": "sandbox",
          "X-Content-Type-Options": "nosniff",
        },
        // For an empty file end is -1, which createReadStream refuses; raising it to start lets
        // the stream open and deliver nothing.
        send: (response) => pipeline(createReadStream(path, { start, end: Math.max(start, end) }), response),
      };
    },
  };
}
