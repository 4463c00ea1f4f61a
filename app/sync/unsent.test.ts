import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { FILE_TYPES } from "../core/constants";
import { connectStore } from "../core/store/bridge";
import { createDynamicStore, type DynamicStore } from "../core/store/dynamicStore";
import { type Batch, dbManager, getDirtyRecordQuery, migrateUp, updateRow } from "../database";
import { Connection } from "../database/Connection";
import { File } from "../database/entities";
import { sqlite } from "../platform/sqlite";
import { deviceAuthReducer } from "../state/auth/deviceAuth";
import { storedLocationsReducer, storeLocations } from "../state/auth/storedLocations";
import { selectDirtyEventCount, syncInfoReducer } from "../state/syncInfo";
import { LOCATION_ID, forgetMarks, insert, leaveLocation, openLocation } from "../testing/location.node";
import { idOf } from "../testing/people";
import { addFilesToQueue, fileUploadReducer } from "./state/fileUpload";
import { checkHasUnsent, checkHasUnsentAt, readUnsent } from "./unsent";

const ELSEWHERE = idOf("mill");
let store: DynamicStore;

beforeEach(async () => {
  await openLocation();
  store = createDynamicStore({
    reducers: {
      syncInfo: syncInfoReducer,
      fileUpload: fileUploadReducer,
      deviceAuth: deviceAuthReducer,
      storedLocations: storedLocationsReducer,
    },
    middleware: [],
    onUncaughtError: () => {},
  });
  connectStore({ ...store, onAction: () => () => {} });
});
afterEach(async () => {
  vi.restoreAllMocks();
  await leaveLocation();
  await sqlite.remove(`${ELSEWHERE}.db`);
});

test("what waits counts from the moment it is entered, and what can never go does not", async () => {
  await dbManager.runWriteQuery([
    getDirtyRecordQuery("ItemResult", idOf("r")),
    getDirtyRecordQuery("Nowhere", "1"),
  ]);
  expect(await readUnsent()).toEqual({ isWaiting: true, failedFiles: 0 });
  expect(selectDirtyEventCount(store.getState())).toBe(1);
  await forgetMarks();
  const photo = { id: idOf("photo"), type: FILE_TYPES.ITEM_RESULT, uploaded: 0, local: "photo.jpg" };
  await insert("File", [
    photo,
    { id: idOf("db"), type: FILE_TYPES.SUPPORT_INFORMATION, uploaded: 0, local: "a.db" },
  ]);
  // Counts the photo, but not the row that the device has written for support.
  await readUnsent();
  expect(selectDirtyEventCount(store.getState())).toBe(1);
  await forgetMarks();
  expect(await readUnsent()).toEqual({ isWaiting: true, failedFiles: 0 });
  store.dispatch(addFilesToQueue([{ ...photo, status: "error" }]));
  expect(await readUnsent()).toEqual({ isWaiting: false, failedFiles: 1 });
});

test("a photo that arrives between two questions still waits: its row has to say where it lies", async () => {
  const id = idOf("photo");
  await insert("File", [{ id, type: FILE_TYPES.ITEM_RESULT, uploaded: 0, local: "photo.jpg" }]);
  await forgetMarks();
  const { read } = dbManager.connections;
  const ask = read.executeSql.bind(read);
  vi.spyOn(read, "executeSql").mockImplementationOnce(async (batch: Batch) => {
    const rows = await ask(batch);
    await ask(updateRow(File, { id, uploaded: 1, s3File: "there" }));
    return rows;
  });
  expect(await readUnsent()).toMatchObject({ isWaiting: true });
});

test("a location that was left holds what it had to send", async () => {
  expect(await checkHasUnsentAt(ELSEWHERE)).toBe(false);
  const connection = await Connection.open(`${ELSEWHERE}.db`);
  await migrateUp(connection);
  const files = connection.getRepository("File");
  files.create({ type: FILE_TYPES.SUPPORT_INFORMATION, uploaded: 0, local: "a.db" });
  await files.save();
  await connection.executeSql([getDirtyRecordQuery("Device", idOf("dev"))]);
  expect(await checkHasUnsentAt(ELSEWHERE)).toBe(false);
  await connection.executeSql([getDirtyRecordQuery("ItemResult", idOf("r"))]);
  expect(await checkHasUnsentAt(ELSEWHERE)).toBe(true);
  expect(await checkHasUnsent()).toBe(false);
  const location = { locationId: ELSEWHERE, locationName: "Mill", deviceId: "d", deviceKey: "k" };
  const company = { companyId: "c", companyName: "Harbor" };
  store.dispatch(storeLocations([{ ...location, ...company }]));
  expect(await checkHasUnsent()).toBe(true);
  store.dispatch(storeLocations([{ ...location, ...company, locationId: LOCATION_ID }]));
  expect(await checkHasUnsent()).toBe(false);
  await dbManager.runWriteQuery([getDirtyRecordQuery("ItemResult", idOf("r"))]);
  expect(await checkHasUnsent()).toBe(true);
  await connection.executeSql([["DROP TABLE DirtyEvent"]]);
  expect(await checkHasUnsentAt(ELSEWHERE)).toBe(true);
  await connection.close();
});
