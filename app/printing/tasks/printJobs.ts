import type { Action } from "redux";
import type { Task } from "redux-saga";
import {
  call,
  fork,
  put,
  race,
  type SagaGenerator,
  select,
  take,
  takeEvery,
  takeLeading,
} from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { effectResult } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { groupBy } from "../../core/records/groupBy";
import { getDelimitedList } from "../../core/text/text";
import { addToast, removeToast } from "../../core/toaster/toasts";
import { t } from "../../core/translator";
import { newUuid } from "../../core/uuid";
import { reset } from "../../state/startup";
import { syncUp } from "../../state/syncInfo";
import { addToPrintQueue } from "../queue/addToPrintQueue";
import { ChangedLabels, type DrawnLabel, drawLabels, RefusedPrint } from "../queue/drawLabels";
import { findMissingSize, moveToPresentPrinters } from "../queue/moveToPresentPrinters";
import { printing, reportFailure } from "../queue/printing";
import type { LabelJob, PrintObject } from "../queue/PrintObject";
import { handlePrintJobSucceeded, writeLastPrints } from "../queue/printRecords";
import { countFormats, type Progress } from "../queue/progress";
import { PrintTimes } from "../queue/times";
import {
  clearAllJobs,
  finishedPrint,
  hasFailed,
  keepLabels,
  noteWaitingLabels,
  type QueueEntry,
  removeJob,
  retryAllJobs,
  retryJob,
  sendJobError,
  STATUS,
  storedPrint,
  submitToQueue,
  updateJobStatus,
} from "../state/printerQueue";
import { selectPrintJobs } from "../state/printJobs";
import { countWaiting, labelsOf, LabelsInPrinter } from "../status/LabelsInPrinter";
import { PRINTED, tellPrinted } from "../status/tellPrinted";

/** Milliseconds for which people see that a job is done. Until it goes, its printer counts as busy. */
const FINISHED_JOBS_STAY = 30_000;

/** Milliseconds in which the records of prints wait for each other, and no longer, however steadily people print. */
export const RECORDS_WAIT = 20_000;

const NEW_LABELS = [submitToQueue, retryJob, retryAllJobs];

/** The labels that were already sent of each job. Kept here, since this task may be restarted. */
const progress = new WeakMap<PrintObject, Progress>();

/** The labels of a job that has complete commands, and needs no pictures. */
const withoutPicture = ({ jobs }: PrintObject): readonly DrawnLabel[] =>
  jobs.map((job) => ({
    ...job,
    png: "",
    size: job.label.template,
    printMargin: { top: 0, right: 0, bottom: 0, left: 0 },
  }));

/** What people have to know of a refusal. Those for changed labels name all that wait for the same reason. */
function* describeRefusal(refusal: RefusedPrint): SagaGenerator<string> {
  const { message } = refusal;
  if (!(refusal instanceof ChangedLabels)) return message;
  const refused = Object.values(yield* select(selectPrintJobs)).filter((entry) => entry.message === message);
  const names = new Set(refused.flatMap(({ payload }) => payload.jobs.map(({ label }) => label.name)));
  return `${t("%{name} could not be printed.", { name: getDelimitedList([...names]) })} ${message}`;
}

function* refuse({ id, printer }: PrintObject, refusal: RefusedPrint): SagaGenerator<void> {
  const toastId = refusal.message;
  const name = printer.printerName ?? printer.name ?? undefined;
  yield* put(sendJobError(id, toastId, "", name, printer.id, printer.id));
  // Once for all jobs that are refused for the same reason.
  yield* put(removeToast(toastId));
  yield* put(addToast({ toastId, content: yield* describeRefusal(refusal) }));
}

/** A job with some of another one's labels. What was sent of them stays sent. */
const takePart = (printObject: PrintObject, isIn: (job: LabelJob) => boolean, id = printObject.id) => {
  const { jobs } = printObject;
  const isKept = jobs.map(isIn);
  const part = addToPrintQueue({ ...printObject, id, jobs: jobs.filter(isIn) });
  const { sent = [] } = progress.get(printObject) ?? {};
  progress.set(part.payload, { sent: sent.filter((_, at) => isKept[at % jobs.length]) });
  return part;
};

const entriesOf = ({ renderContext }: PrintObject) => JSON.stringify(renderContext?.parser.variables);

/**
 * Food that is printed anew leaves the jobs that have failed, or it would come out and count twice when they are tried again.
 * Labels with other entries stand for other food.
 */
function* replaceFailed({ payload: anew }: ReturnType<typeof submitToQueue>): SagaGenerator<void> {
  if (!anew.countsAsOnHand) return;
  const isKept = ({ label }: LabelJob) => anew.jobs.every((job) => job.label.id !== label.id);
  for (const { status, payload } of Object.values(yield* select(selectPrintJobs))) {
    if (status !== STATUS.JOB_ERROR || !payload.countsAsOnHand || payload.jobs.every(isKept)) continue;
    if (entriesOf(payload) !== entriesOf(anew)) continue;
    const { payload: rest } = takePart(payload, isKept);
    const isDone = (progress.get(rest)?.sent.length ?? 0) >= countFormats(rest);
    yield* put(isDone ? removeJob(rest.id) : keepLabels(rest));
    if (isDone) yield* handlePrintJobSucceeded(rest);
  }
}

