/*
 * Drives the upload and download sagas of one running test location against a test server and its
 * file store, with a clock that moves only when told. A typical test puts rows and files in place,
 * starts a saga, dispatches `initialSyncDone` and advances ten seconds, since no transfer begins
 * before that. It then waits for the status in the store and compares the requests sent, the rows
 * and the files on disk. Faults, hooks before an answer and a replaced `fetch` shape what the
 * network does. `location` is renewed for each test, so rows and queues don't carry over.
 */
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renew } from "../../../server/demo/rows";
import { FILE_TYPES, generateFileUploadCreds, getDownloadURL, getUploadInfo } from "../../core/constants";
import { ONE_DAY_IN_SECONDS } from "../../core/time";
import { handleDeviceDeleted } from "../../credentials/deviceDeleted";
import { dbManager } from "../../database";
import { File } from "../../database/entities";
import { getFontPath, getFullPath } from "../../database/paths";
import { FileRepository } from "../../database/repositories/FileRepository";
import { clock } from "../../platform/clock/index.node";
import { files } from "../../platform/files";
import { initialSyncDone, updateSyncItem } from "../../state/syncInfo";
import { answerInParts } from "../../testing/answerInParts";
import { driveClock } from "../../testing/clock";
import { startLocation, type RunningLocation } from "../../testing/runningLocation.node";
import { addFilesToQueue as queueDownloads, type FileDownload } from "../state/fileDownload";
import { addFilesToQueue, selectIsFileUploading } from "../state/fileUpload";
import { fileDownloadSaga, hydrateDownloadQueue } from "../tasks/fileDownloadTask";
import { fileUploadSaga } from "../tasks/fileUploadTask";
import { syncDown } from "../tasks/syncDownTask";
import { syncUpWorker } from "../tasks/syncUpWorker";
import { clearStaleDownloads } from "./staleDownloads";

/**
 * Fixed, so that a test can name the file, its row and its address in the store beforehand. Film
 * ids are repeated digits and can't collide with it.
 */
const ID = "a".repeat(32);

let location: RunningLocation;
const time = driveClock();

// The deletes must follow the download, because that is what brings the demo location's rows to
// the device.
beforeEach(async () => {
  location = await startLocation();
  await location.download();
  // The demo location's own pictures.
  await location.write.runQuery("DELETE FROM File");
  // The font test inserts its own row of this name under the id "fonts", and a demo row would
  // otherwise stand beside it.
  await location.write.runQuery("DELETE FROM SharedConstant WHERE name = 'FONTS'");
});
afterEach(async () => {
  await location.stop();
  // Compared only after the stop, so that an error recorded while the location shuts down fails
  // the test as well.
  expect(location.errors).toEqual([]);
});

/** Leaves out the fonts of the demo location. */
const queued = () =>
  location.state.fileDownload
    .values()
    .map(({ id }) => id)
    .filter((id) => !id.startsWith("Caveat"));

type FileRow = Readonly<Record<string, string | number | null>>;
const pathOf = (name: string) => getFullPath(name, location.locationId);

/**
 * Saves a File row and writes its content where the row says it lies. `row` is spread last and so
 * overrides the defaults, but not `local`, which is set afterwards because it needs the new id.
 */
const takePhoto = async (row: FileRow = {}, content = "photo") => {
  const photos = location.write.getRepository("File");
  const { id } = photos.create({ type: FILE_TYPES.ITEM_RESULT, uploaded: 0, fileExtension: "jpg", ...row });
  photos.update({ id, local: `${id}.jpg` });
  await photos.save();
  await files.write(pathOf(`${id}.jpg`), content);
  return id;
};
const rowOf = async (id: string) => location.write.getRepository("File").findOne({ where: { id } });
/**
 * Matches by the start of the path and keeps the order of sending: "/files/" finds each transfer
 * with the store, and an endpoint without an id finds its requests for all files.
 */
const sent = (...paths: readonly string[]) =>
  location.requests.sent.filter(({ path }) => paths.some((start) => path.startsWith(start)));
/**
 * Undefined as long as the file has not entered the upload queue.
 */
const statusOf = (id: string) => location.state.fileUpload.get(id)?.status;

