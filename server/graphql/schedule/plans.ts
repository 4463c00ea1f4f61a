import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import type { Arguments, ScheduleRequestStatusEnum } from "../../../app/graphql/schema/inputs";
import { readRecords, writeRecord } from "../../data/records";
import type { AvailabilityPlan } from "../../data/scheduling";
import { isDescending, type PageArgs } from "../connections";
import { nowIn, type ServerContext } from "../context";
import { requirePerson } from "../rights";
import {
  decidedBy,
  makesSchedule,
  requireOwnOrScheduler,
  requireScheduler,
  requireUndecided,
} from "./decisions";
import { everywhere, findAnywhere } from "./places";

const DAY = 24 * 3600;

/** Weeks and the exceptions to them are asked for, decided and withdrawn alike. */
export type PlanKind = "AvailabilityException" | "AvailabilityGroup";

const readPlans = (context: ServerContext, kind: PlanKind): readonly AvailabilityPlan[] =>
  everywhere(context).flatMap((there) => readRecords<AvailabilityPlan>(there.database(), kind));

/** Of two weeks that begin on one day, the one that was approved last holds. */
const replaces = (next: AvailabilityPlan, plan: AvailabilityPlan) =>
  next.status === "APPROVED" &&
  next.personId === plan.personId &&
  (next.startTime > plan.startTime ||
    (next.startTime === plan.startTime && Number(next.approvedTime) > Number(plan.approvedTime)));

/** An approved week ends where the next one begins: when that is withdrawn, it goes on. */
function endOf(plan: AvailabilityPlan, plans: readonly AvailabilityPlan[]): number | null {
  if (plan.endTime !== null || plan.status !== "APPROVED") return plan.endTime;
  const next = plans.filter((other) => replaces(other, plan)).map(({ startTime }) => startTime);
  return next.length > 0 ? Math.min(...next) - 1 : null;
}

/** As the schema has it. */
export function showPlan(
  context: ServerContext,
  kind: PlanKind,
  plan: AvailabilityPlan,
  plans = readPlans(context, kind),
) {
  const { approvedTime, createTime, updateTime, startTime, availabilities, ...shown } = plan;
  return {
    ...shown,
    id: toGlobalId(`Schedule${kind}`, plan.id),
    startTimestamp: startTime,
    endTimestamp: endOf(plan, plans),
    approvedTimestamp: approvedTime,
    createTimestamp: createTime,
    updateTimestamp: updateTime,
    intervalType: "WEEK",
    reason: availabilities.find(({ reason }) => reason !== null)?.reason ?? null,
    scheduleAvailabilities: availabilities.map((entry) => ({ ...entry, personId: plan.personId })),
  };
}

interface PlanFilter {
  readonly personId?: string | null;
  readonly requestStatus?: readonly ScheduleRequestStatusEnum[] | null;
  readonly startTimestamp?: number | null;
}

/**
 * Those of one person, wherever they were asked for, or those that count here. Without a status, all but the withdrawn ones.
 * What still waits for a word has not passed, whenever it was to begin.
 */
export function findPlans(
  context: ServerContext,
  kind: PlanKind,
  { personId, requestStatus, startTimestamp }: PlanFilter,
): readonly ReturnType<typeof showPlan>[] {
  const plans = readPlans(context, kind);
  return plans
    .filter((plan) =>
      personId == null ? plan.locationIds.includes(context.locationId) : plan.personId === personId,
    )
    .filter(({ status }) =>
      requestStatus ? requestStatus.includes("ANY") || requestStatus.includes(status) : status !== "CANCELED",
    )
    .map((plan) => showPlan(context, kind, plan, plans))
    .filter(({ status, startTimestamp: start, endTimestamp: end }) => {
      const isOver = status === "DENIED" || status === "CANCELED";
      // An exception says with which day it ends, a week with which second.
      const length = kind === "AvailabilityException" ? DAY : 0;
      return (end ?? (isOver ? start : Infinity)) + length >= (startTimestamp ?? 0);
    });
}

/** What a request may read: everybody's requests are for whoever makes the schedule. */
export function plansFor(
  context: ServerContext,
  kind: PlanKind,
  { filter, ...args }: PageArgs & { readonly filter: PlanFilter | null | undefined },
) {
  const given = filter?.personId ? parseGlobalId(filter.personId) : null;
  const personId = given ?? (makesSchedule(context) ? null : requirePerson(context));
  if (personId !== null) requireOwnOrScheduler(context, personId);
  const way = isDescending(args) ? -1 : 1;
  return findPlans(context, kind, { ...filter, personId }).toSorted(
    (a, b) => way * (a.startTimestamp - b.startTimestamp),
  );
}

/** For whoever asked for it, or a manager of where it was asked for. */
export function findPlan(context: ServerContext, kind: PlanKind, globalId: string) {
  const id = parseGlobalId(globalId);
  const known = findAnywhere(context, (there) =>
    readRecords<AvailabilityPlan>(there.database(), kind).find((plan) => plan.id === id),
  );
  if (known) requireOwnOrScheduler(known.there, known.found.personId);
  return known && { there: known.there, plan: known.found };
}

export function requirePlan(context: ServerContext, kind: PlanKind, globalId: string) {
  const known = findPlan(context, kind, globalId);
  if (!known || known.plan.status === "CANCELED") throw new GraphQLError("This availability was withdrawn.");
  return known;
}

export function savePlan(
  there: ServerContext,
  kind: PlanKind,
  plan: AvailabilityPlan,
  changes: Partial<AvailabilityPlan> = {},
): AvailabilityPlan {
  const changed = { ...plan, ...changes, updateTime: nowIn(there) };
  writeRecord(there.database(), kind, changed);
  return changed;
}

type Decision = Arguments["Mutation"]["approveScheduleAvailabilityGroup"]["input"];

export function decidePlan(
  context: ServerContext,
  kind: PlanKind,
  isApproved: boolean,
  { id, reason, approvedTimestamp }: Decision,
): AvailabilityPlan {
  const { there, plan } = requirePlan(context, kind, id);
  requireScheduler(there);
  requireUndecided(there, plan, approvedTimestamp);
  return savePlan(there, kind, plan, decidedBy(there, { isApproved, reason }));
}
