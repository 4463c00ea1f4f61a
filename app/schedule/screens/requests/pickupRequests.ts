import type { BadgeDefaultTypes } from "../../../components/SchedulingBadge";
import { ScheduleEventRequestStatusType as Status } from "../../enums";

// Rules on the people who want to take over a shift.

interface Identified {
  readonly id: string;
}

interface PickupRequest extends Identified {
  readonly status?: string | null;
  /** The person who has given the shift away. Null for an open shift, which nobody had. */
  readonly originalShiftOwner?: Identified | null;
  readonly requestedShiftOwner?: Identified | null;
  readonly laborCostChange?: number | null;
  readonly createTimestamp?: number | null;
}

interface Source<Request> {
  readonly pickupRequests: readonly Request[] | null | undefined;
  /** The owner of the shift when the manager opened it. */
  readonly personId: string | undefined;
  /** The request for which the manager came, if any. */
  readonly scheduleShiftTradeId: string | null;
}

/** Takes only the requests for one release of the shift: it can be given away, taken, and given away again. */
export const groupPickupRequestsByStatus = <Request extends PickupRequest>({
  pickupRequests,
  personId,
  scheduleShiftTradeId,
}: Source<Request>) => {
  const requests = pickupRequests ?? [];
  const selectedRequest = requests.find(({ id }) => id === scheduleShiftTradeId);
  const ownerId = selectedRequest ? selectedRequest.originalShiftOwner?.id : personId;
  const released = requests.filter(({ originalShiftOwner }) => originalShiftOwner?.id === ownerId);
  const having = (status: Status) => released.filter((request) => request.status === status);
  return {
    selectedRequest,
    pendingPickupRequests: having(Status.PENDING_APPROVAL),
    approvedPickupRequests: having(Status.APPROVED),
    deniedPickupRequests: having(Status.DENIED),
  };
};

/** The requests that a manager can still decide after a denial. Their own one is for another manager. */
export const getNewPendingRequestList = <Request extends PickupRequest>(
  pending: readonly Request[],
  denied: readonly Identified[],
  ownPersonId: string | undefined,
): readonly Request[] =>
  pending.filter(
    ({ id, requestedShiftOwner }) =>
      requestedShiftOwner?.id !== ownPersonId && !denied.some((request) => request.id === id),
  );

type BadgeType = keyof typeof BadgeDefaultTypes;
interface BadgeHolder {
  readonly type: BadgeType;
  /** The id of the request that gets the badge. */
  readonly id: string | undefined;
}

type Badges = Readonly<Record<"firstPerson" | "lowestCost", BadgeHolder>>;

const findLeast = (
  requests: readonly PickupRequest[],
  key: "laborCostChange" | "createTimestamp",
): string | undefined => requests.toSorted((one, other) => Number(one[key]) - Number(other[key])).at(0)?.id;

/** Marks the cheapest and the earliest request. Those that lack a figure can't be compared. */
export const determineWhoToAssignBadge = (requests: readonly PickupRequest[]): Badges => {
  const comparable = requests.filter(
    ({ laborCostChange, createTimestamp }) => laborCostChange != null && createTimestamp != null,
  );
  return {
    lowestCost: { type: "LOWEST_COST", id: findLeast(comparable, "laborCostChange") },
    firstPerson: { type: "FIRST_PERSON", id: findLeast(comparable, "createTimestamp") },
  };
};

export const getCorrectBadgeForCard = (
  requestId: string,
  { firstPerson, lowestCost }: Badges,
): readonly BadgeType[] =>
  [firstPerson, lowestCost].flatMap(({ type, id }) => (id === requestId ? type : []));

/** The request that ended the last release of a shift: the approved one, or else the latest. */
export const findOutcome = <Request extends PickupRequest>(
  requests: readonly Request[],
): Request | undefined => {
  const latestFirst = requests.toSorted(
    (one, other) => (other.createTimestamp ?? 0) - (one.createTimestamp ?? 0),
  );
  return latestFirst.find(({ status }) => status === Status.APPROVED) ?? latestFirst[0];
};
