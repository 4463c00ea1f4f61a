/*
 * Runs the lookup of files against a started location with a server and databases, so that rows,
 * requests and downloads take their real path. The longer test follows one photo: it is first
 * known only to the server, then cached, then found on the device, and at last deleted there. Each
 * step needs the state that the one before it left.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { graphQLApiPath, graphQLDeviceAuth } from "../core/constants";
import { toGlobalId } from "../core/globalId";
import { getFullPath } from "../database/paths";
import { DeviceHttpClient } from "../http";
import { AUTH_TOKEN_HEADER } from "../http/authHttpClient";
import { files } from "../platform/files";
import { deviceAuthResponse } from "../state/auth/deviceAuth";
import { post } from "../testing/connectDevice.node";
import { startLocation, type RunningLocation } from "../testing/runningLocation.node";
import {
  cacheFileLocally,
  checkIsRemoteURI,
  getFileDataByFileId,
  getFileDataByURI,
  smartResolveURIs,
} from "./fileReference";

let location: RunningLocation;
beforeEach(async () => {
  location = await startLocation();
  await location.download();
});
afterEach(() => location.stop());

test("knows an address by its beginning", () => {
  const references = [undefined, "media/b.jpg", "HTTP://a", "https://a/b.jpg"];
  expect(references.filter(checkIsRemoteURI)).toEqual(["https://a/b.jpg"]);
});

test("takes the copy on the device, and asks the server for what has none", async () => {
  // It has the form of a row id, 32 hexadecimal digits. The lookup below gets it wrapped as a
  // global id, so it passes through `getId` first.
  const id = "b".repeat(32);
  const { locationId } = location;
  const { data } = await DeviceHttpClient.getNewUploadInfo({ fileExtension: "jpg", type: 1 });
  await fetch(data.presignedInfo?.url ?? "", { method: "PUT", body: new Blob(["photo"]) });
  location.server
    .database()
    .query("INSERT INTO File (id, s3File, locationId) VALUES (?, ?, ?)", id, data.s3File ?? null, locationId);
  // The device's row is written without `local`. That is what makes the first lookup give no local
  // address and turn to the server.
  const repository = location.write.getRepository("File");
  repository.create({ id, locationId, fileExtension: "jpg", s3File: data.s3File });
  await repository.save();

  const { deviceKey: password } = location.state.deviceAuth;
  const { headers } = await post(location.server.address, graphQLDeviceAuth, { password });
  const [company] = location.server.database().query("SELECT id FROM Company");
  location.dispatch(
    deviceAuthResponse({ companyId: String(company?.id), graphQLToken: headers.get(AUTH_TOKEN_HEADER) }),
  );
  // On a local server, the application expects GraphQL at another port. Here one server has everything.
  const { fetch: send } = globalThis;
  // Only an address that ends in "/graphql" is changed: all before that ending gives way to the
  // server's address. `send` was taken beforehand, or the replacement would call itself.
  globalThis.fetch = (url, init) =>
    send(typeof url === "string" ? url.replace(/^.*(?=\/graphql$)/, location.server.address) : url, init);

  const file = await getFileDataByFileId(toGlobalId("CompanyFile", id));
  const { localURI, remoteURI } = await smartResolveURIs(null, file);
  expect(localURI).toBeNull();
  expect(await (await fetch(remoteURI ?? "")).text()).toBe("photo");

  const path = getFullPath(`${id}.jpg`, locationId);
  const download = vi.spyOn(files, "download");
  const cache = () => cacheFileLocally(remoteURI ?? "", file);
  // Two calls at once share the promise in `onTheirWay`. The third comes after that entry is gone,
  // and stops early because the row names the copy and the copy exists. Hence one download for
  // three calls.
  expect(await Promise.all([cache(), cache()])).toEqual([`file://${path}`, `file://${path}`]);
  await cache();
  expect(download).toHaveBeenCalledOnce();
  expect(await files.readText(path)).toBe("photo");
  // The number of requests so far, so that the slice below holds only those sent while the copy
  // was looked up.
  const asked = location.requests.sent.length;
  const copy = await getFileDataByURI(path);
  expect(await smartResolveURIs(path, copy)).toEqual({ localURI: `file://${path}`, remoteURI: null });
  expect(location.requests.sent.slice(asked).map((request) => request.path)).not.toContain(graphQLApiPath);

  // `copy` still names the deleted file. Only the check on the disk reveals the loss and leads
  // back to the server.
  await files.remove(path);
  expect((await smartResolveURIs(path, copy)).remoteURI).toMatch(/^http/);
});
