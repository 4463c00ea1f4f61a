import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import type { InterfaceType } from "../../peripherals/interfaceTypes";
import { reset } from "../../state/startup";
import type { PrintObject, PrintProfiler } from "../queue/PrintObject";

/** The states of a print job. */
export const STATUS = {
  JOB_QUEUED: "PRINT_JOB_QUEUED",
  JOB_RUNNING: "PRINT_JOB_RUNNING",
  JOB_SENT_TO_PRINTER: "PRINT_JOB_PRINTING",
  JOB_FINISHED: "PRINT_JOB_PRINTED",
  JOB_ERROR: "PRINT_JOB_ERROR",
} as const;
type JobStatus = (typeof STATUS)[keyof typeof STATUS];

export interface QueueEntry {
  readonly id: string;
  readonly payload: PrintObject;
  readonly status: JobStatus;
  /** Says to people why the job has failed, or which of its labels may be missing. */
  readonly message: string;
  readonly errorType: string;
  /** Labels that its printer has received and not printed. */
  readonly waiting: number;
  /** The printer's id in the device manager. */
  readonly printerId: string;
}

interface PrintTime {
  readonly id: string;
  readonly rasterizer?: string;
  readonly labelName: string;
  /** Milliseconds. */
  readonly totalJobTime: number;
}

export interface PrintError {
  readonly jobId?: string;
  /** Empty if there is no failure. */
  readonly message: string;
  readonly errorType?: string;
  readonly printerName?: string;
  readonly printerId?: string;
  readonly deviceId?: string;
}

interface PrinterQueueState {
  /** By the jobs' ids, in the order in which they came. */
  readonly queue: Readonly<Record<string, QueueEntry>>;
  readonly recentPrintTimes: readonly PrintTime[];
  /** The last failure on this device. */
  readonly error: PrintError;
  /** Failures that a window has yet to tell of. The first is the one whose window is open. */
  readonly untold: readonly PrintError[];
  readonly isErrorModalVisible: boolean;
}

declare module "../../core/store/state" {
  interface State {
    readonly printerQueue: PrinterQueueState;
  }
}

/** Adds a job to the queue. Use `addToPrintQueue`, which creates this action. */
export const submitToQueue = createAction<PrintObject>("SUBMIT_TO_QUEUE");
export const updateJobStatus = createAction("UPDATE_JOB_STATUS", (id: string, status: JobStatus) => ({
  payload: { id, status },
}));

const forFailure = (
  id: string | undefined,
  errorMessage: string,
  errorType: string,
  printerName?: string,
  printerId?: string,
  deviceId?: string,
) => ({ payload: { id, errorMessage, errorType, printerName, printerId, deviceId } });

export const sendJobError = createAction("PRINT_JOB_ERROR", forFailure);
/** Takes labels out of a job, which stays as it is otherwise. */
export const keepLabels = createAction<PrintObject>("KEEP_LABELS");
/** Says how many labels of each of these jobs wait in their printer. */
export const noteWaitingLabels = createAction<Readonly<Record<string, number>>>("NOTE_WAITING_LABELS");
/** Says which labels of a finished job may be missing. */
export const noteMissingLabels = createAction("NOTE_MISSING_LABELS", (id: string, message: string) => ({
  payload: { id, message },
}));
/** Reports a failure that belongs to no job, such as a command without a printer. */
export const printError = createAction("PRINT_ERROR", forFailure);
/** Opens the window of the next failure, if one is left that nobody has heard of. */
export const openErrorModal = createAction("OPEN_ERROR_MODAL");
export const closeErrorModal = createAction("CLOSE_ERROR_MODAL");
export const clearError = createAction("CLEAR_ERROR");

export const retryJob = createAction<string>("RETRY_JOB");
export const retryAllJobs = createAction("RETRY_ALL_JOBS");
export const removeJob = createAction<string>("REMOVE_JOB");
export const clearAllJobs = createAction("CLEAR_ALL_JOBS");

interface FinishedJob extends Partial<Pick<PrintObject, "jobs" | "numberToPrint">> {
  /** The job's id. Missing for a command. */
  readonly id?: string;
  readonly profiler?: PrintProfiler;
  /** The interface over which the last label was sent. */
  readonly iface?: InterfaceType;
}
export const finishedPrint = createAction<FinishedJob>("FINISHED_PRINT");
/** The database has the record of a finished print. */
export const storedPrint = createAction("STORED_PRINT");

const KEPT_TIMES = 20;

const initialState: PrinterQueueState = {
  queue: {},
  recentPrintTimes: [],
  error: { message: "" },
  untold: [],
  isErrorModalVisible: false,
};

const changeJob = (
  state: PrinterQueueState,
  id: string | undefined,
  changes: Partial<QueueEntry>,
): PrinterQueueState => {
  const entry = state.queue[id ?? ""];
  return entry ? { ...state, queue: { ...state.queue, [entry.id]: { ...entry, ...changes } } } : state;
};

/** Puts a failed job back into the queue. Others are ignored, so that a double press prints it only once. */
const queueAgain = (state: PrinterQueueState, id: string): PrinterQueueState =>
  state.queue[id]?.status === STATUS.JOB_ERROR
    ? changeJob(state, id, { status: STATUS.JOB_QUEUED, message: "", errorType: "" })
    : state;

