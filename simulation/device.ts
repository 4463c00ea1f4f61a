import { call, fork, put, type SagaGenerator } from "typed-redux-saga";
import { pause } from "../app/core/async/pause";
import { setContextInfo } from "../app/core/context";
import { getId, toGlobalId } from "../app/core/globalId";
import { recentEntries } from "../app/core/logging";
import { nowInSeconds } from "../app/core/time";
import { recallCorrection } from "../app/core/time/serverTime";
import { dbManager, migrateUp, type SqlRow } from "../app/database";
import { emitNewDirtyRecord } from "../app/database/localChanges";
import { startLogFiles } from "../app/device/logs/logFiles";
import { runPost } from "../app/device/logs/upload";
import { getCurrentModeInput } from "../app/graphql/client/currentMode";
import { executeLocal } from "../app/graphql/execution";
import type { TableRows } from "../app/http";
import { ListInstance, submitListItems, updateItemResults } from "../app/listEngine";
import { testClock } from "../app/platform/clock/index.node";
import { testFaults } from "../app/platform/faults.node";
import { files } from "../app/platform/files";
import { testRandom } from "../app/platform/random/index.node";
import { printingTasks } from "../app/printing/tasks/rootTask";
import { setFeatureToggle } from "../app/state/featureToggles";
import { initialSyncDone, syncManual, updateSyncItem } from "../app/state/syncInfo";
import { readLastSync } from "../app/sync/engine/lastSync";
import { initialSync } from "../app/sync/initialSync";
import { writeLiveUpdates } from "../app/sync/live/SyncConnection";
import { FileUploadStatus, selectIncompleteFileUploads } from "../app/sync/state/fileUpload";
import { fileUploadSaga } from "../app/sync/tasks/fileUploadTask";
import { syncTasks } from "../app/sync/tasks/rootTask";
import { type DeviceOptions, openDevice } from "../app/testing/device.node";
import { writeMutation } from "../app/testing/writeMutation";
import type { VirtualPrinter } from "../server/printers/virtualPrinter";
import { pressClock } from "./clocking";
import { startMeasuring } from "./measuring";
import { preparePrinting } from "./printing";
import { startSession } from "./session";
import { findStored } from "./stored";

interface StartOptions extends DeviceOptions {
  readonly seed: number;
  /** The time that the device's clock shows at the start. */
  readonly time: number;
  readonly companyId: string;
  /** The person who is signed in at the start. */
  readonly personId: string;
  /** Called before each operation of storage. It throws where storage should fail. */
  readonly beforeStorage: (operation: string) => void;
  readonly printers: readonly VirtualPrinter[];
}

const BEFORE_ANOTHER_TRY = 10_000;

const LISTS = `query ($listTemplateIds: [ID!], $mode: ModeInput) {
  listInstances(filter: { mode: ALL, listType: TASK, listTemplateIds: $listTemplateIds }, mode: $mode) { displayTimestamp }
}`;

export interface Answer {
  readonly resultDouble?: number;
  readonly resultText?: string;
  readonly isMarkedNA?: boolean;
  /** The ids of what is chosen. */
  readonly options?: readonly string[];
  /** The content of the photo that the camera takes. */
  readonly photo?: string;
  /** The id of a photo that is deleted. */
  readonly deletedPhoto?: string;
}

export type SimulatedDevice = Awaited<ReturnType<typeof startDevice>>;

/** Loads the application once more, with modules of its own. */
export type LoadApplication = (globals: { readonly fetch: typeof fetch }) => {
  readonly startDevice: typeof startDevice;
};

