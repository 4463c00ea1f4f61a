/*
 * Fills the demo with food processes, the products that go through them, and runs that look as if
 * staff had started them earlier. Templates come first: a step becomes a state, a list to answer
 * and a condition for success, joined by ids that are computed from names. Runs are added later,
 * once a day, and reuse those ids without reading the templates back. A run is written in the
 * state that it has at that moment, worked out from its start and the lengths of its steps;
 * nothing here advances it afterwards.
 */
import { idOf } from "../../app/core/uuid";
import {
  ItemType,
  Product,
  ProductHasWorkflow,
  ProductVariable,
  Unit,
  Workflow,
  WorkflowInstance,
  WorkflowState,
  WorkflowStateCondition,
  WorkflowStateInstance,
  WorkflowStateInstanceHasCondition,
} from "../../app/database/entities";
import { enums } from "../../app/graphql/types/enums";
import type { LocationDatabase } from "../data/locationDatabase";
import type { DemoChecklist } from "./content/checklists";
import type { Place } from "./content/places";
import {
  type DemoProcess,
  type DemoProduct,
  type DemoStep,
  processes,
  type ProcessName,
  productIdOf,
  type ProductName,
  products,
} from "./content/products";
import { rescues } from "./content/rescues";
import { writeList } from "./lists";
import {
  itemIdOf,
  locationIdOf,
  personIdOf,
  templateIdOf,
  type Times,
  writeChecklist,
  writeInnerList,
} from "./location";
import { createWriter, type Writer, withoutWritten } from "./rows";
import { ifOutOfRange, writeRule } from "./rules";

const unitId = idOf("unit", "°F");
/** Ids that all versions of a process, or of a step, share. */
const processFamilyOf = (name: ProcessName) => idOf("process", name);
/**
 * The process name is part of the id, so steps with the same name in two processes stay apart.
 */
const stepFamilyOf = (name: ProcessName, step: DemoStep) => idOf("process step", name, step.name);
const successOf = (name: ProcessName, step: DemoStep) => idOf("process step done", name, step.name);
const currentVersionOf = (name: ProcessName) => idOf("process", name, 2);

const stepsOf = (name: ProcessName): readonly DemoStep[] => processes[name].steps;

/** The list that people answer in a step. */
const checkOf = (name: ProcessName, step: DemoStep): DemoChecklist => {
  // The target that counts as success is also the limit of the answer. With LESS_THAN_OR_EQUAL_TO
  // and a target of 70, the item gets a max of 70; any other operator makes the target a min.
  const bound = step.operator === "LESS_THAN_OR_EQUAL_TO" ? { max: step.target } : { min: step.target };
  return {
    title: `${name}: ${step.name}`,
    listType: "LOG",
    folder: "Food safety",
    schedule: { every: "time it is needed" },
    doneBy: ["Tom Becker"],
    items: [
      {
        type: ItemType.Measurement,
        text: "Temperature",
        required: true,
        answer: step.target,
        ...bound,
        template: {
          probeEnabled: 1,
          // While food cools or heats, a sensor knows only how warm the air around it is.
          sensorEnabled: step.type === "HOLD" ? 1 : 0,
          requireProbe: enums.ProbeRequirementEnum.OPTIONAL,
        },
      },
      { type: ItemType.FreeResponse, text: "Remarks", required: false },
    ],
  };
};