test("a photo goes to the file store, its thumbnail first, and the server hears where it lies", async () => {
  const photo = await takePhoto();
  const thumbnail = await takePhoto({ isThumb: 1, deleteAfterUpload: 1 }, "thumbnail");
  location.start(fileUploadSaga);
  // Starting the saga alone queues nothing. It is the sync worker below that makes the photo
  // pending, and pending already counts as uploading.
  expect(selectIsFileUploading(location.state, photo)).toBe(false);
  await location.run(syncUpWorker);
  expect([statusOf(photo), selectIsFileUploading(location.state, photo)]).toEqual(["pending", true]);

  location.dispatch(initialSyncDone());
  await time.advance(10_000);
  await vi.waitFor(() => expect([statusOf(photo), statusOf(thumbnail)]).toEqual(["complete", "complete"]));
  // The photo was created first, yet the first transfer has to be the thumbnail's.
  const [first] = sent("/files/");
  const row = await rowOf(photo);
  expect(row).toMatchObject({ uploaded: 1, bucket: expect.any(String), local: `${photo}.jpg` });
  expect(readFileSync(location.storedFile(row?.s3File), "utf8")).toBe("photo");
  const small = await rowOf(thumbnail);
  expect(first?.path).toContain(small?.s3File);
  // `deleteAfterUpload` was set on the thumbnail only, so its file and its `local` are gone while
  // the photo keeps both.
  expect([small?.local, await files.exists(pathOf(`${thumbnail}.jpg`))]).toEqual([null, false]);

  // The upload has changed the row on the device. This second run carries `uploaded` and `s3File`
  // to the server's own table.
  await location.run(syncUpWorker);
  const there = location.server.database().query("SELECT uploaded, s3File FROM File WHERE id = ?", photo);
  expect(there).toEqual([{ uploaded: 1, s3File: row?.s3File }]);
});

test("a photo that is added while it travels arrives once", async () => {
  const photo = await takePhoto();
  location.start(fileUploadSaga);
  // Queues the same id again at the moment when its upload is waiting for an address, so the file
  // is neither new to the queue nor complete.
  location.requests.beforeAnswer(generateFileUploadCreds, () =>
    location.dispatch(addFilesToQueue([{ id: photo }])),
  );
  location.dispatch(initialSyncDone());
  await time.advance(10_000);
  await vi.waitFor(() => expect(statusOf(photo)).toBe("complete"));
  expect(sent("/files/")).toHaveLength(1);
});

test("a photo of an earlier run is found also when the device could not read at first", async () => {
  const photo = await takePhoto();
  // Nothing in this test queues the photo, so the saga has to find it in the database. Only the
  // first read fails: after ten seconds the photo is still unknown, and after ten more a second
  // read has found it.
  vi.spyOn(FileRepository.prototype, "getUploadsPending").mockRejectedValueOnce(new Error("disk error"));
  location.start(fileUploadSaga);
  location.dispatch(initialSyncDone());
  await time.advance(10_000);
  expect(statusOf(photo)).toBeUndefined();
  await time.advance(10_000);
  await vi.waitFor(() => expect(statusOf(photo)).toBe("complete"));
});

test("what cannot be sent waits for the network, and after a failure for the next sync", async () => {
  location.dispatch(updateSyncItem("connectivityStatus", "none"));
  const photo = await takePhoto();
  location.start(fileUploadSaga);
  location.dispatch(initialSyncDone());
  await time.advance(10_000);
  await vi.waitFor(() => expect(statusOf(photo)).toBe("pending"));
  // Being offline leaves the photo pending rather than failed, and not even an address is asked
  // for.
  expect(sent("/files/", "/api/file")).toEqual([]);

  // Fails a single request. That the status still becomes "error" shows that the transfer is not
  // repeated on the spot, since a second attempt would have succeeded.
  location.server.faults.add({ kind: "fail", status: 503, path: "/files/", times: 1 });
  // The clock stands still from here on: the change of connectivity sets off the waiting upload,
  // and later `syncDown` sets off the failed one.
  location.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  await vi.waitFor(() => expect(statusOf(photo)).toBe("error"));
  expect(location.state.fileUpload.get(photo)?.error).toMatchObject({
    message: "Failed to upload because of 503 status code from S3",
  });
  await location.run(syncDown);
  await vi.waitFor(() => expect(statusOf(photo)).toBe("complete"));
});

test.each([
  ["page", undefined],
  ["JSON", '{"status":"login_required"}'],
])("a photo that only the sign-in %s of a guest network answered has not arrived", async (_, text) => {
  const photo = await takePhoto();
  location.start(fileUploadSaga);
  // The fault has no `times`, so it lasts until the returned function is called. With `text`
  // undefined the fault answers with its own default.
  const signIn = location.server.faults.add({ kind: "rubbish", text, path: "/files/" });
  location.dispatch(initialSyncDone());
  await time.advance(10_000);
  await vi.waitFor(() => expect(statusOf(photo)).toBe("error"));
  // An answer alone is no proof of arrival. Were `uploaded` set here, the photo would count as
  // sent and could later be cleared from the device.
  expect(await rowOf(photo)).toMatchObject({ uploaded: 0 });
  signIn();
  await location.run(syncDown);
  await vi.waitFor(() => expect(statusOf(photo)).toBe("complete"));
});