/** Starts the application on one device, without its screens, and gives what a person can do with it. */
export const startDevice = async ({
  seed,
  time,
  companyId,
  personId,
  beforeStorage,
  printers,
  ...options
}: StartOptions) => {
  testRandom.seed(seed);
  const clock = testClock.takeOver(time);
  const device = await openDevice(options);
  await recallCorrection();
  const { write, locationId } = device;
  setContextInfo({ locationId });
  testFaults.watch(beforeStorage);
  // No screen shows the printers' status here. This toggle keeps the application from asking for it all the time.
  device.dispatch(setFeatureToggle("MOBILE_LEGACY_PRINTER_STATUS_CHECKS", true));
  const session = startSession(device, companyId);
  session.signIn(personId);
  const printing = preparePrinting(device, printers);

  let isReady = false;
  // The application has applied these migrations already. Until their tables are renewed, this gives the same each time.
  const { resyncTables, resyncMigrations } = await migrateUp(write);
  let isRenewed = resyncTables.length === 0;
  const download = () => call(initialSync, write, resyncTables, resyncMigrations);
  device.start(function* (): SagaGenerator<void> {
    while (!isReady) {
      try {
        if ((yield* call(readLastSync, write)) === 0) {
          yield* download();
          isRenewed = true;
        }
        isReady = true;
      } catch {
        yield* call(pause, BEFORE_ANOTHER_TRY);
      }
    }
    device.addModules([
      { id: "sync-module", tasks: { ...syncTasks, fileUploadSaga } },
      { id: "printing-module", tasks: printingTasks },
    ]);
    yield* fork(printing.tasks);
    yield* put(initialSyncDone());
    // The application goes on with the old data meanwhile.
    while (!isRenewed) {
      try {
        yield* download();
        isRenewed = true;
      } catch {
        yield* call(pause, BEFORE_ANOTHER_TRY);
      }
    }
  });

  /** Announces changes to the synchronisation after each mutation, as the application does, even after a failed one. */
  const change = async <Result>(work: () => Promise<Result>): Promise<Result> => {
    try {
      return await work();
    } finally {
      emitNewDirtyRecord();
    }
  };
  const { deviceId } = options.connection.credentials;
  const getAsker = () => ({ personId: getId(session.personId), locationId, companyId: null, deviceId });
  const mutate = (mutation: string, input: object) =>
    change(async () => {
      const { text } = writeMutation(mutation);
      const variables = { input: { mode: getCurrentModeInput(), ...input } };
      const { errors } = await executeLocal({ text, variables, context: getAsker() });
      if (errors?.[0]) throw new Error(errors[0].message);
    });

  let photos = 0;
  const takePhoto = async (content: string) => {
    const [photoPath, thumbnailPath] = ["photo", "small"].map((name) => `camera/${name}${photos}.jpg`);
    photos += 1;
    for (const path of [photoPath, thumbnailPath]) await files.write(path ?? "", content);
    return { photoPath, thumbnailPath };
  };

  return {
    clock,
    now: nowInSeconds,
    printing,
    session,
    pressClock,
    /** Runs a mutation on the device's own database. */
    mutate,
    measure: (itemIds: readonly string[]) => startMeasuring(device, itemIds),
    errors: device.errors,
    close: device.close,
    stored: findStored(locationId),
    query: (sql: string, ...params: readonly string[]): Promise<readonly SqlRow[]> =>
      write.runQuery(sql, params),
    /** Gives when each list that people see now was due to appear, in unix seconds. */
    async readShownLists(listTemplateId: string): Promise<readonly number[]> {
      const listTemplateIds = [toGlobalId("ListTemplate", listTemplateId)];
      const mode = { mode: "LOCATION", id: toGlobalId("Location", locationId) };
      const { data } = await executeLocal({
        text: LISTS,
        variables: { listTemplateIds, mode },
        context: getAsker(),
      });
      const lists = data?.listInstances as readonly { readonly displayTimestamp: number }[];
      return lists.map(({ displayTimestamp }) => displayTimestamp);
    },
    countsOf: (listId: string) => ListInstance.getCountsSQL(listId),
    /** Whether the location's data has been downloaded. */
    get isReady() {
      return isReady;
    },
    get state() {
      return device.state.syncInfo;
    },
    /** The ids of the messages that the application has shown since its start. */
    get notices() {
      return device.state.toaster.toastList.map(({ toastId }) => String(toastId));
    },
    /** Files that could not be sent wait for the next synchronisation. */
    get isUploading() {
      return selectIncompleteFileUploads(device.state).some(
        ({ status }) => status !== FileUploadStatus.Error,
      );
    },
    setConnectivity: (status: "wifi" | "none") =>
      void device.dispatch(updateSyncItem("connectivityStatus", status)),
    /** Whether everything has been downloaded that an update needs anew. */
    get isRenewed() {
      return isRenewed;
    },
    /** Receives changes of other devices live, beside the regular synchronisation. */
    hear: async (updates: readonly TableRows[]) => {
      if (isReady) await writeLiveUpdates(write, updates, nowInSeconds());
    },
    readLog: recentEntries,
    sendLog: () => {
      startLogFiles()();
      return runPost();
    },
    sync: () => void device.dispatch(syncManual()),
    /** Downloads some tables anew, as an update of the application does that has changed them. */
    renewTables: (...tables: readonly string[]) =>
      void device.start(function* () {
        try {
          yield* call(initialSync, write, tables, []);
        } catch {
          // The application downloads them again later.
        }
      }),

    writeNote: (id: string | undefined, body: string) =>
      change(async () => {
        const notes = write.getRepository("Note");
        const note = id === undefined ? notes.create({ body, authorId: getAsker().personId }) : { id, body };
        if (id !== undefined) notes.update(note);
        await notes.save();
        return note.id;
      }),
    createList: (listTemplateId: string) =>
      change(async () => {
        const batch = await ListInstance.createWithChildren({
          listTemplateId,
          // Screens ask for a PIN first.
          personId: getAsker().personId ?? personId,
          displayTimestamp: nowInSeconds(),
        });
        await dbManager.runWriteQuery(batch);
        return batch.id;
      }),
    comment: (noteId: string, body: string, flagType: string) =>
      mutate("addActionToNote { clientMutationId }", { noteId: toGlobalId("Note", noteId), body, flagType }),
    answer: (itemId: string, { options, photo, deletedPhoto, ...answer }: Answer) =>
      change(async () => {
        const itemResultId = toGlobalId("ItemResult", itemId);
        const resultIds = options?.map((id) => toGlobalId("ItemOption", id));
        const taken = photo === undefined ? [] : [await takePhoto(photo)];
        const deleted =
          deletedPhoto === undefined
            ? []
            : [{ resultId: toGlobalId("CompanyFile", deletedPhoto), deleted: true }];
        const photos = [...taken, ...deleted];
        await updateItemResults(
          {
            itemResults: [{ itemResultId, ...answer, resultIds, ...(photos.length > 0 && { photos }) }],
          },
          getAsker(),
          write,
        );
      }),
    assign: (itemId: string, itemTemplateId: string, assignmentAction: string, assigneeId: string) =>
      mutate("assignListItem { clientMutationId }", {
        resultId: toGlobalId("ItemResult", itemId),
        itemTemplateId: toGlobalId("ItemTemplate", itemTemplateId),
        selectedPersonId: toGlobalId("Person", assigneeId),
        assignmentConfig: { assignmentAction },
      }),
    changeList: (listId: string, deadlineTimestamp: number) =>
      mutate("updateListInstance { clientMutationId }", {
        id: toGlobalId("ListInstance", listId),
        deadlineTimestamp,
      }),
    deleteList: (listId: string) =>
      mutate("deleteListInstance { clientMutationId }", { id: toGlobalId("ListInstance", listId) }),
    submit: (listId: string) =>
      change(async () => {
        const listInstanceId = toGlobalId("ListInstance", listId);
        const { listInstance } = await submitListItems({ listInstanceId, forceComplete: true }, getAsker());
        return listInstance.completionTimestamp !== null;
      }),
  };
};