const noteError = (
  state: PrinterQueueState,
  { payload }: Pick<ReturnType<typeof sendJobError>, "payload">,
): PrinterQueueState => {
  const { id: jobId, errorMessage: message, ...details } = payload;
  const error = { jobId, message, ...details };
  // A label that can't be drawn has no such type. It was told of already.
  if (!error.errorType) return { ...state, error };
  const untold = state.isErrorModalVisible ? [...state.untold, error] : [error, ...state.untold];
  return { ...state, error, untold };
};

/** Somebody may have removed the job since, or tried it again. */
const isStillFailed =
  ({ queue }: PrinterQueueState) =>
  ({ jobId }: PrintError): boolean =>
    jobId === undefined || queue[jobId]?.status === STATUS.JOB_ERROR;

const withPrintTime = (
  state: PrinterQueueState,
  id: string,
  { profiler: { start, transferEnd } = {}, jobs = [] }: FinishedJob,
): PrinterQueueState => {
  if (!start || !transferEnd) return state;
  const time: PrintTime = {
    id,
    rasterizer: jobs[0]?.rasterizer,
    labelName: jobs.map(({ label }) => label.name).join(", "),
    totalJobTime: transferEnd - start,
  };
  return { ...state, recentPrintTimes: [...state.recentPrintTimes, time].slice(-KEPT_TIMES) };
};

export const printerQueueReducer = createReducer<PrinterQueueState>(initialState, (builder) =>
  builder
    .addCase(submitToQueue, (state, { payload }) => ({
      ...state,
      queue: {
        ...state.queue,
        [payload.id]: {
          id: payload.id,
          payload,
          status: STATUS.JOB_QUEUED,
          message: "",
          errorType: "",
          waiting: 0,
          printerId: payload.printer.id,
        },
      },
    }))
    .addCase(updateJobStatus, (state, { payload: { id, status } }) => changeJob(state, id, { status }))
    .addCase(sendJobError, (state, action) => {
      const { id, errorMessage: message, errorType } = action.payload;
      const noted = noteError(state, action);
      // A finished job doesn't become a failed one, since trying it again would print it twice.
      if (state.queue[id ?? ""]?.status === STATUS.JOB_FINISHED) return noted;
      return changeJob(noted, id, { status: STATUS.JOB_ERROR, message, errorType });
    })
    .addCase(keepLabels, (state, { payload }) => changeJob(state, payload.id, { payload }))
    .addCase(noteWaitingLabels, (state, { payload }) =>
      Object.entries(payload)
        .filter(([id, waiting]) => state.queue[id]?.waiting !== waiting)
        .reduce((changed, [id, waiting]) => changeJob(changed, id, { waiting }), state),
    )
    .addCase(noteMissingLabels, (state, { payload: { id, message } }) => changeJob(state, id, { message }))
    .addCase(printError, noteError)
    .addCase(openErrorModal, (state) => {
      if (state.isErrorModalVisible) return state;
      const untold = state.untold.filter(isStillFailed(state));
      return { ...state, untold, isErrorModalVisible: untold.length > 0 };
    })
    .addCase(closeErrorModal, (state) => ({
      ...state,
      untold: state.untold.slice(1),
      isErrorModalVisible: false,
    }))
    .addCase(clearError, (state) => ({ ...state, error: { ...state.error, message: "" } }))
    .addCase(retryJob, (state, { payload }) => queueAgain(state, payload))
    .addCase(retryAllJobs, (state) => Object.keys(state.queue).reduce(queueAgain, state))
    .addCase(removeJob, (state, { payload }) => {
      const { [payload]: _removed, ...queue } = state.queue;
      return { ...state, queue };
    })
    .addCase(clearAllJobs, (state) => ({ ...state, queue: {} }))
    .addCase(finishedPrint, (state, { payload: { id = "", ...job } }) => {
      const entry = state.queue[id];
      if (!entry) return state;
      const { jobs = [], numberToPrint = 0, profiler } = job;
      return changeJob(withPrintTime(state, id, job), id, {
        status: STATUS.JOB_FINISHED,
        payload: { ...entry.payload, profiler },
        // Sent, but not printed yet.
        waiting: jobs.length * numberToPrint,
      });
    })
    .addCase(reset, () => initialState),
);

/** Whether somebody has to see to it. A finished job has no other message than that its labels may be missing. */
export const hasFailed = ({ status, message }: QueueEntry): boolean =>
  status === STATUS.JOB_ERROR || message !== "";

/** Whether all of its labels have come out. It stays in the queue for a while, so that people see it. */
export const isDone = (entry: QueueEntry): boolean =>
  entry.status === STATUS.JOB_FINISHED && entry.waiting === 0 && !hasFailed(entry);

export const selectPrinterQueue = ({ printerQueue }: State): PrinterQueueState["queue"] => printerQueue.queue;
export const selectPrintError = ({ printerQueue }: State): PrintError => printerQueue.error;
/** The failure of which people are told now. */
export const selectToldError = ({ printerQueue }: State): PrintError | undefined =>
  printerQueue.isErrorModalVisible ? printerQueue.untold[0] : undefined;
export const selectIsPrintErrorShown = ({ printerQueue }: State): boolean => printerQueue.isErrorModalVisible;
