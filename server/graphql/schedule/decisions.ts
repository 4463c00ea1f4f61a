import { GraphQLError } from "graphql";
import { isDeepEqual } from "../../../app/core/records/isDeepEqual";
import { REFUSALS, sayAboutSomebody } from "../../../app/core/refusals";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import { sql } from "../../../app/graphql/execution/sql";
import type { Decision, RequestStatus } from "../../data/scheduling";
import { nowIn, type ServerContext } from "../context";
import { hasRight, requirePerson, requireRight } from "../rights";

export const makesSchedule = (context: ServerContext): boolean =>
  hasRight(context, ({ isSchedulingAdminAndUp }) => isSchedulingAdminAndUp);

const requireScheduler = (context: ServerContext): void =>
  requireRight(context, ({ isSchedulingAdminAndUp }) => isSchedulingAdminAndUp);

/** Refuses everybody but a manager who hasn't asked for it: nobody decides on their own request. */
export function requireDecider(context: ServerContext, askerId: string | null): void {
  requireScheduler(context);
  if (askerId === context.personId) throw new GraphQLError(REFUSALS.ownRequest);
}

/** Whether somebody may read a person's request and its reason: the person, and whoever makes the schedule. */
export const isOwnOrScheduler = (context: ServerContext, personId: unknown): boolean =>
  personId === context.personId || makesSchedule(context);

/** Only whoever makes the schedule may act for somebody else. */
export function requireOwnOrScheduler(context: ServerContext, personId: string): void {
  if (personId !== requirePerson(context)) requireScheduler(context);
}

/** The person for whom something is asked: whoever asks, unless a manager names somebody else. */
export function requireSubject(context: ServerContext, globalId: string | null | undefined): string {
  const personId = globalId ? parseGlobalId(globalId) : requirePerson(context);
  if (personId === null) throw new GraphQLError("There is no such person");
  requireOwnOrScheduler(context, personId);
  return personId;
}

/** The person whose requests may be listed. Null means everybody, for managers who name nobody. */
export const requireReadable = (context: ServerContext, globalId: string | null | undefined): string | null =>
  !globalId && makesSchedule(context) ? null : requireSubject(context, globalId);

export const UNDECIDED = {
  status: "PENDING_APPROVAL",
  approverId: null,
  approverReason: null,
  approvedTime: null,
} as const satisfies Decision;

interface Word {
  readonly isApproved: boolean;
  readonly reason?: string | null;
}

export const decidedBy = (context: ServerContext, { isApproved, reason }: Word): Decision => ({
  status: isApproved ? "APPROVED" : "DENIED",
  approverId: context.personId,
  approverReason: reason || null,
  approvedTime: nowIn(context),
});

/** The decision that a new request begins with. A manager who enters it for somebody can approve it at once. */
export function firstDecision(
  context: ServerContext,
  personId: string,
  isApproved: boolean | null | undefined,
): Decision {
  if (!isApproved) return UNDECIDED;
  requireDecider(context, personId);
  return decidedBy(context, { isApproved });
}

export function firstNameOf(context: ServerContext, personId: string | null): string {
  const [person] = context.query(sql`SELECT firstName FROM Person WHERE id = ${personId}`);
  return String(person?.firstName ?? "Somebody");
}

const refusals: Readonly<Record<RequestStatus, (name: () => string) => string>> = {
  PENDING_APPROVAL: () => REFUSALS.changed,
  PENDING_ACCEPTANCE: () => REFUSALS.noAnswer,
  APPROVED: (name) => sayAboutSomebody("approved", name()),
  DENIED: (name) => sayAboutSomebody("denied", name()),
  CANCELED: () => REFUSALS.withdrawn,
  REJECTED: () => REFUSALS.rejected,
};

/**
 * When two managers decide at once, the first one's decision stands, and the other one is told. A manager who has seen
 * that decision sends its time as `known`, and may replace it.
 */
export function requireUndecided(
  context: ServerContext,
  { status, approverId, approvedTime }: Decision,
  known: number | null = null,
): void {
  if (status === "PENDING_APPROVAL" ? known === null : known !== null && known === approvedTime) return;
  throw new GraphQLError(refusals[status](() => firstNameOf(context, approverId)));
}

/** Refuses an answer to times or places that have changed since. Older devices don't tell which ones they show. */
export function requireSeen(
  seen: readonly unknown[] | null | undefined,
  present: readonly unknown[],
  refusal: string = REFUSALS.changed,
): void {
  if (seen && !isDeepEqual(seen, present)) throw new GraphQLError(refusal);
}
