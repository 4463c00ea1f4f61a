import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { REFUSALS } from "../../../app/core/refusals";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import type { Arguments, ScheduleRequestStatusEnum } from "../../../app/graphql/schema/inputs";
import { enums } from "../../../app/graphql/types/enums";
import { getSeenException, getSeenWeek } from "../../../app/schedule/availability/seenTimes";
import { randomId } from "../../connection/secrets";
import { readRecords, writeRecord } from "../../data/records";
import type { AvailabilityPlan } from "../../data/scheduling";
import { isDescending, type PageArgs } from "../connections";
import { nowIn, type ServerContext } from "../context";
import { isLastAuthor, noteAuthor } from "./authors";
import {
  decidedBy,
  requireDecider,
  requireOwnOrScheduler,
  requireReadable,
  requireSeen,
  requireUndecided,
} from "./decisions";
import { everywhere, findAnywhere } from "./places";

export const DAY = 24 * 3600;

/** Both kinds are asked for, decided and withdrawn alike: a group is a week, an exception changes some days of it. */
export type PlanKind = "AvailabilityException" | "AvailabilityGroup";

const readPlans = (context: ServerContext, kind: PlanKind): readonly AvailabilityPlan[] =>
  everywhere(context).flatMap((there) => readRecords<AvailabilityPlan>(there.database(), kind));

/**
 * Whether an approved week takes the place of another one. Of two that begin on one day, the one approved last does.
 */
const replaces = (next: AvailabilityPlan, plan: AvailabilityPlan) =>
  next.status === "APPROVED" &&
  next.personId === plan.personId &&
  (next.startTime > plan.startTime ||
    (next.startTime === plan.startTime && Number(next.approvedTime) > Number(plan.approvedTime)));

/** An approved week ends where the next one begins. When that one is withdrawn, it goes on. */
function endOf(plan: AvailabilityPlan, plans: readonly AvailabilityPlan[]): number | null {
  if (plan.endTime !== null || plan.status !== "APPROVED") return plan.endTime;
  const next = plans.filter((other) => replaces(other, plan)).map(({ startTime }) => startTime);
  return next.length > 0 ? Math.min(...next) - 1 : null;
}

/** The plan in the form of the schema. */
export function showPlan(
  context: ServerContext,
  kind: PlanKind,
  plan: AvailabilityPlan,
  plans = readPlans(context, kind),
) {
  const { approvedTime, createTime, updateTime, startTime, availabilities, ...shown } = plan;
  const { personId, locationIds } = plan;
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
    scheduleAvailabilities: availabilities.map((entry) => ({ ...entry, personId, locationIds })),
  };
}

interface PlanFilter {
  readonly personId?: string | null;
  readonly requestStatus?: readonly ScheduleRequestStatusEnum[] | null;
  readonly startTimestamp?: number | null;
}

/**
 * The plans of one person, wherever they were asked for; without a person those that count at this location. Without a
 * status, all but the withdrawn ones. Requests that wait for a decision never count as past, whenever they were to
 * begin.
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
      // The end of an exception is the start of its last day, that of a week its last second.
      const length = kind === "AvailabilityException" ? DAY : 0;
      return (end ?? (isOver ? start : Infinity)) + length >= (startTimestamp ?? 0);
    });
}

/** The plans that somebody may read: only whoever makes the schedule sees everybody's. */
export function plansFor(
  context: ServerContext,
  kind: PlanKind,
  { filter, ...args }: PageArgs & { readonly filter: PlanFilter | null | undefined },
) {
  const personId = requireReadable(context, filter?.personId);
  const way = isDescending(args) ? -1 : 1;
  return findPlans(context, kind, { ...filter, personId }).toSorted(
    (a, b) => way * (a.startTimestamp - b.startTimestamp),
  );
}

/** Finds a plan for the person who asked for it, or for a manager of the location where it was asked for. */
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
  if (!known || known.plan.status === "CANCELED") throw new GraphQLError(REFUSALS.availabilityGone);
  return known;
}

const TYPE_NAMES = Object.entries(enums.AvailabilityTypeEnum);

/** Refuses whoever has another state of the plan on screen. */
function requireSame(context: ServerContext, kind: PlanKind, plan: AvailabilityPlan): void {
  const shown = showPlan(context, kind, plan);
  const locations = plan.locationIds.map((id) => ({ id: toGlobalId("Location", id) }));
  const scheduleAvailabilities = plan.availabilities.map((entry) => ({
    ...entry,
    type: TYPE_NAMES.find(([, stored]) => stored === entry.type)?.[0],
    locations,
  }));
  const getSeen = kind === "AvailabilityGroup" ? getSeenWeek : getSeenException;
  requireSeen(context.seen.seenTimes, getSeen({ ...shown, scheduleAvailabilities }));
}

/** Finds a plan for somebody who wants to change or withdraw it, and refuses that over what is not on their screen. */
export function requireSeenPlan(context: ServerContext, kind: PlanKind, id: string) {
  const found = requirePlan(context, kind, id);
  const { there, plan } = found;
  if (!isLastAuthor(there, plan.id)) requireSame(context, kind, plan);
  noteAuthor(there, plan.id);
  return found;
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

/** Keeps a copy of an approved plan that somebody changes: a manager may deny the change. */
export function keepApproved(there: ServerContext, kind: PlanKind, plan: AvailabilityPlan): void {
  if (plan.status !== "APPROVED") return;
  const availabilities = plan.availabilities.map(({ repetition, ...entry }) => ({
    ...entry,
    id: randomId(),
    repetition: {
      ...repetition,
      repetitionTimes: repetition.repetitionTimes.map((time) => ({ ...time, id: randomId() })),
    },
  }));
  savePlan(there, kind, { ...plan, id: randomId(), availabilities, changedAs: plan.id });
}

/**
 * Withdraws the copy of a plan whose change is approved now. Only a week that has begun goes on, until the changed one
 * begins.
 */
export function dropChanged(context: ServerContext, kind: PlanKind, changed: AvailabilityPlan): void {
  if (changed.status !== "APPROVED") return;
  const goesOn = (there: ServerContext, { startTime }: AvailabilityPlan) =>
    kind === "AvailabilityGroup" && startTime <= nowIn(there) && startTime < changed.startTime;
  for (const there of everywhere(context))
    for (const plan of readRecords<AvailabilityPlan>(there.database(), kind))
      if (plan.changedAs === changed.id && plan.status === "APPROVED" && !goesOn(there, plan))
        savePlan(there, kind, plan, { status: "CANCELED" });
}

type Decision = Arguments["Mutation"]["approveScheduleAvailabilityGroup"]["input"];

export function decidePlan(
  context: ServerContext,
  kind: PlanKind,
  isApproved: boolean,
  { id, reason }: Decision,
): AvailabilityPlan {
  const { there, plan } = requirePlan(context, kind, id);
  requireDecider(there, plan.personId);
  requireUndecided(there, plan, context.seen.approvedTimestamp);
  requireSame(context, kind, plan);
  return savePlan(there, kind, plan, decidedBy(there, { isApproved, reason }));
}