test("a file that the server knows goes where the server has its place", async () => {
  // A `syncedTime` makes `getAwsInfo` treat the file as known to the server, so it asks by id
  // through `getUploadInfo`. Without one it would send the type and extension to
  // `generateFileUploadCreds`.
  const photo = await takePhoto({ syncedTime: 1 });
  location.start(fileUploadSaga);
  location.dispatch(initialSyncDone());
  await time.advance(10_000);
  await vi.waitFor(() => expect(statusOf(photo)).toBe("complete"));
  expect(sent(getUploadInfo, generateFileUploadCreds).map(({ path }) => path)).toEqual([
    `${getUploadInfo}/${photo}`,
  ]);
});

/** Puts a file into the store, as if another device had uploaded it. */
const storeFile = (s3File: string, content: string) => {
  const path = location.storedFile(s3File);
  // The store may not have a folder for this location yet.
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
};
/**
 * Rows that the saga should find must be saved before this call. `first` is queued at once, ahead
 * of the ten seconds, to show that files queued explicitly wait for them too.
 */
const startDownloads = async (first: readonly FileDownload[] = []) => {
  location.start(fileDownloadSaga);
  location.dispatch(initialSyncDone());
  location.dispatch(queueDownloads(first));
  await time.advance(9_999);
  // The first seconds after a start are left to the first screens.
  expect(sent(getDownloadURL)).toEqual([]);
  // Completes the 10,000 ms, after which downloads may begin.
  await time.advance(1);
};

test("the library's files are on the device before anybody opens them, photos of answers are not", async () => {
  const s3File = `${location.locationId}/${ID}.pdf`;
  storeFile(s3File, "recipes");
  const rows = location.write.getRepository("File");
  rows.upsert({ id: ID, type: FILE_TYPES.INFORMATION, fileExtension: "pdf", s3File });
  // Has a file in the store like the others, but its type is that of an answer's photo. It must be
  // missing from the queue below.
  rows.upsert({ id: "b".repeat(32), type: FILE_TYPES.ITEM_RESULT, fileExtension: "jpg", s3File });
  // Joined as id, dot and extension this gives ".../../../png", a path that climbs out of the
  // folder. Such a row has to end as an error.
  rows.upsert({ id: "..", type: FILE_TYPES.LOGO, fileExtension: "/../../png", s3File });
  await rows.save();
  // The server gets its row directly, without a sync, so that it can give out an address for this
  // id.
  location.server.database().sql.exec(`INSERT INTO File (id, s3File) VALUES ('${ID}', '${s3File}')`);
  await startDownloads([{ id: ID, fileExtension: "pdf", s3File }]);
  await vi.waitFor(() => expect(location.state.fileDownload.get(ID)?.status).toBe("complete"));
  await vi.waitFor(() => expect(location.state.fileDownload.get("..")?.status).toBe("error"));
  expect(queued()).toEqual([ID, ".."]);
  expect(await files.readText(pathOf(`${ID}.pdf`))).toBe("recipes");
  expect(await rowOf(ID)).toMatchObject({ local: `${ID}.pdf`, downloaded: clock.now() });
  // `local` and `downloaded` concern this device alone, so writing them must leave no event for
  // the next sync up.
  expect(await location.write.runQuery("SELECT * FROM DirtyEvent WHERE tableName = 'File'")).toEqual([]);
});

test("the sign-in page of a guest network becomes no file, and a later sync brings what it should be", async () => {
  const s3File = `${location.locationId}/${ID}.pdf`;
  storeFile(s3File, "recipes");
  const row = { id: ID, type: FILE_TYPES.INFORMATION, fileExtension: "pdf", s3File };
  const rows = location.write.getRepository("File");
  rows.upsert(row);
  await rows.save();
  location.server.database().sql.exec(`INSERT INTO File (id, s3File) VALUES ('${ID}', '${s3File}')`);
  const signIn = location.server.faults.add({ kind: "rubbish", path: "/files/" });
  await startDownloads();
  // The status stays "error" between attempts and can't tell them apart. The number of addresses
  // asked for shows whether another attempt was made.
  const failedTimes = (times: number) =>
    vi.waitFor(() => {
      expect(location.state.fileDownload.get(ID)?.status).toBe("error");
      expect(sent(getDownloadURL)).toHaveLength(times);
    });
  await failedTimes(1);
  await location.run(syncDown);
  await failedTimes(2);
  // What may never come is not asked for at each sync.
  await location.run(syncDown);
  await failedTimes(2);
  signIn();
  // Two failures in a row have stopped the retry at each sync. After a quarter of an hour the next
  // sync tries again.
  await time.advance(15 * 60_000);
  await location.run(syncDown);
  await vi.waitFor(() => expect(location.state.fileDownload.get(ID)?.status).toBe("complete"));
  expect(await files.readText(pathOf(`${ID}.pdf`))).toBe("recipes");
});