/** Products and the processes that they may go through. */
export function writeProducts(write: Writer, locationId: string, times: Times): void {
  write(Unit, { id: unitId, name: "°F", type: 1, active: 1, ...times });
  const names = Object.keys(processes) as ProcessName[];
  for (const name of names) writeProcess(write, name, times);
  // The rescue lists are keyed by the type of step they belong to. One rule per type watches the
  // temperature in all steps of that type, across all processes. That temperature is found as item
  // 0 of the step's list, so it has to stay the first item there.
  for (const [type, list] of Object.entries(rescues)) {
    const checks = names.flatMap((name) =>
      stepsOf(name)
        .filter((step) => step.type === type)
        .map((step) => checkOf(name, step)),
    );
    writeInnerList(write, list, times);
    writeRule(
      write,
      // Food that cools or heats is out of its range from the start, which calls for nothing yet.
      { ...ifOutOfRange(list.title, list), isRequired: type === "HOLD" },
      checks.map((check) => itemIdOf(check, 0)),
      times,
    );
  }
  for (const [key, product] of Object.entries<DemoProduct>(products)) {
    const name = key as ProductName;
    const productId = productIdOf(name);
    write(Product, { id: productId, name, locationId, ...times });
    // The first process that a product names is its default, so their order in the content
    // matters.
    product.processes.forEach((process, at) =>
      write(ProductHasWorkflow, {
        id: idOf("product process", name, process),
        productId,
        workflowParentId: processFamilyOf(process),
        isDefault: at === 0 ? 1 : 0,
        ...times,
      }),
    );
    // The column takes text, so numbers are converted here.
    for (const [variable, value] of Object.entries(product.variables ?? {}))
      write(ProductVariable, {
        id: idOf("product variable", name, variable),
        productId,
        key: variable,
        value: String(value),
        ...times,
      });
  }
}

/** Writes a process together with its first version, which had no description. */
function writeProcess(write: Writer, name: ProcessName, times: Times): void {
  const { description, icon }: DemoProcess = processes[name];
  const parentId = processFamilyOf(name);
  const workflow = { parentId, name, icon, unitId, ...times };
  // Both versions share the parentId, which is also the id of the first one. Products and steps
  // refer to that shared id, while a run refers to the current version. Only the first is written
  // as inactive, and it lacks the description.
  write(Workflow, { ...workflow, id: parentId, active: 0 });
  write(Workflow, { ...workflow, id: currentVersionOf(name), description });
  for (const step of stepsOf(name)) {
    const check = checkOf(name, step);
    writeChecklist(write, check, times);
    write(WorkflowState, {
      id: stepFamilyOf(name, step),
      parentId: stepFamilyOf(name, step),
      workflowParentId: parentId,
      listTemplateId: templateIdOf(check),
      name: step.name,
      type: step.type,
      taskType: "TASK",
      allowedRepeats: step.repeats ?? 0,
      targetTimeMinutes: step.minutes,
      earlyTimeMinutes: step.margin,
      lateTimeMinutes: step.margin,
      updatedByPersonId: personIdOf("Daniel Okafor"),
      ...times,
    });
    // Ties success to the measurement in the step's list, by the id of its first item. Runs refer
    // to this condition through the same successOf, so both have to pass the same process and
    // step.
    write(WorkflowStateCondition, {
      id: successOf(name, step),
      workflowStateParentId: stepFamilyOf(name, step),
      resolutionType: "SUCCESS",
      operator: step.operator,
      expectedResult: step.target,
      itemTemplateParentId: itemIdOf(check, 0),
    });
  }
}

interface DemoRun {
  readonly process: ProcessName;
  readonly product: ProductName;
  readonly batch: string;
  readonly startedBy: string;
  /** How long ago it began when the day is made. */
  readonly minutesAgo: number;
}

const runs: readonly DemoRun[] = [
  {
    process: "Two-stage cooling",
    product: "Veal stock",
    batch: "Kettle 1",
    startedBy: "Tom Becker",
    minutesAgo: 14 * 60,
  },
  {
    process: "Two-stage cooling",
    product: "Clam chowder",
    batch: "Kettle 2",
    startedBy: "Priya Raman",
    minutesAgo: 50,
  },
  {
    process: "Hot holding",
    product: "Mashed potatoes",
    batch: "Line",
    startedBy: "Tom Becker",
    minutesAgo: 95,
  },
];

