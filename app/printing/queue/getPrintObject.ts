import { getId } from "../../core/globalId";
import { logLabels } from "../../core/logging";
import { getState } from "../../core/store/bridge";
import { nowInSeconds } from "../../core/time";
import { newUuid } from "../../core/uuid";
import { dbManager } from "../../database";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { normalizePrinter } from "../../peripherals/state/configuredPrinters";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import type { Person } from "../../state/auth/person";
import { selectAuthedPerson } from "../../state/auth/personAuth";
import { LABEL_ID_NOT_AVAILABLE, PRINT_JOB_EVENTS } from "./events";
import type { JobLog, LabelJob, PrintLabel, PrintObject } from "./PrintObject";
import { readVersions } from "./readVersions";

/** A request to print labels, before printers are assigned to them. */
export interface LabelPrint extends Partial<
  Pick<
    PrintObject,
    "id" | "isCollated" | "personId" | "profiler" | "renderContext" | "labels" | "countsAsOnHand"
  >
> {
  readonly numberToPrint: number;
  readonly jobs: readonly (Pick<LabelJob, "dpi" | "rasterizer" | "transpose" | "debug"> & {
    /** The id in the database, not the global one. */
    readonly labelId: string;
    readonly labelSize: string;
    /** The id of the stock that the label asks for, in the database. */
    readonly mediaProfile?: string | null;
  })[];
  /** What the labels said when somebody asked for them, if that may be a while ago. See `readVersions`. */
  readonly versions?: readonly string[];
}

type Paper = Pick<LabelPrint["jobs"][number], "labelSize" | "mediaProfile">;

/** Labels of one size may ask for different stocks, each of which lies in a printer of its own. */
export const nameOfPaper = ({ labelSize, mediaProfile }: Paper): string =>
  mediaProfile ? `${labelSize} ${mediaProfile}` : labelSize;

/** The printers by the names of their papers, or by their sizes alone. */
type Printers = Readonly<Record<string, PrinterDevice>>;

const parse = (text: unknown): unknown => (typeof text === "string" && text ? JSON.parse(text) : text);

/** Labels carry their variables as text until they are printed. */
export const getLabelsWithParsedTemplateVars = <Label extends PrintLabel>(
  labels: readonly Label[],
): readonly Label[] =>
  labels.map((label) => ({
    ...label,
    templateVars: parse(label.templateVars),
    template: { ...label.template, templateVars: parse(label.template.templateVars) },
  }));

/** Logs the beginning of a job, and gives its log. Without printers, the entry says that the job can't be printed. */
export const logPrintStart = (printers: Printers | undefined, job: LabelPrint): JobLog =>
  logLabels(PRINT_JOB_EVENTS.LABEL_PRINT_JOB_START, {
    jobId: job.id,
    numberToPrint: job.numberToPrint,
    labelIds: job.jobs.map(({ labelId }) => labelId),
    printers: Object.entries(printers ?? {}).map(([paper, { serial }]) => ({
      labelSize: job.jobs.find((entry) => nameOfPaper(entry) === paper)?.labelSize ?? paper,
      serial,
    })),
  });

const findPrinter = (printers: Printers, paper: Paper): PrinterDevice => {
  const printer = printers[nameOfPaper(paper)];
  if (!printer) throw new Error(`No printer has labels of ${paper.labelSize}`);
  return normalizePrinter(printer);
};

/** The signed-in person, with the name for labels. */
export const describeWhoPrints = ({ id, firstName, lastName }: Partial<Person>) => ({
  employeeId: id,
  employee: [firstName, lastName].filter(Boolean).join(" "),
});

/**
 * The place, the person and the time for the labels. Read now, since people may be asked for a printer, or signed out, before
 * the labels are drawn.
 */
export async function getPlace(): Promise<Pick<PrintObject, "location" | "sourceDeviceId" | "requestTime">> {
  const requestTime = nowInSeconds();
  const { deviceId, locationId } = await getState(selectDeviceAuthState);
  const person = await getState(selectAuthedPerson);
  const variables = await dbManager.connections.read.getRepository("DateCode").getLabelVariables();
  return {
    requestTime,
    sourceDeviceId: deviceId,
    location: {
      company: variables.company,
      location: { ...variables.location, id: locationId },
      ...describeWhoPrints(person),
    },
  };
}

/** `labels` come in the order of the jobs, or are found by their ids. */
export async function getPrintObject(
  { jobs, versions: known, ...print }: LabelPrint,
  printers: Printers,
  labels: readonly PrintLabel[],
  log: JobLog,
  place: Awaited<ReturnType<typeof getPlace>>,
): Promise<PrintObject> {
  const labelJobs = jobs.map(({ labelId, labelSize, mediaProfile, ...job }, at): LabelJob => {
    // A label that was made for this print isn't in the database, and is named by `LABEL_ID_NOT_AVAILABLE`.
    const isIt = (label?: PrintLabel) =>
      label !== undefined && (getId(label.id) || LABEL_ID_NOT_AVAILABLE) === labelId;
    const label = isIt(labels[at]) ? labels[at] : labels.find(isIt);
    if (!label) throw new Error(`There is no label ${labelId}`);
    return { ...job, label, printer: findPrinter(printers, { labelSize, mediaProfile }) };
  });
  const [first] = labelJobs;
  if (!first) throw new Error("There is nothing to print");
  const versions =
    known ??
    (await readVersions(
      labelJobs.map(({ label }) => label),
      print.renderContext,
      dbManager.connections.read,
    ));
  return {
    ...print,
    id: print.id ?? newUuid(),
    labels: print.labels ?? labels,
    jobs: labelJobs.map((job, at) => ({ ...job, version: versions[at] })),
    printer: first.printer,
    log,
    ...place,
  };
}