/** Starts the downloads. Of each film the file store sends these parts, and of everything else what it has. */
const downloadFilms = async (parts: () => AsyncGenerator<Uint8Array>) => {
  // Kept before the spy replaces the global one. Calling `globalThis.fetch` inside the mock would
  // call the mock itself.
  const { fetch } = globalThis;
  let started: Promise<void>;
  // Holds back the parts until `startDownloads` has finished. The parts advance the clock
  // themselves, which would disturb its check that nothing is asked for in the first 9,999 ms.
  async function* send() {
    await started;
    yield* parts();
  }
  vi.spyOn(globalThis, "fetch").mockImplementation(async (input, init) =>
    /\/files\/.*\.mp4/.test(new Request(input).url)
      ? answerInParts(send(), init?.signal)
      : fetch(input, init),
  );
  // Assigned before it is awaited, because `send` reads `started` while the downloads are already
  // starting.
  await (started = startDownloads());
};

/** What the company uploads reaches the device with its next sync. */
const publish = async (id: string, fileExtension: string, type: number, name = id, more = {}) => {
  const s3File = `${location.locationId}/${name}.${fileExtension}`;
  storeFile(s3File, "content");
  renew(location.server.database(), File, { id, type, fileExtension, s3File, ...more }, clock.now());
  await location.run(syncDown);
};
const films = Array.from({ length: 6 }, (_, at) => String(at).repeat(32));
const [film = ""] = films;
const stateOf = (id: string) => location.state.fileDownload.get(id)?.status;
/**
 * Each attempt asks for an address first, so this counts the attempts at one file.
 */
const asked = (id: string) => sent(`${getDownloadURL}/${id}`).length;

test("a film arrives on a line so slow that it takes an hour, and label pictures don't wait for it", async () => {
  for (const id of films) await publish(id, "mp4", FILE_TYPES.INFORMATION);
  // 72 parts, 50 seconds apart, make 3,600 seconds. Each pause stays below the 60 seconds of
  // silence at which a later test expects the download to be given up.
  const parts = 72;
  await downloadFilms(async function* () {
    for (let part = 0; part < parts; part += 1) {
      await time.advance(50_000);
      // As the device does in every idle quarter of an hour.
      if (part === 20) await hydrateDownloadQueue();
      // The picture is published and completed inside a pause of the film, so it can't have waited
      // for the film's end.
      if (part === 40) {
        await publish(ID, "png", FILE_TYPES.LABEL_IMAGE);
        await vi.waitFor(() => expect(stateOf(ID)).toBe("complete"));
      }
      // Films come one at a time: the other five wait, and neither the new picture nor the
      // refilled queue may start a second one.
      expect(films.filter((id) => stateOf(id) === "downloading")).toHaveLength(1);
      yield Uint8Array.of(part);
    }
  });
  await vi.waitFor(() => expect(films.map(stateOf)).toEqual(films.map(() => "complete")));
  // One address for each film shows that filling the queue again did not restart a download under
  // way.
  expect(films.map(asked)).toEqual(films.map(() => 1));
  // Each part is one byte, so the size equals the number of parts.
  expect(await files.size(pathOf(`${film}.mp4`))).toBe(parts);
});

test("the short film of an announcement comes before the long ones of the library", async () => {
  const [short = "", ...long] = films;
  for (const id of long) await publish(id, "mp4", FILE_TYPES.INFORMATION, id, { isThumb: 0, bytes: 1e8 });
  // Published last and a thousandth of the size of the others, so the order of arrival alone would
  // not put it first.
  await publish(short, "mp4", FILE_TYPES.INFORMATION, short, { bytes: 1e5 });
  await startDownloads();
  await vi.waitFor(() => expect(films.map(stateOf)).toEqual(films.map(() => "complete")));
  expect(sent(getDownloadURL)[0]?.path).toBe(`${getDownloadURL}/${short}`);
});

