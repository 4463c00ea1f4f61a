import { parseGlobalIds } from "../../../app/graphql/execution/ids";
import type { Arguments, ScheduleRequestTypeEnum } from "../../../app/graphql/schema/inputs";
import type { RequestStatus } from "../../data/scheduling";

export type EventFilter = Partial<NonNullable<Arguments["Query"]["allScheduleEvents"]["filter"]>>;

interface Request {
  readonly kind: ScheduleRequestTypeEnum;
  readonly status: RequestStatus;
  /** Id of the person who asks. */
  readonly by: unknown;
  /** Id of the other person that it is about. */
  readonly with?: unknown;
}

/**
 * Reads a filter once, for all entries that are tested with it. Requests of deleted people are left out while
 * undecided, since nobody decides them any more.
 */
export function createTest(
  { personIds, excludePersonIds, requestStatus, requestType }: EventFilter,
  deletedIds: readonly unknown[],
) {
  const people = personIds?.length ? parseGlobalIds(personIds) : null;
  const excluded = parseGlobalIds(excludePersonIds ?? []).filter((id) => id !== null);
  const isMeant = (personId: unknown) => !people || people.includes(personId as string);
  const statuses = requestStatus?.includes("ANY") ? null : requestStatus;
  return {
    people,
    excluded,
    /** False when the filter asks who works when. */
    asksForRequests: statuses != null || requestType != null,
    isWanted: (request: Request) =>
      (isMeant(request.by) || (request.with != null && isMeant(request.with))) &&
      !excluded.includes(request.by as string) &&
      !(request.status === "PENDING_APPROVAL" && deletedIds.includes(request.by)) &&
      (!statuses || statuses.includes(request.status)) &&
      (!requestType || requestType.includes(request.kind)),
  };
}
export type EventTest = ReturnType<typeof createTest>;