/** The processes that are under way on a new day, and one that ended well. `now` is in seconds. */
export function startProcesses(database: LocationDatabase, place: Place, now: number): void {
  // The day is part of the run's id, by the time zone that the server runs in. Calls on the same
  // day therefore find the same ids, and the next day gives new runs; those of earlier days are
  // left alone.
  const today = new Date(now * 1000).toDateString();
  const wanted = runs.map((run) => ({
    ...run,
    id: idOf("running process", place.name, run.product, today),
  }));
  // A run counts as written once its WorkflowInstance row exists. Only the runs that lack it are
  // made, with one writer, so that their rows share one change time.
  const missing = withoutWritten(database, "WorkflowInstance", wanted);
  if (missing.length === 0) return;
  database.transaction(() => {
    const write = createWriter(database);
    for (const run of missing) writeRun(write, place, run, now);
  });
}

function writeRun(
  write: Writer,
  place: Place,
  { id, process, product, batch, startedBy, minutesAgo }: DemoRun & { readonly id: string },
  now: number,
): void {
  // `now` is in seconds and minutesAgo in minutes, as are the lengths and margins of steps below.
  const startTime = now - minutesAgo * 60;
  const steps = stepsOf(process);
  const personId = personIdOf(startedBy);
  const stateIdOf = (at: number) => idOf("running step", id, at);

  // Walks through the steps from the start, where `shows` is the time at which the next step
  // begins. If the steps took 120 and 240 minutes, a run begun 50 minutes ago would reach step 1,
  // and `shows` would end 70 minutes ahead. One begun 840 minutes ago would reach both, and
  // `shows` would end 480 minutes in the past, which is when the run ended.
  let shows = startTime;
  let reached = 0;
  steps.forEach((step, at) => {
    // This leaves only the current callback, but `shows` no longer changes, so the later steps are
    // skipped as well.
    if (shows > now) return;
    reached = at + 1;
    const due = shows + step.minutes * 60;
    const workflowStateInstanceId = stateIdOf(at);
    write(WorkflowStateInstance, { id: workflowStateInstanceId, workflowInstanceId: id });
    write(WorkflowStateInstanceHasCondition, {
      workflowStateInstanceId,
      workflowStateConditionId: successOf(process, step),
      createTime: shows,
      updateTime: shows,
    });
    // The margin counts from the due time: a step of 120 minutes with a margin of 15 expires 135
    // minutes after it shows.
    const occurrence = {
      id: idOf("process list", id, at),
      checklist: checkOf(process, step),
      shows,
      due,
      expires: due + step.margin * 60,
    };
    writeList(write, place, occurrence, now, {
      instanceTitle: product,
      workflowInstanceId: id,
      workflowStateInstanceId,
    });
    // The next step begins when this one is due, not when its list expires.
    shows = due;
  });

  // Only when the last step is due by now can `shows` lie in the past or at present; otherwise it
  // is the due time of the step under way and serves as the next check.
  const hasEnded = shows <= now;
  // The runs above all began in the past, so the first step is reached and `reached - 1` points to
  // a step that was written. A run that has ended takes the target of its last step as its last
  // value, the same number that checkOf gives as the answer.
  write(WorkflowInstance, {
    id,
    batchId: batch,
    workflowId: currentVersionOf(process),
    productId: productIdOf(product),
    locationId: locationIdOf(place.name),
    currentWorkflowStateInstanceId: stateIdOf(reached - 1),
    status: hasEnded ? "SUCCESS" : null,
    startTime,
    endTime: hasEnded ? shows : null,
    nextCheckTime: hasEnded ? null : shows,
    startedByPersonId: personId,
    createdByPersonId: personId,
    updatedByPersonId: personId,
    endedByPersonId: hasEnded ? personId : null,
    lastValue: hasEnded ? String(steps.at(-1)?.target) : null,
    totalStatesCount: steps.length,
    currentStateNumber: reached,
    createTime: startTime,
    updateTime: startTime,
  });
}