test("a film on a line that has fallen silent is given up, and the next sync fetches it again", async () => {
  await publish(film, "mp4", FILE_TYPES.INFORMATION);
  let isSilent = true;
  await downloadFilms(async function* () {
    // One byte arrives before the silence, so there is a started download to clean up, and the
    // check below finds no partial file.
    yield Uint8Array.of(1);
    if (isSilent) await time.advance(60_000);
    yield Uint8Array.of(2);
  });
  await vi.waitFor(() => expect(stateOf(film)).toBe("error"));
  expect(await files.exists(pathOf(`${film}.mp4`))).toBe(false);
  isSilent = false;
  await location.run(syncDown);
  await vi.waitFor(() => expect(stateOf(film)).toBe("complete"));
});

test("a film that the company replaces while it comes is fetched anew", async () => {
  await publish(film, "mp4", FILE_TYPES.INFORMATION);
  await downloadFilms(async function* () {
    // Only the first attempt is disturbed. The same film gets another `s3File` while its old
    // content is still on the way.
    if (asked(film) === 1) await publish(film, "mp4", FILE_TYPES.INFORMATION, ID);
    // The byte is the number of the attempt: 1 from the replaced file, 2 from the new one. A file
    // holding just 2 therefore comes wholly from the second attempt.
    yield Uint8Array.of(asked(film));
  });
  await vi.waitFor(() => expect(stateOf(film)).toBe("complete"));
  expect(await files.read(pathOf(`${film}.mp4`))).toEqual(Uint8Array.of(2));
});

test("a film that arrives after the device was removed leaves nothing there", async () => {
  // `close` is for the rest of a run, and other tests follow.
  vi.spyOn(dbManager, "close").mockImplementation(async () => {
    await dbManager.closeAllConnections();
  });
  await publish(film, "mp4", FILE_TYPES.INFORMATION);
  // Removes the device after the film was requested and before its answer arrives, so the download
  // finishes into a location that is gone.
  location.requests.beforeAnswer(`/files/${location.locationId}/${film}.mp4`, () =>
    location.run(handleDeviceDeleted),
  );
  await startDownloads();
  await vi.waitFor(() => expect(stateOf(film)).toBe("error"));
  expect(await files.exists(pathOf(`${film}.mp4`))).toBe(false);
});

test("fonts come from the addresses that the servers share, each once", async () => {
  const address = `${location.server.address}/fonts/Slab.ttf`;
  const constants = location.write.getRepository("SharedConstant");
  const value = {
    Slab: { uri: address },
    More: { Slab: { bold: { uri: address }, none: { uri: "https://x/" } } },
  };
  constants.upsert({
    id: "fonts",
    parentId: "fonts",
    name: "FONTS",
    value: JSON.stringify(value),
    updateTime: 1,
  });
  await constants.save();
  const { fetch } = globalThis;
  vi.spyOn(globalThis, "fetch").mockImplementation(async (input, init) =>
    input === address ? new Response("font") : fetch(input, init),
  );
  await startDownloads();
  // Waits until the queue has run empty, so that a wrongly queued font would be seen by the last
  // check.
  await vi.waitFor(() => expect(location.state.syncInfo.fileDownloadQueueEmptied).toBeGreaterThan(0));
  await vi.waitFor(async () => expect(await files.readText(getFontPath("Slab.ttf"))).toBe("font"));
  expect(queued()).toEqual(["Slab.ttf"]);
});

test("photos that were taken here leave the device after some days, unless they were never sent", async () => {
  // A sent photo that is no thumbnail, with its age in days. The cases below override single
  // fields.
  const taken = (days: number) => ({
    uploaded: 1,
    isThumb: 0,
    downloaded: clock.now() - days * ONE_DAY_IN_SECONDS * 1000,
  });
  const old = await takePhoto(taken(4));
  // Each misses one condition for deletion: 2 days is under the 3 for photos, 29 is under the 30
  // for thumbnails, one was not uploaded, and a logo's type doesn't leave the device.
  const kept = [
    await takePhoto(taken(2)),
    await takePhoto({ ...taken(29), isThumb: 1 }),
    await takePhoto({ ...taken(90), uploaded: 0 }),
    await takePhoto({ ...taken(90), type: FILE_TYPES.LOGO }),
  ];
  await clearStaleDownloads();
  // The row stays and only forgets its local copy, so the photo can be downloaded again.
  expect(await rowOf(old)).toMatchObject({ downloaded: 0, local: null });
  expect(await files.exists(pathOf(`${old}.jpg`))).toBe(false);
  for (const id of kept) expect(await files.exists(pathOf(`${id}.jpg`))).toBe(true);
});