/** Draws the labels anew each time. Hours may have passed, but their dates count from when somebody asked for them. */
function* printJob(printObject: PrintObject, progress: Progress): SagaGenerator<void> {
  const { id, jobs, message, profiler } = printObject;
  yield* put(updateJobStatus(id, STATUS.JOB_RUNNING));
  const labelSize = yield* select(findMissingSize, printObject);
  if (labelSize) {
    const text = t("No printers have been configured for %{labelSize} labels.", { labelSize });
    return yield* refuse(printObject, new RefusedPrint(text));
  }
  const times = new PrintTimes(profiler);
  const { err, res: drawn = [] } = yield* effectResult(() =>
    call(async () =>
      message === undefined ? drawLabels(printObject, times, progress) : withoutPicture(printObject),
    ),
  );
  if (err instanceof ChangedLabels && err.jobs.length < jobs.length) {
    const refused = takePart(printObject, (job) => err.jobs.includes(job), newUuid());
    yield* put(refused);
    yield* refuse(refused.payload, err);
    yield* put(takePart(printObject, (job) => !err.jobs.includes(job)));
    return;
  }
  if (err instanceof RefusedPrint) return yield* refuse(printObject, err);
  if (err) {
    const [job] = jobs;
    return job && (yield* reportFailure(printObject, job, err));
  }
  yield* put(updateJobStatus(id, STATUS.JOB_SENT_TO_PRINTER));
  return yield* printing(printObject, drawn, times, progress);
}

const isGone = (id: string) => (action: Action) =>
  (removeJob.match(action) && action.payload === id) || clearAllJobs.match(action) || reset.match(action);

function* removeFinished({ payload: { id } }: ReturnType<typeof finishedPrint>): SagaGenerator<void> {
  if (id === undefined) return;
  let entry: QueueEntry | undefined;
  // Its labels may still wait in the printer, until somebody closes the lid there.
  do {
    yield* call(pause, FINISHED_JOBS_STAY);
    entry = (yield* select(selectPrintJobs))[id];
  } while (entry && entry.waiting > 0);
  if (entry && !hasFailed(entry)) yield* put(removeJob(id));
}

function* sendRecords(): SagaGenerator<void> {
  yield* call(pause, RECORDS_WAIT);
  yield* call(attempt, "LAST_PRINTS_NOT_SAVED", writeLastPrints);
  yield* put(syncUp());
}

/** Continues the jobs that were interrupted when this task failed. */
function* resume(): SagaGenerator<void> {
  for (const { id, status } of Object.values(yield* select(selectPrintJobs))) {
    const isUnderWay = status === STATUS.JOB_RUNNING || status === STATUS.JOB_SENT_TO_PRINTER;
    if (isUnderWay) yield* put(updateJobStatus(id, STATUS.JOB_QUEUED));
    if (status === STATUS.JOB_FINISHED) yield* put(removeJob(id));
  }
}

/** Prints what is put into the queue: one job after another at each printer, the printers side by side. */
export function* printTask(): SagaGenerator<void> {
  const workers = new Map<string, Task>();
  const asked = new Map<string, number>();
  const findNext = (queue: Readonly<Record<string, QueueEntry>>, printer: string) =>
    Object.values(queue).find(
      ({ printerId, status }) => printerId === printer && status === STATUS.JOB_QUEUED,
    );

  function* work(printerId: string): SagaGenerator<void> {
    // Jobs of two label sizes have labels for other printers, too.
    const printers = new Map<string, LabelsInPrinter>();
    for (let hasWorked = false; ; hasWorked = true) {
      const next = findNext(yield* select(selectPrintJobs), printerId);
      if (!next) {
        if (!hasWorked) return;
        // Ends when the next label is to be printed, so that this doesn't wait.
        const { label } = yield* race({
          end: call(tellPrinted, printers),
          label: take(NEW_LABELS),
        });
        if (!label) return;
        continue;
      }
      // Whoever goes on printing looks for the next label.
      yield* put(removeToast(PRINTED));
      const { id, payload } = next;
      const begun = progress.get(payload) ?? { sent: [] };
      progress.set(payload, begun);
      const { moved, isRemoved } = yield* race({
        moved: call(moveToPresentPrinters, payload, asked),
        isRemoved: take(isGone(id)),
      });
      if (isRemoved) continue;
      if (moved) {
        const again = addToPrintQueue(moved);
        progress.set(again.payload, begun);
        yield* put(again);
        continue;
      }
      const before = begun.sent.length;
      // Removing a job stops it, but labels that were sent already are still printed.
      yield* race({ end: call(printJob, payload, begun), isGone: take(isGone(id)) });
      const sent = labelsOf(payload, begun.sent).slice(before);
      for (const [id, labels] of groupBy(sent, (label) => label.printerId)) {
        const inPrinter = printers.get(id) ?? new LabelsInPrinter();
        inPrinter.add(labels);
        printers.set(id, inPrinter);
      }
      yield* put(noteWaitingLabels(countWaiting(printers)));
    }
  }

  yield* takeEvery(submitToQueue, replaceFailed);
  // Somebody may have just switched one on.
  yield* takeEvery([retryJob, retryAllJobs], () => asked.clear());
  yield* takeEvery(finishedPrint, removeFinished);
  yield* takeLeading(storedPrint, sendRecords);
  yield* resume();
  for (;;) {
    const waiting = Object.values(yield* select(selectPrintJobs));
    for (const { printerId } of waiting)
      if (!workers.get(printerId)?.isRunning()) workers.set(printerId, yield* fork(work, printerId));
    yield* take(NEW_LABELS);
  }
}
